namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>Draws something on the back; z points backwards, y up.</summary>
    void OnBack(Action draw)
    {
        Follow(Body.Pack);
        On(Spine(1.22f) - new V3(0, 0, 0.145f * girth), -V3.UnitZ, V3.UnitY, draw);
    }

    /// <summary>The big pack of somebody who carries for all: two columns, a pocket, a roll on top, cup and radio.</summary>
    void Backpack(float size, bool roll, bool radio) => OnBack(() =>
    {
        Paint(wear.Pack);
        s.Bend = p => new V3(p.X * (1 - 0.35f * MathF.Max(0, p.Y - 0.05f)), p.Y, p.Z * (1 - 0.25f * MathF.Max(0, p.Y))) * size;
        Box(0, -0.01f, 0.085f, 0.31f, 0.42f, 0.17f, 0.045f);
        Paint(wear.Leather);
        Box(0, 0.19f, 0.085f, 0.3f, 0.09f, 0.2f, 0.035f);
        Paint(wear.Pack);
        Middling(() =>
        {
            Box(0, -0.07f, 0.185f, 0.22f, 0.22f, 0.07f, 0.028f);
            Paint(wear.Leather);
            Fine(() => Box(0, 0.025f, 0.192f, 0.225f, 0.05f, 0.07f, 0.02f));
            for (int side = -1; side <= 1; side += 2)
            {
                Paint(wear.Pack);
                Box(side * 0.17f, -0.09f, 0.085f, 0.07f, 0.2f, 0.12f, 0.025f);
                Paint(wear.Leather);
                Fine(() => Box(side * 0.172f, 0.005f, 0.085f, 0.074f, 0.035f, 0.124f, 0));
            }
        });
        Fine(() =>
        {
            for (int side = -1; side <= 1; side += 2)
            {
                Paint(0x5A4433, 0.2f);
                Box(side * 0.075f, 0.02f, 0.132f, 0.022f, 0.45f, 0.17f, 0);
                Paint(0xD8C49A, 0.6f);
                Box(side * 0.075f, 0.085f, 0.222f, 0.03f, 0.028f, 0.012f, 0);
            }
        });
        if (roll)
            Roll(0.275f, 0.09f, 0.2f, 0x7E8C6A);
        if (radio)
            Radio(-0.215f);
        Paint(wear.Accent);
        Fine(() => Box(0, -0.085f, 0.224f, 0.075f, 0.075f, 0.008f, 0));
        s.Bend = null;
    });

    void Roll(float y, float z, float half, int rgb)
    {
        Paint(rgb);
        Bar(new V3(-half, y, z), new V3(half, y, z), 0.066f, sides: 12);
        Paint(Darker(rgb, 1.3f));
        Fine(() => Bar(new V3(-half - 0.004f, y, z), new V3(half + 0.004f, y, z), 0.032f, sides: 10));
        Paint(0x5A4433, 0.2f);
        Fine(() =>
        {
            for (int side = -1; side <= 1; side += 2)
                Bar(new V3(side * half * 0.5f - 0.012f, y, z), new V3(side * half * 0.5f + 0.012f, y, z), 0.0695f, sides: 12);
        });
    }

    void Radio(float x)
    {
        Paint(0x3F4A3C, 0.3f);
        Middling(() => Box(x, 0.03f, 0.08f, 0.045f, 0.13f, 0.06f));
        Paint(0x3A3D40);
        Middling(() => Bar(new V3(x, 0.09f, 0.1f), new V3(x - 0.01f, 0.42f, 0.13f), 0.006f, 0.003f, 4));
    }

    /// <summary>A white case with a cross on it, above a round bag.</summary>
    void MedicalPack() => OnBack(() =>
    {
        Paint(wear.Pack);
        Dome(new V3(0, -0.07f, 0.08f), new V3(0.21f, 0.19f, 0.14f), -0.98f, 0.98f, 6, 10, 3);
        Paint(0xF4EBDC, 0.25f);
        Box(0, 0.16f, 0.1f, 0.36f, 0.2f, 0.19f, 0.03f);
        Paint(wear.Accent, 0.1f);
        Middling(() =>
        {
            Box(0, 0.16f, 0.197f, 0.12f, 0.036f, 0.01f, 0);
            Box(0, 0.16f, 0.197f, 0.036f, 0.12f, 0.01f, 0);
        });
        Roll(0.315f, 0.1f, 0.17f, 0xB7A57C);
        Paint(wear.Leather);
        Fine(() =>
        {
            for (int side = -1; side <= 1; side += 2)
                Box(side * 0.12f, 0.0f, 0.11f, 0.03f, 0.4f, 0.2f, 0.01f);
        });
    });

    /// <summary>Two bottles that stand above the shoulders.</summary>
    void Bottles() => OnBack(() =>
    {
        Paint(0x5A656C, 0.4f);
        Box(0, -0.02f, 0.05f, 0.27f, 0.3f, 0.08f, 0.02f);
        for (int side = -1; side <= 1; side += 2)
        {
            float x = side * 0.095f;
            Paint(wear.Accent, 0.35f);
            Tube([new(x, -0.25f, 0.13f), new(x, -0.22f, 0.13f), new(x, 0.27f, 0.13f), new(x, 0.33f, 0.13f), new(x, 0.36f, 0.13f)],
                [new(0.05f), new(0.082f), new(0.082f), new(0.06f), new(0.03f)], V3.UnitZ, 10, 2);
            Paint(0xE9DFCB, 0.3f);
            Middling(() => Band(new V3(x, 0.1f, 0.13f), new V3(x, 0.16f, 0.13f), new V2(0.085f), V3.UnitZ, 10, 2));
            Paint(0x4A4F57, 0.5f);
            Bar(new V3(x, 0.35f, 0.13f), new V3(x, 0.41f, 0.13f), 0.022f, 0.018f, 6);
        }
        Paint(0x4A4F57, 0.5f);
        Fine(() => Bar(new V3(-0.095f, 0.395f, 0.13f), new V3(0.095f, 0.395f, 0.13f), 0.012f, sides: 6));
    });

    /// <summary>A small bag across the back, for who wants to be fast.</summary>
    void Sling()
    {
        OnBack(() => In(new Spot(new V3(0.02f, -0.1f, 0.05f), SimMath.Euler(0, 0, -24)), () =>
        {
            Paint(wear.Pack);
            Box(0, 0, 0, 0.3f, 0.15f, 0.1f, 0.035f);
            Paint(wear.Accent);
            Fine(() => Box(0, 0.03f, 0.045f, 0.24f, 0.02f, 0.02f, 0));
        }));
        Follow(Trunk);
        Paint(wear.Leather);
        Strap(0.045f, 0.012f,
            (Spine(1.1f) + new V3(0.19f, 0, -0.06f) * girth, new V3(1, 0, -0.4f)), (Spine(1.13f) + new V3(0.17f, 0, 0.1f) * girth, new V3(1, 0, 0.8f)),
            (Spine(1.25f) + new V3(0.05f, 0, 0.155f) * girth, V3.UnitZ), (Spine(1.38f) + new V3(-0.07f, 0, 0.142f) * girth, V3.UnitZ),
            (Spine(1.475f) + new V3(-0.12f, 0, 0.03f) * girth, new V3(-0.4f, 1, 0.3f)), (Spine(1.44f) + new V3(-0.12f, 0, -0.1f) * girth, new V3(-0.3f, 0.6f, -1)),
            (Spine(1.3f) + new V3(-0.05f, 0, -0.155f) * girth, -V3.UnitZ));
    }

    /// <summary>A long roll and a tube with maps.</summary>
    void TrackersRoll() => OnBack(() =>
    {
        In(new Spot(new V3(0, 0.02f, 0.02f), SimMath.Euler(0, 0, 62)), () =>
        {
            Roll(0, 0.08f, 0.29f, 0x8F8276);
            Paint(wear.Leather, 0.2f);
            Middling(() => Bar(new V3(-0.3f, 0.115f, 0.07f), new V3(0.3f, 0.115f, 0.07f), 0.038f));
            Paint(wear.Accent, 0.2f);
            Fine(() => Bar(new V3(0.3f, 0.115f, 0.07f), new V3(0.325f, 0.115f, 0.07f), 0.041f));
        });
    });
}
