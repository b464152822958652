namespace LastCamp.ContentBuilder;

/// <summary>Shapes of light, and what else effects are made of. Light adds to what is behind it, so dark corners fade out.</summary>
static partial class GearKinds
{
    /// <summary>The border of the safe zone: a ring of radius 1 and height 1, brightest where it meets the ground.</summary>
    static void ZoneRing(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        ReadOnlySpan<float> heights = [0, 0.004f, 0.02f, 0.08f, 0.3f, 1];
        int sides = 96;
        s.Paint(0x8FC4FF);
        s.Vary = 0;
        for (int i = 0; i < sides; i++)
        {
            V3 a = On(i), b = On(i + 1);
            for (int k = 0; k + 1 < heights.Length; k++)
                s.Quad(a + new V3(0, heights[k], 0), a + new V3(0, heights[k + 1], 0), b + new V3(0, heights[k + 1], 0), b + new V3(0, heights[k], 0));
        }
        s.Recolor(0, (p, _, color) => color.Times(0.16f + 0.84f * MathF.Pow(1 - MathF.Min(1, p.Y * 3), 9)));

        V3 On(int i) => new(SimMath.Cos(i * MathF.Tau / sides), 0, SimMath.Sin(i * MathF.Tau / sides));
    }

    /// <summary>Twelve panels in two colours over a load 6 m below.</summary>
    static void Parachute(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        int light = r.Color("light", Cream), strong = r.Color("strong", Orange);
        float radius = r.Number("radius", 3);
        int before = s.Part;
        for (int i = 0; i < 12; i++)
        {
            s.Paint(i % 2 == 0 ? strong : light, 0, 0, 0.5f);
            s.Cloth(2, 5, (u, v) =>
            {
                float angle = (i + u) * MathF.Tau / 12, high = v * 1.45f, out1 = SimMath.Sin(high) * radius * (1 - 0.07f * SimMath.Sin(u * MathF.PI) * v);
                return new V3(SimMath.Cos(angle) * out1, 6 + SimMath.Cos(high) * radius * 0.62f, SimMath.Sin(angle) * out1);
            });
        }
        s.Paint(Cream);
        for (int i = 0; i < (s.Detail > 1 ? 4 : 12); i++)
        {
            float angle = i * MathF.Tau / (s.Detail > 1 ? 4 : 12);
            V3 rim = new(SimMath.Cos(angle) * radius * 0.99f, 6.2f, SimMath.Sin(angle) * radius * 0.99f);
            s.Cylinder(new V3(rim.X * 0.1f, 1.4f, rim.Z * 0.1f), rim, 0.014f, sides: 3);
        }
        s.Part = before;
    }

    /// <summary>Ice that holds a standing body.</summary>
    static void IceBlocks(Gear g, Recipe r)
    {
        Sketch s = g.Body;
        var dice = new Dice(r.Seed);
        for (int i = 0; i < (s.Detail > 0 ? 5 : 9); i++)
        {
            float round = i * 40 + dice.Range(-9, 9), lean = dice.Range(8, 24), size = dice.Range(0.8f, 1.25f);
            s.Paint(i % 3 == 0 ? 0xE4FBFF : 0x9FE0F2, 0.9f, 0.25f, 0.6f);
            s.In(default, round, () => s.In(new V3(0, 0, 0.3f), new V3(lean, 20, 0), new V3(size), () => Turned(s, 5, 9, 0, 13, 12, 10, 52, 0.6f, 78)));
        }
    }
}
