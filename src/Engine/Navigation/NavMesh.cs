namespace LastCamp.Engine;

/// <summary>Where characters can walk: finds ways for bots.</summary>
public static class NavMesh
{
    static NavWorld World => Peer.Current.Get<NavWorld>();

    /// <summary>Adds a map's walkable ground and gives the handle that removes it.</summary>
    public static int Add(NavData d, V3 pos, Q rot) => World.Add(d, pos, rot);

    public static void Remove(int handle) => World.Remove(handle);

    /// <summary>The nearest point of the ground, at most <paramref name="max"/> away.</summary>
    public static bool Nearest(V3 p, float max, out V3 on)
    {
        if (World.Nearest(p, max, out on, out _) is not null)
            return true;
        on = p;
        return false;
    }

    /// <summary>The corners of the way between two points, both included; clears the list first.</summary>
    /// <param name="haven">Ways keep to this area where they can, at the price of a long way round.</param>
    public static PathState Path(V3 from, V3 to, List<V3> corners, Haven? haven = null) => World.Path(from, to, corners, haven);
}
