/*
 * The tweens that write through a caller's setter: a run between two ends, a fading swing and a
 * random shake. The base class calls Prepare once to read the value through the getter, then Show
 * for each time to set. Show works from what Prepare kept, not from the current value, so outside
 * changes are overwritten.
 */
namespace LastCamp.Engine;

/// <summary>Runs one value between two ends.</summary>
sealed class ValueTween<T>(Func<T> get, Action<T> set, T end, float seconds, EngineObject? owner) : Tween(seconds, owner) where T : struct
{
    T from, to;

    private protected override void Prepare()
    {
        from = get();
        // With Relative and From, a value of 10 and an end of 5 run from 15 back to 10.
        to = Relative ? TweenMath<T>.Add(from, end, 1) : end;
        if (From)
            (from, to) = (to, from);
    }

    private protected override void Show(double time, int loopsBefore)
    {
        float t = Seconds > 0 ? (float)(time / Seconds) : 1;
        // Incremental loops shift the whole run: from 0 to 10, linear, halfway through the third
        // loop gives 5 + 2 * 10 = 25.
        T value = TweenMath<T>.Mix(from, to, Eases.At(Ease, t));
        set(loopsBefore > 0 ? TweenMath<T>.Add(value, TweenMath<T>.Difference(to, from), loopsBefore) : value);
    }
}

/// <summary>A value that swings out and back.</summary>
sealed class PunchTween(Func<V3> get, Action<V3> set, V3 direction, float seconds, int vibrato, float elasticity, EngineObject? owner)
    : Tween(seconds, owner)
{
    V3 rest;

    private protected override void Prepare() => rest = get();

    private protected override void Show(double time, int loopsBefore)
    {
        float t = Seconds > 0 ? (float)(time / Seconds) : 1;
        // Sets the rest itself, so no rounding error of the sine stays behind.
        if (t >= 1)
        {
            set(rest);
            return;
        }
        // The sine makes vibrato half swings, out and past the rest in turn; an elasticity of 0
        // flattens those past it.
        float swing = SimMath.Sin(t * MathF.PI * Math.Max(1, vibrato)) * (1 - t);
        set(rest + direction * (swing < 0 ? swing * SimMath.Clamp01(elasticity) : swing));
    }
}

/// <summary>A value that jumps about its rest at random.</summary>
sealed class ShakeTween(Func<V3> get, Action<V3> set, V3 strength, float seconds, int vibrato, float randomness, bool fadeOut, EngineObject? owner)
    : Tween(seconds, owner)
{
    V3 rest, last, next;
    /// <summary>
    /// No real step is -1, so the first one shown always draws a target.
    /// </summary>
    int step = -1;
    float angle;

    private protected override void Prepare()
    {
        rest = get();
        angle = Chance.Range(0, 360);
    }

    private protected override void Show(double time, int loopsBefore)
    {
        float t = Seconds > 0 ? (float)(time / Seconds) : 1;
        if (t >= 1 || t <= 0)
        {
            set(rest);
            // Forgets the targets, so that a replay sets out from the rest again.
            step = -1;
            last = next = default;
            return;
        }
        // Vibrato counts targets per second: 10 over half a second makes 5 steps, and at least one
        // is made.
        float at = t * MathF.Max(1, vibrato * Seconds);
        if ((int)at != step)
        {
            step = (int)at;
            last = next;
            // Turns to about the opposite side, off by up to randomness degrees.
            angle += 180 + Chance.Range(-randomness, randomness);
            float a = angle * SimMath.Radians;
            next = new V3(SimMath.Cos(a), SimMath.Sin(a), Chance.Range(-1, 1)) * strength;
        }
        set(rest + SimMath.Lerp(last, next, at - step) * (fadeOut ? 1 - t : 1));
    }
}
