using System.Numerics;

namespace LastCamp.Game.Core;

/// <summary>Rounding and roots in double precision, by the rules of whole numbers: everything is cut off towards zero.</summary>
public static class IntMathEx
{
    public static double Round(double x) => RoundToInt(x);

    /// <summary>Halves go away from zero.</summary>
    public static int RoundToInt(double x) => IntMath.Round(x);

    /// <summary>-1.5 gives -1.</summary>
    public static double Floor(double x) => (int)x;

    /// <summary>-1.5 gives 0.</summary>
    public static double Ceiling(double x) => (int)x == x ? x : (int)x + 1;

    /// <summary>No number outside -1 to 1.</summary>
    public static double Acos(double x) => x is >= -1 and <= 1 ? SimMath.Acos(x) : double.NaN;

    public static double Sqrt(double x) => x < 0 ? double.NaN : Math.Sqrt(x);

    /// <summary>Where one of the two is no number, the second is given.</summary>
    public static T Max<T>(T a, T b) where T : INumber<T> => a > b ? a : b;

    public static T Min<T>(T a, T b) where T : INumber<T> => a < b ? a : b;
}
