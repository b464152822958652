namespace LastCamp.ContentBuilder;

/// <summary>What grows on walls, hangs on them and lies at their feet. Walls are the plane z = 0 and look along z.</summary>
static partial class ModelKinds
{
    static void House(Sketch s, Recipe r) => new Building(s, r).Draw();

    /// <summary>Strands that hang from the origin, or with a height below 0 climb from it.</summary>
    static void Ivy(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(3, 2.5f, 0));
        var dice = new Dice(r.Seed + (int)(s.Origin.X * 7 + s.Origin.Z));
        float shift = dice.Range(0, 99);
        s.Foliage(dice, (int)(size.X * MathF.Abs(size.Y) * 64), 0.1f, Place, r.Color("dark", 0x27502F), r.Color("light", 0x6F9640), r.Color("bloom", -1));

        V3 Place()
        {
            float across = (dice.Range(-1, 1) + dice.Range(-1, 1)) / 2, x = across * size.X * 0.62f;
            float reach = (1 - across * across) * (0.25f + 0.85f * Noise.At(new V3(x * 2.6f, shift, 0))), along = dice.Next();
            return new V3(x, -size.Y * reach * along, dice.Range(0.1f, 0.24f - 0.1f * along));
        }
    }

    /// <summary>Grass, flowers and chips along x from the origin, for floors on which nothing grows by itself.</summary>
    static void Verge(Sketch s, Recipe r)
    {
        float length = r.Number("length", 6);
        int seed = r.Seed + (int)(s.Origin.X * 7 + s.Origin.Z);
        s.Trim(() =>
        {
            for (int i = 0; i < length * 2 && s.Detail < 2; i++)
            {
                var dice = new Dice(seed + i);
                float lush = Noise.At(new V3(i * 0.3f, seed, 0));
                s.In(new V3(i / 2f, 0, dice.Range(0, 0.3f)), 0, () =>
                {
                    if (lush > 0.35f)
                        Blades(s, dice, s.Detail == 0 ? 18 : 3, 0.2f + lush * 0.45f, 0.32f, Rgba.Hex(0x55773A), Rgba.Hex(0xA9B556));
                    else if (s.Detail == 0)
                        Chips(s, dice, 3, 0.35f);
                });
            }
        });
    }

    static void Pot(Sketch s, Recipe r)
    {
        s.Paint(0xB9653F).Lathe([new(0.2f, 0), new(0.3f, 0.38f), new(0.35f, 0.4f), new(0.35f, 0.49f)], 12);
        V3 crown = new(0, 0.76f, 0);
        Clump(s, new Dice(r.Seed), crown, new V3(0.42f, 0.36f, 0.42f), crown, Rgba.Hex(r.Color("dark", 0x44702F)), Rgba.Hex(r.Color("light", 0x9DB84C)), (0.4f, 1.1f), 90, 0.09f);
    }

    /// <summary>Painted words round the origin, on a board or, when "bare", on the wall itself.</summary>
    static void Signboard(Sketch s, Recipe r)
    {
        string text = r.Text("text", "");
        if (!Lettering.CanWrite(text))
            r.Source.Complain($"a sign takes capitals, digits, spaces, '<' and '>', not '{text}'");
        float height = r.Number("height", 0.3f), post = r.Number("post", 0), half = (Lettering.Width(text) / 2 + 0.6f) * height;
        int ground = r.Color("color", SignalDark), ink = r.Color("ink", 0xF4E7C8);
        bool isBare = r.Truth("bare");
        s.Trim(() =>
        {
            s.Vary = 0;
            if (!isBare)
            {
                s.Paint(Stuff.Timber).Box(new V3(0, 0, 0.04f), new V3(half * 2 + 0.12f, height * 1.8f + 0.12f, 0.08f));
                s.Paint(ground).Panel(-half, -height * 0.9f, half, height * 0.9f, 0.095f);
            }
            if (post > 0)
                s.Paint(Stuff.Timber).Mirrored(() => s.Block(new V3(half * 0.7f - 0.05f, -post, -0.1f), new V3(half * 0.7f + 0.05f, height, 0)));
            s.Paint(ink);
            if (s.Detail < 3 || height > 0.5f)
                s.In(new V3(0, 0, isBare ? 0.02f : 0.11f), 0, () => Lettering.Write(s, text, height));
        });
    }

    /// <summary>A puddle with smaller ones beside it.</summary>
    static void Puddle(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(2.6f, 0, 1.6f));
        int corners = 28 >> s.Detail;
        s.Vary = 0;
        s.Paint(0x7E6C58, 0.9f);
        Sheet(0.85f, 0.012f);
        s.In(size * new V3(0.6f, 0, 0.25f), 110, () => Sheet(0.22f, 0.016f));
        s.In(size * new V3(-0.5f, 0, -0.45f), 230, () => Sheet(0.3f, 0.016f));

        void Sheet(float scale, float y)
        {
            for (int i = 0; i < corners; i++)
                s.Mark(V3.UnitY, new V3(0, y, 0), Rim(i), Rim(i + 1));

            V3 Rim(int i)
            {
                V3 way = new(SimMath.Cos(i * MathF.Tau / corners), 0, SimMath.Sin(i * MathF.Tau / corners));
                return way * size * (scale * (0.28f + 0.36f * Noise.At(way * 1.3f + new V3(r.Seed * 5)))) + new V3(0, y, 0);
            }
        }
    }

    /// <summary>A pick, a shovel and a bucket that wait against a wall.</summary>
    static void Tools(Sketch s, Recipe r) => s.Trim(() =>
    {
        s.In(new V3(-0.3f, 0, 0.42f), new V3(-16, 0, 4), () =>
        {
            s.Paint(0xB78B5B).Cylinder(default, new V3(0, 1.15f, 0), 0.024f, sides: 6);
            s.Paint(0x5A656C, 0.5f).Loft([new(-0.32f, 1, 0), new(-0.15f, 1.08f, 0), new(0.15f, 1.08f, 0), new(0.32f, 1, 0)], [new(0.006f), new(0.035f), new(0.035f), new(0.006f)], V3.UnitZ, 5);
        });
        s.In(new V3(0.15f, 0, 0.45f), new V3(-15, 0, -5), () =>
        {
            s.Paint(0xB78B5B).Cylinder(new V3(0, 0.3f, 0), new V3(0, 1.45f, 0), 0.022f, sides: 6);
            s.Paint(0xE27142, 0.3f).Prism([new(0, 0), new(0.14f, 0.1f), new(0.14f, 0.36f), new(-0.14f, 0.36f), new(-0.14f, 0.1f)], 0.02f);
        });
        s.In(new V3(0.62f, 0, 0.3f), 0, () => s.Paint(0x8C979A, 0.5f).Lathe([new(0.13f, 0), new(0.18f, 0.32f), new(0.19f, 0.33f)], 10));
    });

    /// <summary>A vein of crystals that grows along y and lights its corner of a mine.</summary>
    static void Crystals(Sketch s, Recipe r)
    {
        var dice = new Dice(r.Seed + (int)s.Origin.X);
        int color = r.Color("color", 0x9A6FD8);
        s.Trim(() =>
        {
            s.Crisp = true;
            s.Paint(0x5C606A).Rock(default, new V3(0.55f, 0.22f, 0.5f), r.Seed, 1);
            s.Vary = 0.25f;
            for (int i = 0; i < 9 >> s.Detail; i++)
            {
                V3 way = SimMath.Normalize(dice.Direction() * (0.2f + i * 0.09f) + V3.UnitY), root = way with { Y = 0 } * 0.4f;
                float length = dice.Range(0.6f, 1) * (1 - i * 0.07f);
                s.Paint(color, 0.8f, dice.Range(0.35f, 1)).Loft([root, root + way * (length * 0.78f), root + way * length], [new(length * 0.1f), new(length * 0.13f), new(0.002f)], V3.UnitZ, 6);
            }
        });
    }

    /// <summary>A market stall under striped cloth; buyers stand along z.</summary>
    static void Stall(Sketch s, Recipe r)
    {
        int color = r.Color("color", 0xE27142);
        var dice = new Dice(r.Seed);
        Take(s, "Planks");
        s.Box(new V3(0, 0.43f, 0), new V3(2.4f, 0.86f, 1));
        s.Trim(() =>
        {
            s.Paint(Stuff.Timber).Mirrored(() =>
            {
                s.Box(new V3(1.2f, 1.18f, 0.5f), new V3(0.08f, 2.36f, 0.08f));
                s.Box(new V3(1.2f, 1.35f, -0.5f), new V3(0.08f, 2.7f, 0.08f));
            });
            s.In(new V3(0, 2.8f, -0.65f), 0, () => s.Awning(2.7f, 1.6f, 0.55f, color));
            ReadOnlySpan<int> fruits = [0xE8622C, 0xF2B233, 0x7FA83C, 0xB8342F];
            for (int tray = 0; tray < fruits.Length && s.Detail < 2; tray++)
            {
                V3 middle = new(tray * 0.58f - 0.87f, 0.93f, 0.05f);
                s.Paint(0xB78B5B).Box(middle, new V3(0.52f, 0.14f, 0.8f));
                s.Paint(fruits[tray], 0.3f).Box(middle, new V3(0.44f, 0.17f, 0.72f), 0);
                for (int i = 0; i < 12 && s.Detail == 0; i++)
                    s.Ellipsoid(middle + new V3(i % 3 * 0.15f - 0.15f, dice.Range(0.09f, 0.13f), i / 3 * 0.18f - 0.27f), new V3(0.085f), 0);
            }
        });
    }
}
