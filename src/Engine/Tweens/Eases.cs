/*
 * Turns the share of a loop's time that has passed into the share of the way its value has gone.
 * At chooses the curve, and from InSine to InOutBounce it works out family and form from the
 * member's place in Ease, so reordering that enum changes curves. In holds one curve per family,
 * which At mirrors for the other two forms.
 */
namespace LastCamp.Engine;

/// <summary>The curves behind <see cref="Ease"/>, for 0 to 1.</summary>
static class Eases
{
    const float Overshoot = 1.70158f;

    internal static float At(Ease ease, float t)
    {
        // Asked before the time is, so Zero stands at the goal even at t = 0.
        if (ease == Ease.Zero)
            return 1;
        if (t <= 0)
            return 0;
        // OutCubic lies 7 behind InSine: 7 / 3 = 2 picks the cube, 7 % 3 = 1 the mirrored form, so
        // t = 0.5 gives 1 - 0.125 = 0.875.
        if (ease is >= Ease.InSine and <= Ease.InOutBounce)
        {
            // Three each, in the order in, out, in-out; the second and third are made of the first.
            int kind = (ease - Ease.InSine) / 3;
            return ((ease - Ease.InSine) % 3) switch
            {
                0 => In(kind, t),
                1 => 1 - In(kind, 1 - t),
                _ => t < 0.5f ? In(kind, 2 * t) / 2 : 1 - In(kind, 2 - 2 * t) / 2,
            };
        }
        // The fading flashes would end at 0, hence their explicit 1.
        return ease switch
        {
            Ease.Unset => 1 - (1 - t) * (1 - t),
            Ease.Flash => Flash(t),
            Ease.InFlash => Flash(t) * t,
            Ease.OutFlash => t >= 1 ? 1 : Flash(t) * (1 - t),
            Ease.InOutFlash => t >= 1 ? 1 : Flash(t) * (1 - MathF.Abs(2 * t - 1)),
            _ => t,
        };
    }

    /// <summary>
    /// Both ends are pinned because some formulas miss them: kind 5 would start at 2^-10, not 0.
    /// </summary>
    static float In(int kind, float t) => t <= 0 ? 0 : t >= 1 ? 1 : kind switch
    {
        0 => 1 - SimMath.Cos(t * MathF.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => SimMath.Pow(2, 10 * (t - 1)),
        6 => 1 - MathF.Sqrt(1 - t * t),
        7 => -SimMath.Pow(2, 10 * (t - 1)) * SimMath.Sin((t - 1.075f) * 2 * MathF.PI / 0.3f),
        8 => t * t * ((Overshoot + 1) * t - Overshoot),
        _ => 1 - Bounce(1 - t),
    };

    /// <summary>
    /// Four parabolas; each subtraction shifts t to its own piece before the second factor reads
    /// it.
    /// </summary>
    static float Bounce(float t)
    {
        const float K = 7.5625f;
        if (t < 1 / 2.75f)
            return K * t * t;
        if (t < 2 / 2.75f)
            return K * (t -= 1.5f / 2.75f) * t + 0.75f;
        if (t < 2.5f / 2.75f)
            return K * (t -= 2.25f / 2.75f) * t + 0.9375f;
        return K * (t -= 2.625f / 2.75f) * t + 0.984375f;
    }

    /// <summary>There and back and there again, so that it ends at the goal.</summary>
    static float Flash(float t) => t >= 1 ? 1 : 1 - MathF.Abs(1 - t * 3 % 2);
}
