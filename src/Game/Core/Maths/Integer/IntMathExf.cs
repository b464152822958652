/*
 * Gives scripts and game code one set of float and int helpers, mostly by passing on to SimMath,
 * IntMath and IntMathEx. Floor and Ceil work through a cast to int, so they suit only values
 * within its range. The other part of the class builds on these: Repeat, for one, keeps the sign
 * of a negative value because Floor cuts towards zero.
 */
namespace LastCamp.Game.Core;

/// <summary>Everyday mathematics in single precision, which cuts off towards zero as whole numbers do, and gives the same bits everywhere.</summary>
public static partial class IntMathExf
{
    public const float PI = 3.1415927f, Deg2Rad = SimMath.Radians, Rad2Deg = SimMath.Degrees;
    /// <summary>
    /// Epsilon is the smallest float above 0, not the rounding error at 1. Approximately uses it as
    /// a floor, so that its strict comparison still holds for 0 and 0.
    /// </summary>
    public const float Infinity = float.PositiveInfinity, NegativeInfinity = float.NegativeInfinity, Epsilon = float.Epsilon;

    public static float Round(float x) => RoundToInt(x);
    public static int RoundToInt(float x) => IntMath.Round(x);
    /// <summary>
    /// -1.5 gives -1, and Ceil gives 0 for it.
    /// </summary>
    public static float Floor(float x) => (int)x;
    public static int FloorToInt(float x) => (int)x;
    public static float Ceil(float x) => CeilToInt(x);
    public static int CeilToInt(float x) => (int)x == x ? (int)x : (int)x + 1;

    public static float Sin(float x) => SimMath.Sin(x);
    public static float Cos(float x) => SimMath.Cos(x);
    public static float Tan(float x) => SimMath.Tan(x);
    public static float Asin(float x) => x is >= -1 and <= 1 ? SimMath.Asin(x) : float.NaN;
    public static float Acos(float x) => (float)IntMathEx.Acos(x);
    public static float Atan(float x) => SimMath.Atan2(x, 1);
    public static float Atan2(float y, float x) => SimMath.Atan2(y, x);
    public static float Sqrt(float x) => (float)IntMathEx.Sqrt(x);
    public static float Pow(float x, float power) => SimMath.Pow(x, power);
    public static float Exp(float x) => (float)SimMath.Exp(x);
    public static float Log(float x) => (float)SimMath.Log(x);
    public static float Log(float x, float root) => (float)(SimMath.Log(x) / SimMath.Log(root));
    public static float Log10(float x) => Log(x, 10);

    public static float Abs(float x) => x < 0 ? -x : x;
    public static int Abs(int x) => x < 0 ? -x : x;
    /// <summary>
    /// 0 counts as positive.
    /// </summary>
    public static float Sign(float x) => x >= 0 ? 1 : -1;
    /// <summary>
    /// A comparison with NaN is false, so b is returned if either is NaN.
    /// </summary>
    public static float Min(float a, float b) => a < b ? a : b;
    public static int Min(int a, int b) => a < b ? a : b;
    public static float Max(float a, float b) => a > b ? a : b;
    public static int Max(int a, int b) => a > b ? a : b;

    /// <summary>0 of none at all.</summary>
    public static float Min(params float[] values) => values.Length == 0 ? 0 : values.Aggregate(Min);

    /// <summary>
    /// Folds from left to right with the Min of two values; one value alone is returned as it is.
    /// </summary>
    public static int Min(params int[] values) => values.Length == 0 ? 0 : values.Aggregate(Min);
    public static float Max(params float[] values) => values.Length == 0 ? 0 : values.Aggregate(Max);
    public static int Max(params int[] values) => values.Length == 0 ? 0 : values.Aggregate(Max);

    /// <summary>
    /// The lower bound is tested first, and NaN passes through unchanged.
    /// </summary>
    public static float Clamp(float x, float min, float max) => x < min ? min : x > max ? max : x;
    public static int Clamp(int x, int min, int max) => x < min ? min : x > max ? max : x;
    public static float Clamp01(float x) => SimMath.Clamp01(x);

    /// <summary>As near as single precision can tell.</summary>
    public static bool Approximately(float a, float b) => Abs(b - a) < Max(1e-6f * Max(Abs(a), Abs(b)), Epsilon * 8);

    public static bool IsPowerOfTwo(int x) => IntMath.IsPowerOfTwo(x);
    /// <summary>
    /// A power of two stays as it is; 0 and below give 0.
    /// </summary>
    public static int NextPowerOfTwo(int x) => IntMath.CeilPowerOfTwo(x);

    /// <summary>The upper one, when both are as near.</summary>
    public static int ClosestPowerOfTwo(int x)
    {
        // 5 lies between 4 and 8 and gives 4; 6 is as near to both and gives 8.
        int next = NextPowerOfTwo(x), before = next >> 1;
        return x - before < next - x ? before : next;
    }
}
