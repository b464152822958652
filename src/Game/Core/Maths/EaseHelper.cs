/*
 * Maps a progress p from 0 to 1 onto an eased progress, with functions that keep no state.
 * Interpolate picks the curve by its Function; the timed overload first moves a progress that the
 * caller owns, clamps it, then eases it. The curves themselves don't clamp, so a caller with a p
 * of its own has to keep it between 0 and 1. Several Out and InOut curves are their In curve
 * mirrored or halved, so a change to CubicEaseIn, BackEaseIn or BounceEaseOut reaches the others
 * built on it.
 */
namespace LastCamp.Game.Core;

/// <summary>Turns an even run from 0 to 1 into one that speeds up, slows down, swings or bounces.</summary>
public static class EaseHelper
{
    const float Pi = 3.1415927f;
    const float HalfPi = 1.5707964f;
    /// <summary>
    /// 6.5 times pi: the sine of it is 1, which lets the elastic curves end exactly on their goal
    /// up to rounding.
    /// </summary>
    const float Swings = 20.420353f;

    /// <summary>
    /// The numbers follow the order, from Linear = 0 to BounceEaseInOut = 30, so an insertion in
    /// the middle shifts stored ones. A new kind also needs an arm in Interpolate, or it runs
    /// evenly, as Linear does.
    /// </summary>
    public enum Function
    {
        Linear, QuadraticEaseIn, QuadraticEaseOut, QuadraticEaseInOut, CubicEaseIn, CubicEaseOut, CubicEaseInOut,
        QuarticEaseIn, QuarticEaseOut, QuarticEaseInOut, QuinticEaseIn, QuinticEaseOut, QuinticEaseInOut,
        SineEaseIn, SineEaseOut, SineEaseInOut, CircularEaseIn, CircularEaseOut, CircularEaseInOut,
        ExponentialEaseIn, ExponentialEaseOut, ExponentialEaseInOut, ElasticEaseIn, ElasticEaseOut, ElasticEaseInOut,
        BackEaseIn, BackEaseOut, BackEaseInOut, BounceEaseIn, BounceEaseOut, BounceEaseInOut,
    }

    /// <summary>The eased value; an unknown kind changes nothing.</summary>
    public static float Interpolate(float p, Function function) => function switch
    {
        Function.QuadraticEaseIn => QuadraticEaseIn(p),
        Function.QuadraticEaseOut => QuadraticEaseOut(p),
        Function.QuadraticEaseInOut => QuadraticEaseInOut(p),
        Function.CubicEaseIn => CubicEaseIn(p),
        Function.CubicEaseOut => CubicEaseOut(p),
        Function.CubicEaseInOut => CubicEaseInOut(p),
        Function.QuarticEaseIn => QuarticEaseIn(p),
        Function.QuarticEaseOut => QuarticEaseOut(p),
        Function.QuarticEaseInOut => QuarticEaseInOut(p),
        Function.QuinticEaseIn => QuinticEaseIn(p),
        Function.QuinticEaseOut => QuinticEaseOut(p),
        Function.QuinticEaseInOut => QuinticEaseInOut(p),
        Function.SineEaseIn => SineEaseIn(p),
        Function.SineEaseOut => SineEaseOut(p),
        Function.SineEaseInOut => SineEaseInOut(p),
        Function.CircularEaseIn => CircularEaseIn(p),
        Function.CircularEaseOut => CircularEaseOut(p),
        Function.CircularEaseInOut => CircularEaseInOut(p),
        Function.ExponentialEaseIn => ExponentialEaseIn(p),
        Function.ExponentialEaseOut => ExponentialEaseOut(p),
        Function.ExponentialEaseInOut => ExponentialEaseInOut(p),
        Function.ElasticEaseIn => ElasticEaseIn(p),
        Function.ElasticEaseOut => ElasticEaseOut(p),
        Function.ElasticEaseInOut => ElasticEaseInOut(p),
        Function.BackEaseIn => BackEaseIn(p),
        Function.BackEaseOut => BackEaseOut(p),
        Function.BackEaseInOut => BackEaseInOut(p),
        Function.BounceEaseIn => BounceEaseIn(p),
        Function.BounceEaseOut => BounceEaseOut(p),
        Function.BounceEaseInOut => BounceEaseInOut(p),
        _ => p,
    };

    /// <summary>Moves a time between 0 and 1 on, or back in reverse, and eases it.</summary>
    public static float Interpolate(ref float currentTime, float duration, float deltaTime, bool reverse, Function function)
    {
        // The caller keeps currentTime as a share of the duration, not in seconds: 0.5 with a
        // duration of 2 and a delta of 0.5 becomes 0.75, or 0.25 in reverse. Reverse runs back
        // along the same curve and doesn't swap In for Out.
        currentTime = SimMath.Clamp01(currentTime + deltaTime / duration * (reverse ? -1 : 1));
        return Interpolate(currentTime, function);
    }

    public static float Linear(float p) => p;

    public static float QuadraticEaseIn(float p) => p * p;
    public static float QuadraticEaseOut(float p) => -(p * (p - 2));
    /// <summary>
    /// Both halves give 0.5 at p = 0.5, so there is no jump.
    /// </summary>
    public static float QuadraticEaseInOut(float p) => p < 0.5f ? 2 * p * p : -2 * p * p + 4 * p - 1;

    public static float CubicEaseIn(float p) => p * p * p;
    /// <summary>
    /// An odd power keeps the sign of p - 1, so adding 1 is enough to mirror the curve: 0.5 gives
    /// -0.125 + 1 = 0.875.
    /// </summary>
    public static float CubicEaseOut(float p) => CubicEaseIn(p - 1) + 1;
    public static float CubicEaseInOut(float p) => p < 0.5f ? 4 * p * p * p : 0.5f * CubicEaseIn(2 * p - 2) + 1;

    public static float QuarticEaseIn(float p) => p * p * p * p;
    /// <summary>
    /// An even power would lose the sign, so the last factor is turned round to 1 - p: 0.5 gives
    /// -0.125 * 0.5 + 1 = 0.9375.
    /// </summary>
    public static float QuarticEaseOut(float p) => CubicEaseIn(p - 1) * (1 - p) + 1;
    public static float QuarticEaseInOut(float p) => p < 0.5f ? 8 * QuarticEaseIn(p) : -8 * QuarticEaseIn(p - 1) + 1;

    public static float QuinticEaseIn(float p) => p * p * p * p * p;
    public static float QuinticEaseOut(float p) => QuinticEaseIn(p - 1) + 1;
    public static float QuinticEaseInOut(float p) => p < 0.5f ? 16 * QuinticEaseIn(p) : 0.5f * QuinticEaseIn(2 * p - 2) + 1;

    public static float SineEaseIn(float p) => SimMath.Sin((p - 1) * HalfPi) + 1;
    public static float SineEaseOut(float p) => SimMath.Sin(p * HalfPi);
    public static float SineEaseInOut(float p) => 0.5f * (1 - SimMath.Cos(p * Pi));

    /// <summary>
    /// A p beyond 1 makes the root negative and the result NaN.
    /// </summary>
    public static float CircularEaseIn(float p) => 1 - MathF.Sqrt(1 - p * p);
    public static float CircularEaseOut(float p) => MathF.Sqrt((2 - p) * p);
    public static float CircularEaseInOut(float p) =>
        p < 0.5f ? 0.5f * (1 - MathF.Sqrt(1 - 4 * p * p)) : 0.5f * (MathF.Sqrt(-(2 * p - 3) * (2 * p - 1)) + 1);

    /// <summary>
    /// The power alone would start at 2^-10, about 0.001, so 0 is set apart to start exactly at
    /// rest; ExponentialEaseOut does the same for its end at 1.
    /// </summary>
    public static float ExponentialEaseIn(float p) => p == 0 ? 0 : SimMath.Pow(2, 10 * (p - 1));
    public static float ExponentialEaseOut(float p) => p == 1 ? 1 : 1 - SimMath.Pow(2, -10 * p);
    public static float ExponentialEaseInOut(float p) =>
        p is 0 or 1 ? p : p < 0.5f ? 0.5f * SimMath.Pow(2, 20 * p - 10) : -0.5f * SimMath.Pow(2, -20 * p + 10) + 1;

    public static float ElasticEaseIn(float p) => SimMath.Sin(Swings * p) * SimMath.Pow(2, 10 * (p - 1));
    /// <summary>
    /// At 0 the sine is -1 and cancels the 1 that is added; at 1 it is nearly 0, which leaves 1.
    /// </summary>
    public static float ElasticEaseOut(float p) => SimMath.Sin(-Swings * (p + 1)) * SimMath.Pow(2, -10 * p) + 1;
    public static float ElasticEaseInOut(float p) => p < 0.5f
        ? 0.5f * SimMath.Sin(Swings * (2 * p)) * SimMath.Pow(2, 10 * (2 * p - 1))
        : 0.5f * (SimMath.Sin(-Swings * (2 * p)) * SimMath.Pow(2, -10 * (2 * p - 1)) + 2);

    /// <summary>
    /// Falls below 0 before it rises: 0.5 gives 0.125 - 0.5 = -0.375. BackEaseOut therefore
    /// overshoots, to 1.375 at 0.5.
    /// </summary>
    public static float BackEaseIn(float p) => p * p * p - p * SimMath.Sin(p * Pi);
    public static float BackEaseOut(float p) => 1 - BackEaseIn(1 - p);
    public static float BackEaseInOut(float p) => p < 0.5f ? 0.5f * BackEaseIn(2 * p) : 0.5f * (1 - BackEaseIn(1 - (2 * p - 1))) + 0.5f;

    public static float BounceEaseIn(float p) => 1 - BounceEaseOut(1 - p);
    /// <summary>
    /// Four parabolas that meet at 1, where the value touches its goal; between them it dips to
    /// 0.7, about 0.91 and 0.973. The bounds are tested in rising order, and each arm relies on the
    /// ones before it.
    /// </summary>
    public static float BounceEaseOut(float p) => p switch
    {
        < 4 / 11f => p * 121 * p * 0.0625f,
        < 8 / 11f => 363 / 40f * p * p - 99 / 10f * p + 17 / 5f,
        < 9 / 10f => 4356 / 361f * p * p - 35442 / 1805f * p + 16061 / 1805f,
        _ => 54 / 5f * p * p - 513 / 25f * p + 268 / 25f,
    };
    public static float BounceEaseInOut(float p) => p < 0.5f ? 0.5f * BounceEaseIn(2 * p) : 0.5f * BounceEaseOut(2 * p - 1) + 0.5f;
}
