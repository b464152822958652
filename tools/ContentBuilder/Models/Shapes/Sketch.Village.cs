namespace LastCamp.ContentBuilder;

sealed partial class Sketch
{
    /// <summary>A roof of two tiled slopes, its eaves on y = 0 and its ridge along z.</summary>
    internal void TiledRoof(float width, float length, float rise, int rgb)
    {
        float over = MathF.Min(0.5f, width * 0.25f), slope = MathF.Sqrt(width * width / 4 + rise * rise) + over, angle = SimMath.Atan2(rise, width / 2) * SimMath.Degrees;
        length += over * 1.6f;
        Surface = HitMatType.Stone;
        Mirrored(() => In(new V3(0, rise + 0.1f, 0), new V3(angle, 90, 0), () =>
        {
            Hit(new V3(0, 0, slope / 2), new V3(length, 0.16f, slope));
            Trim(() => Tiles(length, slope, rgb));
        }));
        Trim(() =>
        {
            int caps = detail == 0 ? (int)(length / 0.55f) : 1;
            Color = Rgba.Hex(rgb).Times(0.85f);
            for (int i = 0; i < caps; i++)
                Cylinder(new V3(0, rise + 0.15f, length * ((float)i / caps - 0.5f)), new V3(0, rise + 0.15f, length * ((i + 1f) / caps - 0.5f)), 0.12f, 0.15f, 6);
        });
    }

    /// <summary>Tiles on boards, in rows along x, from the origin down to z = <paramref name="slope"/>.</summary>
    internal void Tiles(float length, float slope, int rgb)
    {
        Paint(Stuff.Timber).Block(new V3(-length / 2 + 0.02f, -0.13f, 0), new V3(length / 2 - 0.02f, 0, slope - 0.05f), 0.02f);
        int rows = Math.Max(2, (int)(slope / (detail > 1 ? 0.9f : 0.42f))), across = detail == 0 ? Math.Max(1, (int)(length / 0.4f)) : 1;
        float wide = length / across, deep = slope / rows, bulge = detail == 0 ? 0.05f : 0;
        Vary = 0.02f;
        for (int row = 0; row < rows; row++)
        {
            for (int i = 0; i < across; i++)
            {
                float x = i * wide - length / 2, z = row * deep;
                Color = Rgba.Mix(Rgba.Hex(rgb), Rgba.Hex(0x8A6A45), 0.4f * Noise.Step(0.55f, 0.9f, Noise.At(Placed(new V3(x, 0, z)) * 0.7f))).Times(0.9f + 0.2f * Noise.At(new V3(i, row, 0)));
                V3 left = new(x, 0.075f, z + deep), right = left with { X = x + wide }, crest = new(x + wide / 2, 0.075f + bulge, z + deep), back = new(0, -0.055f, -deep);
                if (detail == 0)
                {
                    Mark(V3.UnitY, left, crest, crest + back, left + back);
                    Mark(V3.UnitY, crest, right, right + back, crest + back);
                }
                else
                {
                    Mark(V3.UnitY, left, right, right + back, left + back);
                }
                Color = Color.Times(0.7f);
                if (detail < 2)
                    Mark(V3.UnitZ, left with { Y = 0 }, right with { Y = 0 }, right, crest, left);
            }
        }
    }

    /// <summary>Open shutters on both sides of a window in the plane z = 0.</summary>
    internal void Shutters(float half, float sill, float height, int rgb) => Mirrored(() =>
    {
        Paint(rgb).Board(half + 0.01f, sill, half + 0.42f, sill + height, 0.07f, 0.05f);
        Color = Color.Times(0.72f);
        for (float y = sill + 0.12f; y < sill + height - 0.1f && detail == 0; y += 0.13f)
            Panel(half + 0.07f, y, half + 0.36f, y + 0.04f, 0.078f);
    });

    /// <summary>Striped cloth that falls from the x axis towards z and ends in tongues.</summary>
    internal void Awning(float width, float depth, float fall, int rgb)
    {
        int stripes = (int)(width / 0.3f) | 1;
        Part = Sheets;
        for (int i = 0; i < stripes; i++)
        {
            float left = width * ((float)i / stripes - 0.5f), right = left + width / stripes;
            Paint(i % 2 == 0 ? rgb : 0xF0E4CC, 0, 0, 0.5f, 0.02f);
            Mark(V3.UnitY, new(left, 0, 0), new(right, 0, 0), new(right, -fall, depth), new(left, -fall, depth));
            Mark(V3.UnitZ, new(left, -fall, depth), new(right, -fall, depth), new(right, -fall - 0.14f, depth), new((left + right) / 2, -fall - 0.22f, depth), new(left, -fall - 0.14f, depth));
        }
        Part = 0;
    }

    /// <summary>Loose leaves that look roughly along z; coarser levels have fewer and larger ones.</summary>
    /// <param name="bloom">The colour of every third one, or -1.</param>
    internal void Foliage(Dice dice, int count, float size, Func<V3> place, int dark, int light, int bloom = -1) => Trim(() =>
    {
        Paint(dark, 0, 0, 0.4f, 0.03f).Part = Sheets;
        size *= 1 + detail * 1.1f;
        for (int i = 0; i < count / (1 + detail * detail * 6); i++)
        {
            V3 p = place(), normal = SimMath.Normalize(new V3(0, 0.45f, 1) + dice.Direction() * 0.55f);
            V3 side = SimMath.Normalize(SimMath.Cross(normal, V3.UnitY + dice.Direction() * 0.7f)) * (size * 0.75f), up = SimMath.Cross(side, normal) * 1.35f;
            Color = bloom >= 0 && i % 3 == 0 ? Rgba.Hex(bloom) : Rgba.Mix(Rgba.Hex(dark), Rgba.Hex(light), dice.Next() * 0.5f + Noise.At(p * 1.3f) * 0.5f);
            Mark(normal, p - up, p + side, p + up * 0.8f, p - side);
        }
    });
}
