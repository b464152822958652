namespace LastCamp.ContentBuilder;

/// <summary>Where a stroke of the ground works: in a box, round a point, along a way, or outside of one of these.</summary>
sealed class GroundArea
{
    readonly V3[] way;
    readonly float width, soft, wavy;
    readonly bool outside;
    readonly V3 middle, half, right, ahead;
    readonly bool isBox, everywhere;

    /// <summary>How far apart the points of a curve lie.</summary>
    const float Bend = 6;

    /// <param name="at">What all its points count from.</param>
    internal GroundArea(Recipe r, M4 at)
    {
        way = Array.ConvertAll(r.Points("way"), p => at.Point(p) with { Y = 0 });
        width = r.Number("width", 4) / 2;
        soft = r.Number("soft", 0);
        wavy = r.Number("wavy", 0);
        outside = r.Truth("outside");
        if (r.Truth("curved"))
            way = Curved(way);
        V3[] box = r.Points("box");
        if (box is [var a, var b])
        {
            (isBox, middle, half) = (true, at.Point((a + b) / 2) with { Y = 0 }, V3.Abs(b - a) / 2);
            (right, ahead) = (at.Direction(V3.UnitX), at.Direction(V3.UnitZ));
        }
        everywhere = !isBox && way.Length == 0;
    }

    /// <summary>The same points, joined by a curve.</summary>
    static V3[] Curved(V3[] way)
    {
        var points = new List<V3>();
        for (int i = 0; i + 1 < way.Length; i++)
        {
            V3 a = way[i], b = way[i + 1], before = way[Math.Max(0, i - 1)], after = way[Math.Min(way.Length - 1, i + 2)];
            float far = SimMath.Distance(a, b);
            // Long neighbours would throw a short piece off its way.
            V3 from = SimMath.Normalize(b - before) * far * 0.33f, to = SimMath.Normalize(after - a) * far * 0.33f;
            int steps = Math.Max(1, (int)(far / Bend));
            for (int k = 0; k < steps; k++)
            {
                float t = (float)k / steps, u = 1 - t;
                points.Add(a * (u * u * u) + (a + from) * (3 * u * u * t) + (b - to) * (3 * u * t * t) + b * (t * t * t));
            }
        }
        points.AddRange(way.TakeLast(1));
        return [.. points];
    }

    internal float Width => width * 2;
    internal V3 Middle => isBox ? middle : way.Length > 0 ? way[0] : default;

    /// <summary>Points along the way, about so far apart.</summary>
    internal List<V3> Steps(float pace)
    {
        var steps = new List<V3>();
        for (int i = 1; i < way.Length; i++)
        {
            int count = Math.Max(1, (int)(SimMath.Distance(way[i - 1], way[i]) / pace));
            for (int k = 0; k < count; k++)
                steps.Add(SimMath.Lerp(way[i - 1], way[i], (float)k / count));
        }
        steps.AddRange(way.TakeLast(1));
        return steps;
    }

    /// <summary>The part of a square grid that the area can touch: most strokes are small, and large maps have a hundred of them.</summary>
    internal (int X0, int Z0, int X1, int Z1) Reach(V3 corner, float cell, int side, float more = 0)
    {
        if (everywhere || outside)
            return (0, 0, side, side);
        V3 arms = V3.Abs(right * half.X) + V3.Abs(ahead * half.Z), min = isBox ? middle - arms : way.Aggregate(V3.Min), max = isBox ? middle + arms : way.Aggregate(V3.Max);
        float reach = (isBox ? 0 : width) + soft + wavy + more + cell;
        return (At(min.X - reach - corner.X), At(min.Z - reach - corner.Z), At(max.X + reach - corner.X) + 1, At(max.Z + reach - corner.Z) + 1);

        int At(float along) => Math.Clamp((int)MathF.Floor(along / cell), 0, side - 1);
    }

    /// <summary>1 inside, 0 beyond the soft edge.</summary>
    internal float Share(float x, float z)
    {
        if (everywhere)
            return 1;
        float far = Outside(x, z);
        float share = soft > 0 ? 1 - Noise.Step(0, soft, far) : far <= 0.001f ? 1 : 0;
        return outside ? 1 - share : share;
    }

    /// <summary>The distance from the edge, below 0 inside.</summary>
    internal float Outside(float x, float z)
    {
        if (everywhere)
            return -1000;
        if (wavy > 0)
        {
            x += (Noise.Hills(x / 9, z / 9, 2) - 0.5f) * 2 * wavy;
            z += (Noise.Hills(x / 9 + 50, z / 9, 2) - 0.5f) * 2 * wavy;
        }
        if (isBox)
        {
            V3 p = new V3(x, 0, z) - middle;
            float u = MathF.Abs(SimMath.Dot(p, right)) - half.X, v = MathF.Abs(SimMath.Dot(p, ahead)) - half.Z;
            return u > 0 && v > 0 ? MathF.Sqrt(u * u + v * v) : MathF.Max(u, v);
        }
        float best = float.MaxValue;
        for (int i = 0; i < way.Length; i++)
        {
            V3 a = way[i], d = way[Math.Min(i + 1, way.Length - 1)] - a;
            float square = d.X * d.X + d.Z * d.Z, t = square > 0 ? SimMath.Clamp01(((x - a.X) * d.X + (z - a.Z) * d.Z) / square) : 0;
            float u = x - a.X - d.X * t, v = z - a.Z - d.Z * t;
            best = MathF.Min(best, u * u + v * v);
        }
        return MathF.Sqrt(best) - width;
    }
}
