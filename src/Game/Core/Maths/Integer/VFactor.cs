/*
 * Keeps a numerator and a denominator as long, so that sums and comparisons need no rounding until
 * a result is read or applied to an int or a vector. Operators return new fractions and multiply
 * denominators, so long chains grow towards overflow; strip shortens a fraction in place, at the
 * cost of precision. The default value is 0/0, so start from zero instead.
 */
namespace LastCamp.Game.Core;

/// <summary>An exact fraction. It is never reduced by itself.</summary>
public struct VFactor(long nom, long den) : IEquatable<VFactor>
{
    /// <summary>More than this is worth no precision in <see cref="strip"/>.</summary>
    const long Upper = (1 << 24) - 1;

    public long nom = nom, den = den;

    public static VFactor zero => new(0, 1);
    public static VFactor one => new(1, 1);
    public static VFactor pi => new(31416, 10000);
    public static VFactor twoPi => new(62832, 10000);

    /// <summary>
    /// Rounds to the nearest, where integer cuts off: 5/2 gives 3 here and 2 there. Both throw on a
    /// denominator of 0.
    /// </summary>
    public readonly int roundInt => (int)IntMath.Divide(nom, den);
    public readonly int integer => (int)(nom / den);
    public readonly float single => (float)((double)nom / den);
    public readonly bool IsZero => nom == 0;
    public readonly bool IsPositive => HasSign(positive: true);
    public readonly bool IsNegative => HasSign(positive: false);
    public readonly VFactor Inverse => new(den, nom);

    public static bool operator ==(VFactor a, VFactor b) => a.Equals(b);
    public static bool operator !=(VFactor a, VFactor b) => !a.Equals(b);
    public static bool operator <(VFactor a, VFactor b) => Compare(a, b) < 0;
    public static bool operator >(VFactor a, VFactor b) => Compare(a, b) > 0;
    public static bool operator <=(VFactor a, VFactor b) => Compare(a, b) <= 0;
    public static bool operator >=(VFactor a, VFactor b) => Compare(a, b) >= 0;
    /// <summary>
    /// 1/2 + 1/2 becomes 4/4, not 1/1.
    /// </summary>
    public static VFactor operator +(VFactor a, VFactor b) => new(a.nom * b.den + b.nom * a.den, a.den * b.den);
    public static VFactor operator -(VFactor a, VFactor b) => new(a.nom * b.den - b.nom * a.den, a.den * b.den);
    public static VFactor operator -(VFactor a) => new(-a.nom, a.den);
    public static VFactor operator *(VFactor a, long b) => new(a.nom * b, a.den);
    public static VFactor operator /(VFactor a, long b) => new(a.nom, a.den * b);
    /// <summary>
    /// The order of operands decides the type: 3 * (1/2) is the int 2, rounded, while (1/2) * 3
    /// stays the fraction 3/2.
    /// </summary>
    public static int operator *(int a, VFactor b) => (int)IntMath.Divide(a * b.nom, b.den);
    public static Vet3Int operator *(Vet3Int a, VFactor b) => IntMath.Divide(a, b.nom, b.den);
    public static Vet3Int operator /(Vet3Int a, VFactor b) => IntMath.Divide(a, b.den, b.nom);
    public static Vet2Int operator *(Vet2Int a, VFactor b) => IntMath.Divide(a, b.nom, b.den);
    public static Vet2Int operator /(Vet2Int a, VFactor b) => IntMath.Divide(a, b.den, b.nom);

    /// <summary>A whole number is a fraction too, so all of the above take one.</summary>
    public static implicit operator VFactor(long n) => new(n, 1);

    /// <summary>Gives up precision until both numbers are small enough to be multiplied.</summary>
    public void strip()
    {
        // For positive numbers, both are halved together until either is no longer above Upper:
        // 2^26 / 2^25 ends as 2^24 / 2^23.
        for (; (nom & long.MaxValue) > Upper && (den & long.MaxValue) > Upper; den >>= 1)
            nom >>= 1;
    }

    public readonly bool Equals(VFactor o) => nom * o.den == o.nom * den;
    public override readonly bool Equals(object? obj) => obj is VFactor o && Equals(o);

    // Equal fractions must have equal hashes, however they are written.
    public override readonly int GetHashCode() => single.GetHashCode();
    public override readonly string ToString() => single.ToString(System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>
    /// Multiplying crosswise turns the order round when just one denominator is negative: 1/2
    /// against 1/-3 compares -3 with 2, and the factor -1 makes 1/2 the larger.
    /// </summary>
    static int Compare(VFactor a, VFactor b) => (a.nom * b.den).CompareTo(b.nom * a.den) * (a.den > 0 == b.den > 0 ? 1 : -1);

    readonly bool HasSign(bool positive)
    {
        if (den == 0)
            DebugLog.LogError(false, "VFactor: denominator is zero !");
        // Equal signs above and below make a positive fraction, so -1/-2 is positive; 0 is
        // neither.
        return nom != 0 && (nom > 0 == den > 0) == positive;
    }
}
