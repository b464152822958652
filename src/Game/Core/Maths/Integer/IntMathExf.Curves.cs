namespace LastCamp.Game.Core;

// Ways from one value to another.
public static partial class IntMathExf
{
    const float FullTurn = 360;

    /// <summary>The way from one angle to another. Beyond half a turn to the right it goes the other way round; to the left it does not.</summary>
    public static float DeltaAngle(float current, float target)
    {
        float way = Repeat(target - current, FullTurn);
        return way > FullTurn / 2 ? way - FullTurn : way;
    }

    /// <summary>The rest that goes into no whole length; negative for what is negative.</summary>
    public static float Repeat(float t, float length) => t - Floor(t / length) * length;

    /// <summary>Up to the length and back again.</summary>
    public static float PingPong(float t, float length) => length - Abs(Repeat(t, length * 2) - length);

    public static float Lerp(float from, float to, float t) => SimMath.Lerp(from, to, t);
    public static float LerpAngle(float from, float to, float t) => SimMath.LerpAngle(from, to, t);
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : Clamp01((value - from) / (to - from));
    public static float MoveTowards(float current, float target, float step) => SimMath.MoveTowards(current, target, step);

    public static float MoveTowardsAngle(float current, float target, float step)
    {
        float way = SimMath.DeltaAngle(current, target);
        return Abs(way) < step ? target : MoveTowards(current, current + way, step);
    }

    public static float SmoothStep(float from, float to, float t)
    {
        t = Clamp01(t);
        return from + (to - from) * t * t * (3 - 2 * t);
    }

    public static float SmoothDamp(float current, float target, ref float speed, float seconds) =>
        SmoothDamp(current, target, ref speed, seconds, Infinity);

    public static float SmoothDamp(float current, float target, ref float speed, float seconds, float maxSpeed) =>
        SmoothDamp(current, target, ref speed, seconds, maxSpeed, Time.Delta);

    public static float SmoothDamp(float current, float target, ref float speed, float seconds, float maxSpeed, float dt) =>
        SimMath.SmoothDamp(current, target, ref speed, seconds, dt, maxSpeed);

    public static float SmoothDampAngle(float current, float target, ref float speed, float seconds) =>
        SmoothDampAngle(current, target, ref speed, seconds, Infinity);

    public static float SmoothDampAngle(float current, float target, ref float speed, float seconds, float maxSpeed) =>
        SmoothDampAngle(current, target, ref speed, seconds, maxSpeed, Time.Delta);

    public static float SmoothDampAngle(float current, float target, ref float speed, float seconds, float maxSpeed, float dt) =>
        SmoothDamp(current, current + SimMath.DeltaAngle(current, target), ref speed, seconds, maxSpeed, dt);

    /// <summary>Bends a value by a power; what lies beyond the largest stays.</summary>
    public static float Gamma(float value, float largest, float gamma)
    {
        float size = Abs(value);
        return size > largest ? value : Sign(value) * Pow(size / largest, gamma) * largest;
    }

    /// <summary>A colour's part as stored, as light.</summary>
    public static float GammaToLinearSpace(float value) => value <= 0.04045f ? value / 12.92f : Pow((value + 0.055f) / 1.055f, 2.4f);

    public static float LinearToGammaSpace(float value) => value <= 0.0031308f ? value * 12.92f : 1.055f * Pow(value, 1 / 2.4f) - 0.055f;

    /// <summary>Smooth hills between 0 and 1, the same at the same place; one half where both are whole.</summary>
    public static float PerlinNoise(float x, float y)
    {
        int left = (int)MathF.Floor(x), low = (int)MathF.Floor(y);
        float dx = x - left, dy = y - low, u = Fade(dx), v = Fade(dy);
        float below = Lerp(Slope(left, low, dx, dy), Slope(left + 1, low, dx - 1, dy), u);
        float above = Lerp(Slope(left, low + 1, dx, dy - 1), Slope(left + 1, low + 1, dx - 1, dy - 1), u);
        return Clamp01(0.5f + Lerp(below, above, v) / 2);
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>Each corner leans towards one of eight sides.</summary>
    static float Slope(int x, int y, float dx, float dy)
    {
        uint mixed = unchecked(((uint)x * 374761393 + (uint)y * 668265263) * 2246822519);
        return (mixed >> 28 & 7) switch
        {
            0 => dx + dy,
            1 => dx - dy,
            2 => dy - dx,
            3 => -dx - dy,
            4 => dx * 1.4142135f,
            5 => dx * -1.4142135f,
            6 => dy * 1.4142135f,
            _ => dy * -1.4142135f,
        };
    }
}
