namespace LastCamp.ContentBuilder;

/// <summary>Where a stroke of the ground works: in a box, round a point, along a way, or outside of one of these.</summary>
sealed class GroundArea
{
    readonly V3[] way;
    readonly float width, soft, wavy;
    readonly bool outside;
    readonly V3 low, high;
    readonly bool isBox, everywhere;

    /// <param name="from">What all its places count from.</param>
    internal GroundArea(Recipe r, V3 from)
    {
        way = Array.ConvertAll(r.Points("way"), p => new V3(p.X + from.X, 0, p.Z + from.Z));
        width = r.Number("width", 4) / 2;
        soft = r.Number("soft", 0);
        wavy = r.Number("wavy", 0);
        outside = r.Truth("outside");
        V3[] box = r.Points("box");
        if (box is [var a, var b])
            (low, high, isBox) = (V3.Min(a, b) + from, V3.Max(a, b) + from, true);
        everywhere = !isBox && way.Length == 0;
    }

    internal float Width => width * 2;
    internal V3 Middle => isBox ? (low + high) / 2 : way.Length > 0 ? way[0] : default;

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
        V3 min = isBox ? low : way.Aggregate(V3.Min), max = isBox ? high : way.Aggregate(V3.Max);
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
            float u = MathF.Max(low.X - x, x - high.X), v = MathF.Max(low.Z - z, z - high.Z);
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
