/*
 * Holds an int whose reading depends on how it was made: from a float it is scaled to thousandths,
 * from an int it is taken as it is. Only floatValue heeds that flag; equality, hash and scalar go
 * by i alone.
 */
using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>A number in thousandths that remembers whether it was given as a fraction or as a plain integer.</summary>
public readonly struct VInt : IEquatable<VInt>
{
    public VInt(int i) => this.i = i;
    public VInt(float f) => (i, bIsFloat) = (IntMath.Thousandths(f), true);

    public int i { get; }
    public bool bIsFloat { get; }

    public float scalar => IntMath.Metres(i);
    public float floatValue => bIsFloat ? scalar : i;

    public static implicit operator VInt(int i) => new(i);
    public static explicit operator VInt(float f) => new(f);
    public static explicit operator float(VInt v) => v.scalar;
    public static explicit operator long(VInt v) => v.i;

    /// <summary>
    /// The int sum converts back through the int constructor, so the flag is lost: 1.5f plus 0 has
    /// a floatValue of 1500.
    /// </summary>
    public static VInt operator +(VInt a, VInt b) => a.i + b.i;
    public static VInt operator -(VInt a, VInt b) => a.i - b.i;
    public static bool operator ==(VInt a, VInt b) => a.i == b.i;
    public static bool operator !=(VInt a, VInt b) => a.i != b.i;

    public static VInt Min(VInt a, VInt b) => Math.Min(a.i, b.i);
    public static VInt Max(VInt a, VInt b) => Math.Max(a.i, b.i);

    public bool Equals(VInt o) => i == o.i;
    public override bool Equals(object? obj) => obj is VInt o && Equals(o);
    public override int GetHashCode() => i;
    public override string ToString() => scalar.ToString(CultureInfo.InvariantCulture);
}
