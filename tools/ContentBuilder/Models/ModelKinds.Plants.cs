namespace LastCamp.ContentBuilder;

/// <summary>Trees, bushes and smaller plants. Their leaves take the light of the whole crown.</summary>
static partial class ModelKinds
{
    /// <summary>Leaves move this far in the wind, in metres.</summary>
    const float Sway = 0.12f;

    static void Pine(Sketch s, Recipe r)
    {
        float height = r.Number("height", 8);
        var dice = new Dice(r.Seed);
        Rgba dark = Rgba.Hex(r.Color("dark", 0x27502F)), light = Rgba.Hex(r.Color("light", 0x7FA04A));
        if (s.Detail > 2)
        {
            // Two ragged cones stand for a tree among a thousand.
            s.Paint(0x27502F, 0, 0, 0.12f);
            for (int i = 0; i < 2; i++)
            {
                float y = height * (0.14f + 0.34f * i), far = height * (0.235f - 0.075f * i), high = height * (0.5f + 0.03f * i), turn0 = dice.Range(0, 6);
                for (int k = 0; k < 5; k++)
                {
                    float a0 = turn0 + k * 1.2566f, a1 = a0 + 1.2566f;
                    V3 p0 = new(SimMath.Cos(a0) * far, y, SimMath.Sin(a0) * far), p1 = new(SimMath.Cos(a1) * far, y, SimMath.Sin(a1) * far), m = (p0 + p1) / 2;
                    s.Leaf(p0, new V3(0, y + high, 0), p1, new V3(m.X, far * 0.7f, m.Z), Rgba.Mix(dark, light, 0.2f + 0.3f * i + dice.Range(-0.12f, 0.12f)));
                }
            }
            return;
        }
        Take(s, "Timber");
        s.Cylinder(new V3(0, -0.4f, 0), new V3(0, height * 0.9f, 0), height * 0.028f, 0.04f, 7);
        s.Surface = "";
        s.Paint(0x27502F, 0, 0, 0.3f, Sway);
        s.Part = Sketch.Sheets;
        int skirts = s.Detail switch { 0 => 8, 1 => 6, _ => 4 };
        for (int i = 0; i < skirts; i++)
        {
            float t = i / (skirts - 1f), y = height * (0.18f + 0.7f * t), reach = height * (0.05f + 0.2f * SimMath.Pow(1 - t, 0.85f)), deep = height * (0.19f - 0.05f * t) * 8 / (skirts + 1);
            int n = s.Detail switch { 0 => 13 - (int)(t * 5), 1 => 8, _ => 5 };
            float turn = dice.Range(0, 6);
            V3 top = new(0, y + deep, 0);
            var rim = new V3[2 * n];
            for (int k = 0; k < rim.Length; k++)
            {
                float a = turn + k * MathF.PI / n, far = reach * (k % 2 == 0 ? dice.Range(0.88f, 1.12f) : 0.64f);
                rim[k] = new V3(SimMath.Cos(a) * far, y - (k % 2 == 0 ? 0.045f : 0.012f) * height - dice.Range(0, 0.01f) * height, SimMath.Sin(a) * far);
            }
            for (int k = 0; k < rim.Length; k++)
            {
                V3 a = rim[k], b = rim[(k + 1) % rim.Length], middle = (a + b) / 2;
                V3 normal = new V3(middle.X, reach * 0.7f, middle.Z);
                s.Leaf(a, top, b, normal, Rgba.Mix(dark, light, 0.25f + 0.55f * t + dice.Range(-0.12f, 0.12f)));
                if (s.Detail == 0)
                    s.Leaf(a, b, new V3(0, y + deep * 0.25f, 0), new V3(middle.X, -reach, middle.Z), Rgba.Mix(dark, light, 0.2f));
            }
        }
        s.Part = 0;
    }

    /// <summary>A broad tree: dark clumps inside, single leaves outside.</summary>
    static void Oak(Sketch s, Recipe r)
    {
        float height = r.Number("height", 6);
        var dice = new Dice(r.Seed);
        Rgba dark = Rgba.Hex(r.Color("dark", 0x3F6B2C)), light = Rgba.Hex(r.Color("light", 0xA9BE4A));
        float k = height / 6, trunk = 2.6f * k;
        V3 top = new(dice.Range(-0.3f, 0.3f) * k, trunk, dice.Range(-0.3f, 0.3f) * k), crown = top + new V3(0, 0.9f * k, 0);
        if (s.Detail > 2)
        {
            s.Paint(0xFFFFFF, 0, 0, 0.1f);
            (int start, s.Vary) = (s.TriangleCount, 0);
            s.Blob(crown + new V3(0, 0.15f * k, 0), 0, d => d * new V3(2.5f, 2, 2.5f) * k * (0.85f + 0.3f * Noise.At(d * 2 + new V3(r.Seed * 3.1f))));
            s.Round(start, crown);
            s.Recolor(start, (p, n, _) => Rgba.Mix(dark, light, SimMath.Clamp01(0.2f + n.Y * 0.4f)));
            V3 left = new(-0.28f * k, -0.3f, 0.2f * k), right = new(0.28f * k, -0.3f, -0.2f * k), up = new(0, trunk + 0.4f, 0);
            s.Leaf(left, up, right, V3.UnitY, Rgba.Hex(0x6B4A33));
            s.Leaf(right, up, left, V3.UnitY, Rgba.Hex(0x6B4A33));
            return;
        }
        s.Paint(0x6B4A33);
        s.Surface = HitMatType.Wood;
        s.Loft([new(0, -0.3f, 0), new(0, 0.25f * k, 0), new(top.X / 2, trunk / 2, top.Z / 2), top], [new(0.42f * k), new(0.26f * k), new(0.19f * k), new(0.13f * k)], V3.UnitZ, 8);
        s.Surface = "";
        var clumps = new List<(V3 At, float Size)> { (top + new V3(0, 1.5f * k, 0), 1.45f * k) };
        for (int i = 0; i < 5; i++)
        {
            float a = i * 1.2566f + dice.Range(-0.4f, 0.4f);
            V3 p = top + new V3(SimMath.Cos(a) * 1.4f, dice.Range(0.4f, 1.1f), SimMath.Sin(a) * 1.4f) * k;
            clumps.Add((p, dice.Range(1, 1.3f) * k));
            if (s.Detail < 2)
            {
                s.Paint(0x6B4A33);
                s.Cylinder(new V3(top.X, trunk * 0.8f, top.Z), p, 0.09f * k, 0.05f * k, 5);
            }
        }
        // From farther away three clumps make the same crown as six.
        if (s.Detail == 2)
            clumps = [.. clumps.Where((_, i) => i % 2 == 0).Select(c => (c.At, c.Size * 1.22f))];
        foreach ((V3 at, float size) in clumps)
            Clump(s, dice, at, new V3(size, size * 0.82f, size), crown, dark, light, (top.Y - 0.6f * k, top.Y + 2.6f * k), 64, 0.34f * k);
    }

    static void Bush(Sketch s, Recipe r)
    {
        float size = r.Number("size", 1);
        var dice = new Dice(r.Seed);
        Rgba dark = Rgba.Hex(r.Color("dark", 0x44702F)), light = Rgba.Hex(r.Color("light", 0x9DB84C));
        if (s.Detail > 2)
            return;
        for (int i = 0; i < 3; i++)
        {
            float own = dice.Range(0.42f, 0.62f) * size;
            Clump(s, dice, new V3((i - 1) * 0.5f * size, own * 0.6f, dice.Range(-0.25f, 0.25f) * size), new V3(own * 1.2f, own, own * 1.2f), default, dark, light, (-0.1f, 0.95f * size), 44, 0.16f * size);
        }
    }

    static void Clump(Sketch s, Dice dice, V3 at, V3 radii, V3 crown, Rgba dark, Rgba light, (float Low, float High) range, int leaves, float size)
    {
        float shift = dice.Range(0, 50);
        s.Paint(0xFFFFFF, 0, 0, 0.3f, Sway * 0.5f);
        int first = s.TriangleCount;
        s.Blob(at, 1, d => d * radii * (0.8f + 0.25f * Noise.At(d * 2.2f + new V3(shift))));
        s.Recolor(first, (p, _, _) => Rgba.Mix(dark.Times(0.72f), light.Times(0.82f), Noise.Step(range.Low, range.High, p.Y)));
        leaves = s.Detail switch { 0 => leaves, 1 => leaves / 5, _ => 0 };
        // Few large leaves lie closer on the coarse round below them, or they would hang in the air beside the tree.
        float reach = 1, tilt = 0.6f;
        if (s.Detail == 1)
            (size, reach, tilt) = (size * 1.7f, 0.86f, 0.3f);
        s.Paint(0xFFFFFF, 0, 0, 0.7f, Sway);
        s.Part = Sketch.Sheets;
        for (int i = 0; i < leaves; i++)
        {
            V3 out1 = dice.Direction(), p = at + out1 * radii * dice.Range(0.88f, 1.08f) * reach;
            V3 flat = SimMath.Normalize(out1 + dice.Direction() * tilt), side = SimMath.Normalize(SimMath.Cross(flat, dice.Direction())), up = SimMath.Cross(flat, side);
            float z = size * dice.Range(0.7f, 1.3f);
            V3 normal = SimMath.Normalize(p - crown) * 0.6f + out1 * 0.6f + new V3(0, 0.15f, 0);
            Rgba color = Rgba.Mix(dark, light, Noise.Step(range.Low, range.High, p.Y) * 0.75f + dice.Range(0, 0.25f));
            V3 a = p - up * z, b = p + side * (z * 0.55f), c = p + up * (z * 1.1f), d = p - side * (z * 0.55f);
            s.Leaf(a, b, c, normal, color);
            s.Leaf(a, c, d, normal, color);
        }
        s.Part = 0;
    }

    /// <summary>A tuft of long grass or reeds.</summary>
    static void Tuft(Sketch s, Recipe r)
    {
        Rgba foot = Rgba.Hex(r.Color("dark", 0x7C8A45)), tip = Rgba.Hex(r.Color("light", 0xD9BE6E));
        Blades(s, new Dice(r.Seed), r.Whole("count", 26) >> s.Detail, r.Number("height", 0.7f), r.Number("spread", 0.35f), foot, tip);
    }

    static void Blades(Sketch s, Dice dice, int blades, float height, float spread, Rgba foot, Rgba tip)
    {
        s.Paint(0xFFFFFF, 0, 0, 0.6f, 0.2f);
        s.Part = Sketch.Sheets;
        for (int i = 0; i < blades; i++)
        {
            float a = dice.Range(0, 6.28f), far = spread * MathF.Sqrt(dice.Next()), h = height * dice.Range(0.6f, 1.1f), lean = dice.Range(0.05f, 0.4f) * height;
            V3 root = new(SimMath.Cos(a) * far, -0.03f, SimMath.Sin(a) * far), out1 = new(SimMath.Cos(a + dice.Range(-0.8f, 0.8f)), 0, SimMath.Sin(a + dice.Range(-0.8f, 0.8f)));
            V3 side = new V3(-out1.Z, 0, out1.X) * (0.018f + 0.012f * height) * (1 << s.Detail);
            V3 middle = root + out1 * (lean * 0.3f) + new V3(0, h * 0.6f, 0), top = root + out1 * lean + new V3(0, h, 0);
            V3 up = new V3(0, 1, 0) + out1 * 0.3f;
            Rgba low = Rgba.Mix(foot, tip, dice.Range(0, 0.2f)), high = Rgba.Mix(foot, tip, dice.Range(0.6f, 1));
            s.Leaf(root - side, middle - side * 0.8f, middle + side * 0.8f, up, low);
            s.Leaf(root - side, middle + side * 0.8f, root + side, up, low);
            s.Leaf(middle - side * 0.8f, top, middle + side * 0.8f, up, high);
        }
        s.Part = 0;
    }

    /// <summary>A little patch of flowers.</summary>
    static void Flowers(Sketch s, Recipe r)
    {
        var dice = new Dice(r.Seed);
        int color = r.Color("color", 0xF4E7C8);
        s.Part = Sketch.Sheets;
        for (int i = 0; i < 9 >> s.Detail; i++)
        {
            V3 p = new(dice.Range(-0.4f, 0.4f), dice.Range(0.25f, 0.5f), dice.Range(-0.4f, 0.4f));
            s.Paint(0x6F8F45, 0, 0, 0.5f, 0.1f);
            s.Leaf(new V3(p.X * 0.9f - 0.01f, 0, p.Z), p, new V3(p.X * 0.9f + 0.01f, 0, p.Z), V3.UnitY, s.Color);
            s.Paint(color, 0, 0, 0.6f, 0.12f);
            for (int k = 0; k < 5; k++)
            {
                float a = k * 1.2566f;
                s.Leaf(p, p + new V3(SimMath.Cos(a) * 0.075f, 0.02f, SimMath.Sin(a) * 0.075f), p + new V3(SimMath.Cos(a + 0.9f) * 0.075f, 0.02f, SimMath.Sin(a + 0.9f) * 0.075f), V3.UnitY, s.Color);
            }
        }
        s.Part = 0;
    }
}
