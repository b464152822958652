namespace LastCamp.ContentBuilder;

static partial class ModelKinds
{
    /// <summary>Stands on the origin.</summary>
    static void Box(Sketch s, Recipe r)
    {
        Take(s, r, "CutStone");
        V3 size = r.Vector("size", V3.One);
        s.Box(new V3(0, size.Y / 2, 0), size, r.Number("bevel", 0.03f));
    }

    /// <summary>A solid slope that rises along z from the origin.</summary>
    static void Ramp(Sketch s, Recipe r)
    {
        Take(s, r, "CutStone");
        V3 size = r.Vector("size", new V3(2, 1, 3));
        float foot = r.Number("foot", 0.5f);
        // Drawn along x and turned, so that its sides lie on the prism's caps.
        s.In(new V3(size.X / 2, 0, 0), -90, () => s.Prism([new(0, -foot), new(size.Z, -foot), new(size.Z, size.Y), new(0, 0)], size.X));
        if (s.Detail > 1)
            return;
        var dice = new Dice(r.Seed + (int)s.Origin.X);
        Cribbing(s, dice, size);
        float slope = MathF.Sqrt(size.Y * size.Y + size.Z * size.Z), angle = SimMath.Atan2(size.Y, size.Z) * SimMath.Degrees;
        s.Trim(() => s.In(default, new V3(-angle, 0, 0), () =>
        {
            s.In(new V3(0, 0, slope / 2), 0, () => Gravel(s, dice, new V3(size.X, 0.012f, slope)));
            Take(s, "Planks");
            for (float z = 0.4f; z < slope - 0.3f; z += 1.05f)
                s.In(new V3(0, 0, z), dice.Range(-3, 3), () => s.Box(default, new V3(size.X - dice.Range(0.1f, 0.5f), 0.1f, 0.2f)));
        }));
    }

    static void Stairs(Sketch s, Recipe r)
    {
        Take(s, r, "CutStone");
        V3 size = r.Vector("size", new V3(1.5f, 3, 4.5f));
        int steps = r.Whole("steps", (int)MathF.Ceiling(size.Y / 0.2f));
        bool isTimbered = r.Truth("timbered", true);
        s.Vary = 0.01f;
        s.Stairs(size.X, size.Y, size.Z, steps);
        if (!isTimbered || s.Detail > 1)
            return;
        Cribbing(s, new Dice(r.Seed), size);
        s.Trim(() =>
        {
            Take(s, "PaleWood");
            for (int i = 0; i < steps; i++)
                s.Block(new V3(-size.X / 2 - 0.05f, size.Y * (i + 1) / steps - 0.05f, size.Z * i / steps - 0.04f), new V3(size.X / 2 + 0.05f, size.Y * (i + 1) / steps + 0.012f, size.Z * (i + 1) / steps), 0.012f);
        });
    }

    static void Cylinder(Sketch s, Recipe r)
    {
        Take(s, r, "CutStone");
        float radius = r.Number("radius", 0.5f);
        s.Cylinder(default, new V3(0, r.Number("height", 1), 0), radius, r.Number("top", radius), r.Whole("sides", 12), 0.03f);
    }

    static void Rock(Sketch s, Recipe r)
    {
        Take(s, r, "Rock");
        V3 size = r.Vector("size", new V3(2, 1.5f, 2));
        s.Crisp = true;
        s.Rock(new V3(0, size.Y * 0.3f, 0), size / 2, r.Seed, r.Whole("cuts", 2), r.Color("moss", 0x7F8F4C));
        s.Crisp = false;
    }

    /// <summary>The planks and posts that hold both sides of a slope along z.</summary>
    static void Cribbing(Sketch s, Dice dice, V3 size) => s.Trim(() => s.Mirrored(() => s.In(new V3(size.X / 2, 0, 0), 90, () =>
    {
        const float Plank = 0.36f;
        float run = size.Z / size.Y;
        for (float y = 0; y < size.Y - Plank; y += Plank)
        {
            s.Color = Rgba.Hex(0xA67B50).Times(dice.Range(0.75f, 1.08f));
            s.Mark(V3.UnitZ, new(-y * run, y, 0.02f), new(-size.Z, y, 0.02f), new(-size.Z, y + Plank - 0.04f, 0.02f), new(-(y + Plank - 0.04f) * run, y + Plank - 0.04f, 0.02f));
        }
        Take(s, "Timber");
        s.Beam(new V3(0, -0.06f, 0), new V3(-size.Z, size.Y - 0.06f, 0), 0.16f, 0.22f);
        for (float x = size.Z - 0.15f; x > 1; x -= 1.7f)
            s.Block(new V3(-x - 0.1f, 0, -0.05f), new V3(-x + 0.1f, x / run, 0.11f));
    })));
}
