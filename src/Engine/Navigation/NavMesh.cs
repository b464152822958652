namespace LastCamp.Engine;

/// <summary>Where characters can walk: finds ways for bots.</summary>
public static class NavMesh
{
    /// <summary>Adds a map's walkable ground and gives the handle that removes it.</summary>
    public static int Add(NavData d, V3 pos, Q rot) => 0;

    public static void Remove(int handle) { }

    /// <summary>The nearest point of the ground, at most <paramref name="max"/> away.</summary>
    public static bool Nearest(V3 p, float max, out V3 on)
    {
        on = p;
        return false;
    }

    /// <summary>The corners of the way between two points, both included; clears the list first.</summary>
    public static PathState Path(V3 from, V3 to, List<V3> corners)
    {
        corners.Clear();
        return PathState.Failed;
    }
}
