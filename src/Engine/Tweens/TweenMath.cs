/*
 * Gives generic tweens their arithmetic by picking, once for each T, the delegate whose signature
 * fits. A new value type needs an entry in all three tables.
 */
namespace LastCamp.Engine;

/// <summary>What a tween does with values of a type.</summary>
static class TweenMath<T> where T : struct
{
    /// <summary>
    /// The share isn't clamped here, since Back and Elastic curves leave 0 to 1. Whole numbers
    /// round halves to even: 0 to 5 at 0.5 gives 2.
    /// </summary>
    internal static readonly Func<T, T, float, T> Mix = Make<Func<T, T, float, T>>(
        (float a, float b, float t) => a + (b - a) * t,
        (double a, double b, float t) => a + (b - a) * t,
        (int a, int b, float t) => (int)MathF.Round(a + (b - a) * t),
        (V2 a, V2 b, float t) => a + (b - a) * t,
        (V3 a, V3 b, float t) => a + (b - a) * t,
        (V4 a, V4 b, float t) => a + (b - a) * t,
        (Color a, Color b, float t) => new Color(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t),
        (Q a, Q b, float t) => SimMath.Slerp(a, b, t));

    /// <summary>Adds a difference a number of times.</summary>
    internal static readonly Func<T, T, int, T> Add = Make<Func<T, T, int, T>>(
        (float a, float b, int n) => a + b * n,
        (double a, double b, int n) => a + b * n,
        (int a, int b, int n) => a + b * n,
        (V2 a, V2 b, int n) => a + b * n,
        (V3 a, V3 b, int n) => a + b * n,
        (V4 a, V4 b, int n) => a + b * n,
        (Color a, Color b, int n) => new Color(a.R + b.R * n, a.G + b.G * n, a.B + b.B * n, a.A + b.A * n),
        (Q a, Q b, int n) => n <= 0 ? a : Enumerable.Repeat(b, n).Aggregate(a, static (x, y) => y * x));

    /// <summary>
    /// Undoes Add: adding the difference of a and b to b once gives a. For rotations this rests on
    /// the order, a * b.Inverse here and the step multiplied from the left there.
    /// </summary>
    internal static readonly Func<T, T, T> Difference = Make<Func<T, T, T>>(
        (float a, float b) => a - b,
        (double a, double b) => a - b,
        (int a, int b) => a - b,
        (V2 a, V2 b) => a - b,
        (V3 a, V3 b) => a - b,
        (V4 a, V4 b) => a - b,
        (Color a, Color b) => new Color(a.R - b.R, a.G - b.G, a.B - b.B, a.A - b.A),
        (Q a, Q b) => a * b.Inverse);

    /// <summary>
    /// Runs in the static initializers, so an unlisted T shows up as a TypeInitializationException
    /// around this one.
    /// </summary>
    static TDelegate Make<TDelegate>(params Delegate[] all) where TDelegate : Delegate =>
        all.OfType<TDelegate>().FirstOrDefault() ?? throw new NotSupportedException($"Tweens can't run values of {typeof(T)}");
}
