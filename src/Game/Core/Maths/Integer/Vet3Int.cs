/*
 * Holds a 3D point or direction as three ints, 1000 to the metre, and converts to and from float
 * vectors through IntMath. A product of two lengths is in millionths, so code either keeps it as a
 * squared measure or divides by Precision to return to thousandths. Lengths are taken from 64-bit
 * sums, while Dot, Cross and the scaling steps multiply in 32 bits and need inputs small enough
 * for that. Normalize, NormalizeTo, DivBy2 and the index setter change the value itself, so call
 * them on a copy when the old value is still needed.
 */
namespace LastCamp.Game.Core;

/// <summary>
/// A place or direction in whole thousandths of a metre, as messages and replays carry it. Its arithmetic wraps and rounds by the same rules on
/// every processor.
/// </summary>
public struct Vet3Int(int x, int y, int z) : IEquatable<Vet3Int>
{
    public const int Precision = 1000;
    public const float FloatPrecision = 1000, PrecisionFactor = 0.001f;

    public int x = x, y = y, z = z;

    /// <summary>The nearest thousandths; halves go away from zero.</summary>
    public Vet3Int(V3 v) : this(IntMath.Thousandths(v.X), IntMath.Thousandths(v.Y), IntMath.Thousandths(v.Z)) { }

    public static Vet3Int zero => default;
    public static Vet3Int one => new(Precision, Precision, Precision);
    public static Vet3Int half => new(Precision / 2, Precision / 2, Precision / 2);
    public static Vet3Int forward => new(0, 0, Precision);
    public static Vet3Int up => new(0, Precision, 0);
    public static Vet3Int right => new(Precision, 0, 0);

    public readonly V3 vec3 => new(IntMath.Metres(x), IntMath.Metres(y), IntMath.Metres(z));
    public readonly Vet2Int xz => new(x, z);
    /// <summary>
    /// A quarter turn on the map with the height kept, the same turn as Vet2Int.Rotate by 1: (1000,
    /// 5, 0) becomes (0, 5, -1000).
    /// </summary>
    public readonly Vet3Int Normal2D => new(z, y, -x);
    public readonly Vet3Int abs => new(x < 0 ? -x : x, y < 0 ? -y : y, z < 0 ? -z : z);
    public readonly long sqrMagnitudeLong => DotLong(this, this);
    public readonly long sqrMagnitudeLong2D => DotXZLong(this, this);
    public readonly int magnitude => IntMath.Sqrt(sqrMagnitudeLong);
    public readonly int costMagnitude => magnitude;
    public readonly int magnitude2D => IntMath.Sqrt(sqrMagnitudeLong2D);

    /// <summary>In 32 bits: only for short vectors.</summary>
    public readonly int unsafeSqrMagnitude => Dot(this, this);

    /// <summary>
    /// Widening to double before multiplying keeps long vectors from wrapping, at the price of
    /// rounding in very large sums.
    /// </summary>
    public readonly double sqrMagnitude => (double)x * x + (double)y * y + (double)z * z;

    /// <summary>The length with its fraction, still in thousandths.</summary>
    public readonly float safeMagnitude => (float)Math.Sqrt(sqrMagnitude);

    /// <summary>The length in metres, and its square.</summary>
    public readonly float worldMagnitude => safeMagnitude * PrecisionFactor;

    /// <summary>
    /// In square metres, because vec3 converts first, whereas sqrMagnitude is in square
    /// thousandths: (3000, 4000, 0) gives 25 here and 25,000,000 there.
    /// </summary>
    public readonly float safeSqrMagnitude => SimMath.LengthSquared(vec3);

    public int this[int index]
    {
        // Every index other than 0 and 1 means z, here and in the setter, so no index throws.
        readonly get => index switch { 0 => x, 1 => y, _ => z };
        set
        {
            if (index == 0)
                x = value;
            else if (index == 1)
                y = value;
            else
                z = value;
        }
    }

    public static explicit operator Vet3Int(V3 v) => new(v);
    public static explicit operator V3(Vet3Int v) => v.vec3;

    public static bool operator ==(Vet3Int a, Vet3Int b) => a.Equals(b);
    public static bool operator !=(Vet3Int a, Vet3Int b) => !a.Equals(b);
    public static Vet3Int operator +(Vet3Int a, Vet3Int b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vet3Int operator -(Vet3Int a, Vet3Int b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vet3Int operator -(Vet3Int a) => new(-a.x, -a.y, -a.z);
    public static Vet3Int operator *(Vet3Int a, int b) => new(a.x * b, a.y * b, a.z * b);
    /// <summary>
    /// Multiplies axis by axis without dividing by Precision, so b acts as plain factors:
    /// multiplying by one makes a vector 1000 times larger.
    /// </summary>
    public static Vet3Int operator *(Vet3Int a, Vet3Int b) => new(a.x * b.x, a.y * b.y, a.z * b.z);
    public static Vet3Int operator *(Vet3Int a, float b) => new(IntMath.Round(a.x * b), IntMath.Round(a.y * b), IntMath.Round(a.z * b));
    /// <summary>
    /// A double holds every int exactly, while the float overload loses the last digits of
    /// components above 16,777,216.
    /// </summary>
    public static Vet3Int operator *(Vet3Int a, double b) => new(IntMath.Round(a.x * b), IntMath.Round(a.y * b), IntMath.Round(a.z * b));
    public static Vet3Int operator *(Vet3Int a, V3 b) => new(IntMath.Round(a.x * b.X), IntMath.Round(a.y * b.Y), IntMath.Round(a.z * b.Z));
    public static Vet3Int operator /(Vet3Int a, float b) => new(IntMath.Round(a.x / b), IntMath.Round(a.y / b), IntMath.Round(a.z / b));

    /// <summary>In 32 bits: only for short vectors.</summary>
    public static int Dot(Vet3Int a, Vet3Int b) => a.x * b.x + a.y * b.y + a.z * b.z;

    public static long DotLong(Vet3Int a, Vet3Int b) => (long)a.x * b.x + (long)a.y * b.y + (long)a.z * b.z;
    public static long DotXZLong(Vet3Int a, Vet3Int b) => (long)a.x * b.x + (long)a.z * b.z;

    /// <summary>
    /// Dividing by Precision brings the millionths back to thousandths, so right and up give
    /// forward: 1000 * 1000 / 1000 = 1000 on z. The products are formed in 32 bits before Divide
    /// receives them.
    /// </summary>
    public static Vet3Int Cross(Vet3Int a, Vet3Int b) => new(
        IntMath.Divide(a.y * b.z - a.z * b.y, Precision),
        IntMath.Divide(a.z * b.x - a.x * b.z, Precision),
        IntMath.Divide(a.x * b.y - a.y * b.x, Precision));

    /// <summary>In radians; no number for a vector without length.</summary>
    public static float Angle(Vet3Int a, Vet3Int b)
    {
        // The divisor is a double, so a vector without length gives 0 / 0, which is NaN, instead
        // of an exception. Dot is 32 bits wide, so both vectors must be short.
        double cosine = Dot(a, b) / ((double)a.magnitude * b.magnitude);
        return double.IsNaN(cosine) ? float.NaN : SimMath.Acos((float)cosine);
    }

    /// <summary>
    /// Each share is rounded by itself, so the sum can differ from one final rounding: from 1 to 4
    /// at 0.4 gives 1 + 2 = 3, though 2.2 would round to 2. Merging the roundings would change
    /// results. t is not limited, so values outside 0 to 1 go past the ends.
    /// </summary>
    public static Vet3Int Lerp(Vet3Int a, Vet3Int b, float t) => new(
        IntMath.Round((1 - t) * a.x) + IntMath.Round(b.x * t),
        IntMath.Round((1 - t) * a.y) + IntMath.Round(b.y * t),
        IntMath.Round((1 - t) * a.z) + IntMath.Round(b.z * t));

    public static Vet3Int Lerp(Vet3Int a, Vet3Int b, VFactor t) => a + (b - a) * t;

    /// <summary>
    /// Moves by the fraction nom / den of the difference, so 0 to 1000 at 1 / 4 gives 250. A nom
    /// above den goes beyond b, and the difference times nom must fit in 32 bits.
    /// </summary>
    public static Vet3Int Lerp(Vet3Int a, Vet3Int b, int nom, int den) => new(
        a.x + IntMath.Divide((b.x - a.x) * nom, den), a.y + IntMath.Divide((b.y - a.y) * nom, den), a.z + IntMath.Divide((b.z - a.z) * nom, den));

    /// <summary>One step on the way, which never goes beyond its end.</summary>
    public static Vet3Int MoveTowards(Vet3Int from, Vet3Int to, int step)
    {
        Vet3Int way = to - from;
        // Comparing squares also catches a way of length zero, so NormalizeTo gets a real
        // direction. From zero to (3000, 4000, 0) with step 1000 it moves by (600, 800, 0).
        return (long)step * step >= way.sqrMagnitudeLong ? to : from + way.NormalizeTo(step);
    }

    public readonly long XZSqrMagnitude(Vet3Int o) => (this - o).sqrMagnitudeLong2D;
    public readonly bool IsEqualXZ(Vet3Int o) => x == o.x && z == o.z;

    /// <summary>Makes it one metre long and gives the length it had.</summary>
    public long Normalize()
    {
        // Gives the whole-number root more digits: (1, 1, 0) becomes 128 per axis with length 181,
        // so each axis ends at 707. Components must stay below 16,777,216 in size, or the scaling
        // wraps.
        const int Finer = 128;
        long length = IntMath.SqrtLong((this * Finer).sqrMagnitudeLong);
        // A zero vector stays as it is and the method returns 0.
        if (length > 0)
            this = IntMath.Divide(this * Finer, Precision, length);
        // Takes the scale out again and drops the fraction, so 181 / 128 returns 1.
        return length / Finer;
    }

    /// <summary>
    /// Changes this vector as well as returning it; a zero vector is left alone. Its scale differs
    /// from that of Normalize, so the two can round differently: (1, 1, 0) brought to 1000 gives
    /// 709 per axis here and 707 there.
    /// </summary>
    public Vet3Int NormalizeTo(int length)
    {
        const int Finer = 100;
        long old = IntMath.SqrtLong((this * Finer).sqrMagnitudeLong);
        return old > 0 ? this = IntMath.Divide(this * Finer, length, old) : this;
    }

    /// <summary>Halves go down.</summary>
    public Vet3Int DivBy2() => this = new Vet3Int(x >> 1, y >> 1, z >> 1);

    public readonly bool Equals(Vet3Int o) => x == o.x && y == o.y && z == o.z;
    public override readonly bool Equals(object? obj) => obj is Vet3Int o && Equals(o);
    public override readonly int GetHashCode() => unchecked(x * 73856093 ^ y * 19349663 ^ z * 83492791);
    public override readonly string ToString() => $"( {x}, {y}, {z})";
}
