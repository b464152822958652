namespace LastCamp.Engine;

/// <summary>
/// A shape without dents. Sweeps, overlaps and distances all rest on this one question,
/// and since the distance along a straight path has one lowest point, they need only a few steps.
/// </summary>
interface IConvex
{
    V3 Closest(V3 p);
}

/// <summary>An upright box round the origin.</summary>
readonly struct BoxCore(V3 half) : IConvex
{
    readonly V3 half = half;

    public V3 Closest(V3 p) => V3.MinNative(V3.MaxNative(p, -half), half);
}

/// <summary>A line along y round the origin: what a ball, or a rod with round ends, has a distance from.</summary>
readonly struct RodCore(float half) : IConvex
{
    readonly float half = half;

    public V3 Closest(V3 p) => new(0, p.Y < -half ? -half : p.Y > half ? half : p.Y, 0);
}

readonly struct TriangleCore(V3 a, V3 b, V3 c) : IConvex
{
    readonly V3 a = a, b = b, c = c;

    public V3 Closest(V3 p) => Closest(a, b, c, p);

    public static V3 Closest(V3 a, V3 b, V3 c, V3 p)
    {
        V3 ab = b - a, ac = c - a, ap = p - a;
        float d1 = SimMath.Dot(ab, ap), d2 = SimMath.Dot(ac, ap);
        if (d1 <= 0 && d2 <= 0)
            return a;

        V3 bp = p - b;
        float d3 = SimMath.Dot(ab, bp), d4 = SimMath.Dot(ac, bp);
        if (d3 >= 0 && d4 <= d3)
            return b;
        float overC = d1 * d4 - d3 * d2;
        if (overC <= 0 && d1 >= 0 && d3 <= 0)
            return a + ab * (d1 / (d1 - d3));

        V3 cp = p - c;
        float d5 = SimMath.Dot(ab, cp), d6 = SimMath.Dot(ac, cp);
        if (d6 >= 0 && d5 <= d6)
            return c;
        float overB = d5 * d2 - d1 * d6;
        if (overB <= 0 && d2 >= 0 && d6 <= 0)
            return a + ac * (d2 / (d2 - d6));
        float overA = d3 * d6 - d5 * d4;
        if (overA <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
            return b + (c - b) * ((d4 - d3) / (d4 - d3 + (d5 - d6)));

        float k = 1 / (overA + overB + overC);
        return a + ab * (overB * k) + ac * (overC * k);
    }
}
