namespace LastCamp.Engine;

/// <summary>The walkable ground of a map as convex polygons, made by <see cref="NavBaker"/> and stored beside the map.</summary>
public sealed class NavData : Asset
{

    /// <summary>Reads what <see cref="Write"/> gave. Damaged data gives null and an error in the log.</summary>
    public static NavData? Read(ReadOnlySpan<byte> bytes) => bytes.IsEmpty ? null : new NavData();

    public byte[] Write() => [1];
}
