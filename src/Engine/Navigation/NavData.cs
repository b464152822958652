namespace LastCamp.Engine;

/// <summary>The walkable ground of a map as convex polygons, made by <see cref="NavBaker"/> and stored beside the map.</summary>
public sealed class NavData : Asset
{
    /// <summary>"NAV1", read as a number.</summary>
    const int Mark = 0x3156414E;

    /// <summary>The first corner of each polygon, and one more entry that ends the last. Corners run against the clock with z up.</summary>
    internal int[] Firsts { get; init; } = [0];
    internal V3[] Corners { get; init; } = [];

    /// <summary>The first link of each polygon, and one more entry that ends the last.</summary>
    internal int[] FirstLinks { get; init; } = [0];
    internal NavLink[] Links { get; init; } = [];

    /// <summary>Polygons of one part can reach each other.</summary>
    internal int[] Parts { get; init; } = [];

    /// <summary>Lowest and highest point of each polygon; terrain rises and falls between its corners.</summary>
    internal V2[] Heights { get; init; } = [];

    /// <summary>1 for polygons that take their heights from the terrain.</summary>
    internal byte[] OnTerrain { get; init; } = [];

    public int Polygons => Parts.Length;

    /// <summary>Reads what <see cref="Write"/> gave. Damaged data gives null and an error in the log.</summary>
    public static NavData? Read(ReadOnlySpan<byte> bytes)
    {
        BlockReader blocks = new(bytes);
        bool known = blocks.Next<int>(1)[0] == Mark;
        NavData data = new()
        {
            Firsts = blocks.Next<int>(),
            Corners = blocks.Next<V3>(),
            FirstLinks = blocks.Next<int>(),
            Links = blocks.Next<NavLink>(),
            Parts = blocks.Next<int>(),
            Heights = blocks.Next<V2>(),
            OnTerrain = blocks.Next<byte>(),
        };
        if (known && blocks.IsComplete && data.IsSound())
            return data;
        Log.Write(Level.Error, known ? "The navigation mesh is damaged" : "This is no navigation mesh");
        return null;
    }

    public byte[] Write() =>
        new BlockWriter().Add(Mark).Add<int>(Firsts).Add<V3>(Corners).Add<int>(FirstLinks).Add<NavLink>(Links).Add<int>(Parts).Add<V2>(Heights).Add<byte>(OnTerrain).ToArray();

    /// <summary>Searches trust every number in here.</summary>
    bool IsSound()
    {
        int count = Parts.Length;
        if (Heights.Length != count || OnTerrain.Length != count || !Rises(Firsts, count, Corners.Length, 3) || !Rises(FirstLinks, count, Links.Length, 0))
            return false;
        foreach (NavLink l in Links)
        {
            if ((uint)l.To >= (uint)count || !IsPlace(l.Left) || !IsPlace(l.Right))
                return false;
        }
        return Array.TrueForAll(Corners, IsPlace) && Array.TrueForAll(Heights, static h => IsPlace(new V3(h.X, h.Y, 0)));
    }

    static bool Rises(int[] firsts, int count, int end, int least)
    {
        if (firsts.Length != count + 1 || firsts[0] != 0 || firsts[count] != end)
            return false;
        for (int i = 0; i < count; i++)
        {
            if (firsts[i + 1] - firsts[i] < least)
                return false;
        }
        return true;
    }

    static bool IsPlace(V3 p) => SimMath.Largest(p) < 1e6f;
}

/// <summary>The gap through which one polygon leads into another, seen from inside.</summary>
struct NavLink
{
    public int To;
    public V3 Left, Right;
}
