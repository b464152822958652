namespace LastCamp.Game.Core;

/// <summary>A place in whole thousandths of a metre, as messages and replays carry it.</summary>
public struct Vet3Int(int x, int y, int z) : IEquatable<Vet3Int>
{
    public int x = x, y = y, z = z;

    public static bool operator ==(Vet3Int a, Vet3Int b) => a.Equals(b);
    public static bool operator !=(Vet3Int a, Vet3Int b) => !a.Equals(b);

    public readonly bool Equals(Vet3Int o) => x == o.x && y == o.y && z == o.z;
    public override readonly bool Equals(object? obj) => obj is Vet3Int o && Equals(o);
    public override readonly int GetHashCode() => unchecked(x * 73856093 ^ y * 19349663 ^ z * 83492791);
    public override readonly string ToString() => $"( {x}, {y}, {z})";
}
