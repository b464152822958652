namespace LastCamp.ContentBuilder;

/// <summary>
/// Paints into fixed pieces how much sky they see and how near the next lamp hangs, so that tunnels are dark, corners soft and lamps throw
/// pools of light on every machine.
/// </summary>
sealed class MapLight(IReadOnlyList<(V3 At, float Strength)> lamps)
{
    const float Sky = 30, Near = 2.2f, LampReach = 11;

    readonly Dictionary<(int, int, int, int), (float Sky, float Corner, float Lamp)> known = [];
    readonly V3[] directions = Directions();
    readonly int mask = LayerHelper.GetGroundLayerMask() & ~(1 << (int)ELayer.IgnoreShot);

    internal void Paint(Mesh mesh, V3 corner)
    {
        for (int i = 0; i < mesh.Vertices.Length; i++)
        {
            if (mesh.Finishes[i].Glow > 0)
                continue;
            (float sky, float edge, float lamp) = At(mesh.Vertices[i] + corner, mesh.Normals[i]);
            float inside = 1 - Noise.Step(0.02f, 0.3f, sky);
            Rgba color = mesh.Colors[i].Times((1 - 0.3f * inside) * (1 - 0.34f * edge));
            if (lamp > 0.01f)
            {
                color = Rgba.Mix(color, Warm(mesh.Colors[i]), SimMath.Clamp01(lamp * 0.6f));
                mesh.Finishes[i] = mesh.Finishes[i] with { Glow = (byte)Math.Min(120, lamp * 34 * (0.35f + 0.65f * inside)) };
            }
            mesh.Colors[i] = color;
        }
    }

    static Rgba Warm(Rgba c) => new(c.R, (byte)(c.G * 0.86f), (byte)(c.B * 0.62f), c.A);

    (float Sky, float Corner, float Lamp) At(V3 p, V3 normal)
    {
        // Corners close together on one side of a thing see the same.
        var key = ((int)MathF.Round(p.X * 2), (int)MathF.Round(p.Y * 2), (int)MathF.Round(p.Z * 2), (int)MathF.Round(normal.X) + (int)MathF.Round(normal.Y) * 4 + (int)MathF.Round(normal.Z) * 16);
        if (known.TryGetValue(key, out (float, float, float) seen))
            return seen;
        V3 from = p + normal * 0.16f;
        float open = 0, close = 0, all = 0;
        foreach (V3 d in directions)
        {
            V3 way = SimMath.Dot(d, normal) < 0 ? -d : d;
            float weight = SimMath.Dot(way, normal) + 0.15f;
            all += weight;
            if (!Physics.Ray(from, way, out Hit hit, Sky, mask))
            {
                open += way.Y > -0.1f ? weight : weight * 0.5f;
                continue;
            }
            if (hit.Distance < Near)
                close += weight * (1 - hit.Distance / Near);
            // What lies under the open sky gives some of its light away.
            if (!Physics.Ray(hit.Point + hit.Normal * 0.1f, new V3(0.1f, 0.99f, -0.1f), out _, Sky, mask))
                open += weight * 0.5f;
        }
        float light = 0;
        foreach ((V3 at, float strength) in lamps)
        {
            V3 to = at - from;
            float far = SimMath.Length(to);
            if (far > LampReach || far < 0.01f)
                continue;
            float facing = SimMath.Dot(to, normal) / far;
            if (facing > 0 && !Physics.Ray(from, to / far, out _, far - 0.45f, mask))
                light += strength * facing * (1 - far / LampReach) * 3.6f / (1 + far * far * 0.22f);
        }
        return known[key] = (open / all, close / all, light);
    }

    // Even over the sphere, and the same in every build.
    static V3[] Directions()
    {
        const int Count = 22;
        var all = new V3[Count];
        for (int i = 0; i < Count; i++)
        {
            float y = 1 - 2 * (i + 0.5f) / Count, flat = MathF.Sqrt(1 - y * y), turn = i * 2.399963f;
            all[i] = new V3(SimMath.Cos(turn) * flat, y, SimMath.Sin(turn) * flat);
        }
        return all;
    }
}
