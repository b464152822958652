/*
 * Carries one script value as a kind plus either 64 raw bits or an object reference. Values come
 * in through the implicit conversions or Of, and go out through typed properties that answer 0,
 * false or null instead of throwing when the kind doesn't fit. Null input becomes the default
 * struct, so its kind is the LuaKind whose value is 0.
 */
using System.Globalization;

namespace LastCamp.Engine;

/// <summary>Any value of the scripts.</summary>
public readonly struct LuaValue
{
    /// <summary>
    /// Kind decides how to read this: 0 or 1 for a truth value, the whole number itself, or the raw
    /// pattern of a double.
    /// </summary>
    readonly long bits;
    readonly object? reference;

    LuaValue(LuaKind kind, long bits, object? reference = null)
    {
        Kind = kind;
        this.bits = bits;
        this.reference = reference;
    }

    public LuaKind Kind { get; }

    public bool IsNil => Kind == LuaKind.Nil;

    /// <summary>False for nil and false alone, as in scripts.</summary>
    public bool Bool => Kind == LuaKind.Bool ? bits != 0 : Kind != LuaKind.Nil;

    /// <summary>The whole number, 0 for anything that is none.</summary>
    public long Integer => Kind switch
    {
        LuaKind.Integer => bits,
        LuaKind.Number => (long)Number,
        _ => 0,
    };

    /// <summary>
    /// Keeps the low 32 bits without a range check: 4294967297 gives 1.
    /// </summary>
    public int Int => unchecked((int)Integer);

    public double Number => Kind switch
    {
        LuaKind.Integer => bits,
        LuaKind.Number => BitConverter.Int64BitsToDouble(bits),
        _ => 0,
    };

    /// <summary>The text; numbers and truth values as text too, null for the rest.</summary>
    public string? Text => Kind switch
    {
        LuaKind.Text => (string?)reference,
        LuaKind.Integer => bits.ToString(CultureInfo.InvariantCulture),
        LuaKind.Number => Number.ToString(CultureInfo.InvariantCulture),
        LuaKind.Bool => bits != 0 ? "true" : "false",
        _ => null,
    };

    public LuaTable? Table => reference as LuaTable;
    public LuaFunction? Function => reference as LuaFunction;
    /// <summary>
    /// Whole numbers are boxed as int when they fit and as long otherwise: 5 comes out as an int,
    /// 3000000000 as a long.
    /// </summary>
    public object? Object => Kind switch
    {
        LuaKind.Bool => bits != 0,
        LuaKind.Integer when bits is >= int.MinValue and <= int.MaxValue => (int)bits,
        LuaKind.Integer => bits,
        LuaKind.Number => Number,
        _ => reference,
    };

    /// <summary>
    /// Boxed numbers and truth values match no case of their own and become plain objects, for
    /// which Number gives 0.
    /// </summary>
    public static LuaValue Of(object? o) => o switch
    {
        null => default,
        string s => s,
        LuaTable t => t,
        LuaFunction f => f,
        _ => new LuaValue(LuaKind.Object, 0, o),
    };

    public static implicit operator LuaValue(bool v) => new(LuaKind.Bool, v ? 1 : 0);
    public static implicit operator LuaValue(int v) => new(LuaKind.Integer, v);
    public static implicit operator LuaValue(long v) => new(LuaKind.Integer, v);
    /// <summary>
    /// The kind stays Number even for 3.0; Integer later cuts the fraction off, so 2.9 reads as 2.
    /// </summary>
    public static implicit operator LuaValue(double v) => new(LuaKind.Number, BitConverter.DoubleToInt64Bits(v));
    public static implicit operator LuaValue(string? v) => v is null ? default : new(LuaKind.Text, 0, v);
    public static implicit operator LuaValue(LuaTable? v) => v is null ? default : new(LuaKind.Table, 0, v);
    public static implicit operator LuaValue(LuaFunction? v) => v is null ? default : new(LuaKind.Function, 0, v);

    public override string ToString() => Text ?? reference?.ToString() ?? "nil";
}
