using System.Runtime.InteropServices;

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
        if (Take<int>(ref bytes) is not [Mark])
        {
            Log.Write(Level.Error, "This is no navigation mesh");
            return null;
        }
        NavData data = new()
        {
            Firsts = Take<int>(ref bytes),
            Corners = Take<V3>(ref bytes),
            FirstLinks = Take<int>(ref bytes),
            Links = Take<NavLink>(ref bytes),
            Parts = Take<int>(ref bytes),
            Heights = Take<V2>(ref bytes),
            OnTerrain = Take<byte>(ref bytes),
        };
        if (bytes.IsEmpty && data.IsSound())
            return data;
        Log.Write(Level.Error, "The navigation mesh is damaged");
        return null;
    }

    public byte[] Write()
    {
        using MemoryStream s = new();
        Put(s, [Mark]);
        Put(s, Firsts);
        Put(s, Corners);
        Put(s, FirstLinks);
        Put(s, Links);
        Put(s, Parts);
        Put(s, Heights);
        Put(s, OnTerrain);
        return s.ToArray();
    }

    static void Put<T>(MemoryStream s, T[] values) where T : unmanaged
    {
        s.Write(BitConverter.GetBytes(values.Length));
        s.Write(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    /// <summary>The next array, or an empty one when the bytes end too early.</summary>
    static T[] Take<T>(ref ReadOnlySpan<byte> bytes) where T : unmanaged
    {
        if (bytes.Length < 4)
            return [];
        long length = BitConverter.ToUInt32(bytes) * (long)Marshal.SizeOf<T>();
        if (length > bytes.Length - 4)
        {
            bytes = default;
            return [];
        }
        T[] values = MemoryMarshal.Cast<byte, T>(bytes.Slice(4, (int)length)).ToArray();
        bytes = bytes[(4 + (int)length)..];
        return values;
    }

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
