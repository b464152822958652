namespace LastCamp.ContentBuilder;

/// <summary>The ship that flies everybody in. Metres, not centimetres: it is 48 m long, its hull's middle at the origin.</summary>
static partial class GearKinds
{
    const float HullRadius = 6.4f, Widest = 4, Nose = 24, Tail = -24;

    static void Airship(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        Hull(s);
        Fins(s);
        s.Mirrored(() => Emblem(s));
        Cabin(s);
        if (s.Detail < 2)
            s.Mirrored(() => Engine(s));
    }

    static float HullAt(float z)
    {
        float u = z > Widest ? (z - Widest) / (Nose - Widest) : (Widest - z) / (Widest - Tail);
        return HullRadius * (z > Widest ? MathF.Sqrt(MathF.Max(0, 1 - u * u)) : SimMath.Pow(MathF.Max(0, 1 - SimMath.Pow(u, 2.1f)), 0.8f));
    }

    static void Hull(Sketch s)
    {
        ReadOnlySpan<(float Z, int Color)> rings =
        [
            (Tail, Red), (-23, Red), (-20.5f, Cream), (-17, Cream), (-13, Red), (-11.6f, Cream), (-7, Cream), (-1, Cream), (Widest, Cream), (8, Cream), (12, Red), (13.4f, Cream),
            (17, Cream), (20, Red), (22.2f, Red), (23.5f, Red), (Nose, Red),
        ];
        Span<V3> path = stackalloc V3[rings.Length];
        Span<V2> radii = stackalloc V2[rings.Length];
        Span<int> colors = stackalloc int[rings.Length];
        for (int i = 0; i < rings.Length; i++)
            (path[i], radii[i], colors[i]) = (new V3(0, 0, rings[i].Z), new V2(MathF.Max(0.05f, HullAt(rings[i].Z))), rings[i].Color);
        s.Paint(Cream, 0.2f);
        s.Vary = 0.015f;
        s.Loft(path, radii, V3.UnitY, 20, colors: colors);
        // Seams of the cloth
        for (int i = 0; i < 20 && s.Detail == 0; i++)
        {
            float angle = (i + 0.5f) * MathF.Tau / 20;
            V3 way = new(SimMath.Cos(angle), SimMath.Sin(angle), 0);
            for (int k = 2; k < rings.Length - 3; k++)
                s.Paint(colors[k]).Beam(way * (radii[k].X + 0.01f) + path[k], way * (radii[k + 1].X + 0.01f) + path[k + 1], 0.16f, 0.1f, 0);
        }
    }

    static void Fins(Sketch s)
    {
        for (int i = 0; i < 4; i++)
        {
            s.In(default, new V3(0, 0, 45 + i * 90), () => s.In(new V3(0.16f, 0, 0), -90, () =>
            {
                s.Paint(Red, 0.15f).Prism([new(-22.5f, 1), new(-12, 4.6f), new(-16.5f, 9.4f), new(-21.4f, 9.8f)], 0.32f, 0.06f);
                // The rudder
                s.Paint(Cream, 0.15f).Prism([new(-24.6f, 2.6f), new(-22.3f, 1.6f), new(-21.6f, 9.4f), new(-24.2f, 9)], 0.28f, 0.05f);
            }));
        }
    }

    /// <summary>A tent in the evening sun, wrapped round the side of the hull.</summary>
    static void Emblem(Sketch s)
    {
        const float Far = HullRadius + 0.07f, Middle = 0.6f;
        s.Bend = p => new V3(SimMath.Cos(p.Y / Far) * (Far + p.X), SimMath.Sin(p.Y / Far) * (Far + p.X), p.Z);
        s.Vary = 0;
        Strips(0, 0xF2B646, -2.5f, 2.5f, y => MathF.Sqrt(MathF.Max(0, 6.25f - y * y)));
        Strips(0.03f, Red, -1.5f, 1.9f, y => (1.9f - y) * 0.72f);
        Strips(0.06f, Dark, -1.5f, 0.9f, y => (0.9f - y) * 0.28f);
        s.Bend = null;

        void Strips(float over, int color, float low, float high, Func<float, float> half)
        {
            const int Rows = 8;
            s.Paint(color, 0.15f);
            for (int i = 0; i < Rows; i++)
            {
                float a = low + (high - low) * i / Rows, b = low + (high - low) * (i + 1) / Rows;
                s.Mark(V3.UnitX, new(over, a + Middle, Widest - half(a)), new(over, a + Middle, Widest + half(a)), new(over, b + Middle, Widest + half(b)), new(over, b + Middle, Widest - half(b)));
            }
        }
    }

    /// <summary>The door at its rear stands open: there everybody jumps.</summary>
    static void Cabin(Sketch s)
    {
        s.Paint(Wood, 0.25f).Loft([new(0, -7.6f, -6), new(0, -7.6f, 6), new(0, -7.5f, 8.6f), new(0, -7.2f, 10)], [new(1.9f, 1.25f), new(1.9f, 1.25f), new(1.5f, 1), new(0.6f, 0.4f)], V3.UnitY, 16, 5);
        s.Paint(Cream, 0.2f).Block(new V3(-1.7f, -6.5f, -5.6f), new V3(1.7f, -5.9f, 7), 0.1f);
        s.Paint(Red, 0.2f).Mirrored(() => s.Block(new V3(1.86f, -8.15f, -6), new V3(1.95f, -7.9f, 7), 0));
        s.Paint(0xFFE2A0, 0, 2.2f);
        s.Mirrored(() =>
        {
            for (int i = 0; i < 8; i++)
                s.Block(new V3(1.84f, -7.75f, -5.2f + i * 1.5f), new V3(1.94f, -6.95f, -4.1f + i * 1.5f), 0);
        });
        s.In(new V3(0, 0, -6.02f), 180, () => s.Paint(0x4A352A).Panel(-1, -8.6f, 1, -6.8f, 0));
        s.Paint(Wood, 0.2f).Block(new V3(-1.9f, -8.85f, -9.4f), new V3(1.9f, -8.65f, -5.9f), 0.04f);
        if (s.Detail > 1)
            return;
        s.Paint(Brass, 0.5f).Mirrored(() =>
        {
            s.Beam(new V3(1.85f, -7.7f, -9.3f), new V3(1.85f, -7.7f, -6), 0.07f, 0.07f, 0);
            foreach (float z in (ReadOnlySpan<float>)[-9.3f, -7.7f])
                s.Beam(new V3(1.85f, -8.7f, z), new V3(1.85f, -7.7f, z), 0.07f, 0.07f, 0);
        });
        // Struts carry the cabin.
        Iron(s, Metal);
        foreach (float z in (ReadOnlySpan<float>)[-5, 0.5f, 6])
            s.Mirrored(() => s.Beam(new V3(1.5f, -6.1f, z), new V3(2.9f, -5.2f, z), 0.12f, 0.12f, 0));
        s.Paint(0x4BE08A, 0, 3).Box(new V3(-2, -7.4f, 7.4f), new V3(0.16f), 0);
        s.Paint(0xFF5A3A, 0, 3).Box(new V3(2, -7.4f, 7.4f), new V3(0.16f), 0);
    }

    static void Engine(Sketch s)
    {
        V3 at = new(5.4f, -5.6f, -4);
        Iron(s, Metal);
        s.Beam(new V3(1.7f, -6.4f, -4), at, 0.28f, 0.2f, 0);
        s.Beam(new V3(4.2f, -4.4f, -4), at, 0.2f, 0.2f, 0);
        s.Paint(Red, 0.3f).Loft([at + new V3(0, 0, -1.9f), at + new V3(0, 0, -1.2f), at + new V3(0, 0, 1), at + new V3(0, 0, 1.8f)], [new(0.3f), new(0.75f), new(0.8f), new(0.3f)], V3.UnitY, 12);
        s.Paint(Brass, 0.5f).Cylinder(at + new V3(0, 0, -2.3f), at + new V3(0, 0, -1.9f), 0.12f, 0.2f, 8);
        for (int i = 0; i < 3; i++)
            s.In(at + new V3(0, 0, -2.1f), new V3(0, 0, 25 + i * 120), () => s.Paint(Wood, 0.4f).Block(new V3(-0.16f, 0.15f, -0.03f), new V3(0.16f, 2.1f, 0.03f), 0));
    }
}
