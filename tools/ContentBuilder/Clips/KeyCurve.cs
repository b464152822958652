namespace LastCamp.ContentBuilder;

/// <summary>A cubic curve through points that is flat wherever it turns, so that it never shoots past one.</summary>
static class KeyCurve
{
    /// <param name="points">Place and value by turns, in order of place.</param>
    internal static float At(float x, params ReadOnlySpan<float> points)
    {
        int n = points.Length / 2;
        if (x <= points[0])
            return points[1];
        if (x >= points[2 * n - 2])
            return points[2 * n - 1];
        int i = 0;
        while (x > points[2 * i + 2])
            i++;
        float step = points[2 * i + 2] - points[2 * i];
        return Between(points[2 * i + 1], points[2 * i + 3], Slope(points, i) * step, Slope(points, i + 1) * step, (x - points[2 * i]) / step);
    }

    /// <summary>From one value to another with a slope at each end.</summary>
    internal static float Between(float from, float to, float slopeFrom, float slopeTo, float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + t) * slopeFrom + (3 * t2 - 2 * t3) * to + (t3 - t2) * slopeTo;
    }

    static float Slope(ReadOnlySpan<float> p, int i)
    {
        if (i == 0 || i == p.Length / 2 - 1)
            return 0;
        float before = (p[2 * i + 1] - p[2 * i - 1]) / (p[2 * i] - p[2 * i - 2]), after = (p[2 * i + 3] - p[2 * i + 1]) / (p[2 * i + 2] - p[2 * i]);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
}
