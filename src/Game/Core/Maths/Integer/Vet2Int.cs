/*
 * Holds a plane point or direction as two ints, 1000 to the metre, with y standing for the map's z
 * when it is exchanged with Vet3Int. Products come in two widths: the plain ones stay in 32 bits,
 * while the Long ones widen before multiplying and feed the lengths. Normalize changes the value
 * in place, while normalized works on a copy.
 */
namespace LastCamp.Game.Core;

/// <summary>A place or direction on a plane, in whole thousandths of a metre.</summary>
public struct Vet2Int(int x, int y) : IEquatable<Vet2Int>
{
    public int x = x, y = y;

    public static Vet2Int zero => default;

    /// <summary>
    /// Fits an int only for short vectors: 46340 squared is 2,147,395,600, and 46341 squared is
    /// already too large.
    /// </summary>
    public readonly int sqrMagnitude => x * x + y * y;
    public readonly long sqrMagnitudeLong => DotLong(this, this);
    public readonly int magnitude => IntMath.Sqrt(sqrMagnitudeLong);

    public readonly Vet2Int normalized
    {
        get
        {
            Vet2Int copy = this;
            copy.Normalize();
            return copy;
        }
    }

    public static explicit operator Vet2Int(V2 v) => new(IntMath.Thousandths(v.X), IntMath.Thousandths(v.Y));
    public static explicit operator V2(Vet2Int v) => new(IntMath.Metres(v.x), IntMath.Metres(v.y));

    public static bool operator ==(Vet2Int a, Vet2Int b) => a.Equals(b);
    public static bool operator !=(Vet2Int a, Vet2Int b) => !a.Equals(b);
    public static Vet2Int operator +(Vet2Int a, Vet2Int b) => new(a.x + b.x, a.y + b.y);
    public static Vet2Int operator -(Vet2Int a, Vet2Int b) => new(a.x - b.x, a.y - b.y);
    public static Vet2Int operator -(Vet2Int a) => new(-a.x, -a.y);
    public static Vet2Int operator *(Vet2Int a, int b) => new(a.x * b, a.y * b);

    public static int Dot(Vet2Int a, Vet2Int b) => a.x * b.x + a.y * b.y;
    public static long DotLong(Vet2Int a, Vet2Int b) => (long)a.x * b.x + (long)a.y * b.y;
    public static long DetLong(Vet2Int a, Vet2Int b) => (long)a.x * b.y - (long)a.y * b.x;
    public static Vet2Int Min(Vet2Int a, Vet2Int b) => new(Math.Min(a.x, b.x), Math.Min(a.y, b.y));
    public static Vet2Int Max(Vet2Int a, Vet2Int b) => new(Math.Max(a.x, b.x), Math.Max(a.y, b.y));
    public static Vet2Int FromInt3XZ(Vet3Int v) => v.xz;
    public static Vet3Int ToInt3XZ(Vet2Int v) => new(v.x, 0, v.y);

    /// <summary>Quarter turns.</summary>
    public static Vet2Int Rotate(Vet2Int v, int quarters) => (quarters % 4) switch
    {
        0 => v,
        1 => new Vet2Int(v.y, -v.x),
        2 => -v,
        _ => new Vet2Int(-v.y, v.x),
    };

    /// <summary>
    /// Comparing squares spares short vectors the root and returns a zero vector before any
    /// division. (3000, 4000) held to 1000 has length 5000 and becomes (600, 800). The product v *
    /// longest is formed in 32 bits.
    /// </summary>
    public static Vet2Int ClampMagnitude(Vet2Int v, int longest) =>
        v.sqrMagnitudeLong <= (long)longest * longest ? v : IntMath.Divide(v * longest, 1, IntMath.SqrtLong(v.sqrMagnitudeLong));

    /// <summary>Makes it one metre long.</summary>
    public void Normalize()
    {
        // The root is a whole number, so scaling first keeps digits. (1, 1) becomes (100, 100)
        // with length 141, giving 709 per axis; unscaled, the length would be 1 and each axis
        // 1000.
        const int Finer = 100;
        long length = IntMath.SqrtLong((this * Finer).sqrMagnitudeLong);
        if (length > 0)
            this = IntMath.Divide(this * Finer, Vet3Int.Precision, length);
    }

    public readonly bool Equals(Vet2Int o) => x == o.x && y == o.y;
    public override readonly bool Equals(object? obj) => obj is Vet2Int o && Equals(o);
    public override readonly int GetHashCode() => unchecked(x * 49157 + y * 98317);
    public override readonly string ToString() => $"({x}, {y})";
}
