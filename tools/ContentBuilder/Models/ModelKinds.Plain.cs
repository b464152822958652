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

    /// <summary>Runs along x, its foot in the middle of the origin.</summary>
    static void Wall(Sketch s, Recipe r)
    {
        Take(s, r, "Plaster");
        V3 size = r.Vector("size", new V3(4, 3, 0.25f));
        Opening[] openings = r.Openings("openings");
        s.In(new V3(-size.X / 2, 0, 0), 0, () => s.Wall(size.X, size.Y, size.Z, openings));
    }

    /// <summary>A solid slope that rises along z from the origin.</summary>
    static void Ramp(Sketch s, Recipe r)
    {
        Take(s, r, "CutStone");
        V3 size = r.Vector("size", new V3(2, 1, 3));
        float foot = r.Number("foot", 0.5f);
        // Drawn along x and turned, so that its sides lie on the prism's caps.
        s.In(new V3(size.X / 2, 0, 0), -90, () => s.Prism([new(0, -foot), new(size.Z, -foot), new(size.Z, size.Y), new(0, 0)], size.X));
        bool sleepers = r.Truth("sleepers", true);
        if (s.Detail > 1)
            return;
        Stuff.TryGet(r.Text("sides", "CutStone"), out Stuff stone);
        s.Trim(() => s.Mirrored(() => RampSide(s, new Dice(r.Seed), stone, size)));
        float slope = MathF.Sqrt(size.Y * size.Y + size.Z * size.Z), angle = SimMath.Atan2(size.Y, size.Z) * SimMath.Degrees;
        s.Trim(() => s.In(default, new V3(-angle, 0, 0), () =>
        {
            var dice = new Dice(r.Seed + (int)s.Origin.X);
            Rgba earth = s.Color;
            for (float z = 0.02f; z < slope - 0.3f; z += 0.62f)
            {
                s.Color = earth.Times(dice.Range(0.86f, 1.08f));
                s.Block(new V3(-size.X / 2, -0.1f, z), new V3(size.X / 2, 0.012f, z + 0.6f), 0.01f);
                if (!sleepers)
                    continue;
                s.Color = Rgba.Hex(0x7A5236).Times(dice.Range(0.85f, 1.15f));
                s.Block(new V3(-size.X / 2 + 0.04f, -0.05f, z), new V3(size.X / 2 - 0.04f, 0.035f, z + 0.16f), 0.012f);
            }
        }));
    }

    static void Stairs(Sketch s, Recipe r)
    {
        Take(s, r, "CutStone");
        V3 size = r.Vector("size", new V3(1.5f, 3, 4.5f));
        s.Stairs(size.X, size.Y, size.Z, r.Whole("steps", (int)MathF.Ceiling(size.Y / 0.2f)));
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
        s.Rock(new V3(0, size.Y * 0.3f, 0), size / 2, r.Seed, r.Whole("cuts", 2), r.Color("moss", 0x7F8F4C));
    }

    /// <summary>The courses of a slope's side at x = width / 2, each cut off by the slope.</summary>
    static void RampSide(Sketch s, Dice dice, Stuff stone, V3 size)
    {
        float x = size.X / 2 + 0.01f, foot = s.Origin.Y;
        for (float course = MathF.Floor(foot / Layer); course * Layer < foot + size.Y; course++)
        {
            float low = MathF.Max(0, course * Layer - foot), high = MathF.Min(size.Y, (course + 1) * Layer - foot);
            // Where the slope cuts the lower and the upper joint.
            float a = low / size.Y * size.Z, b = high / size.Y * size.Z;
            s.Color = Bed(stone, dice, (int)course);
            s.Mark(V3.UnitX, new V3(x, low + 0.02f, a + 0.05f), new V3(x, high - 0.02f, b), new V3(x, low + 0.02f, b));
            float next;
            for (float z = b; z < size.Z - 0.05f; z = next)
            {
                next = MathF.Min(z + dice.Range(1.4f, 3.4f), size.Z);
                s.Color = Bed(stone, dice, (int)course);
                s.Mark(V3.UnitX, new V3(x, low + 0.02f, z + 0.03f), new V3(x, high - 0.02f, z + 0.03f), new V3(x, high - 0.02f, next), new V3(x, low + 0.02f, next));
            }
        }
    }
}
