namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    static V3 Skull => new(0, 1.695f, 0.005f);

    /// <summary>Heads are a little larger than life, as boots and gloves are: faces must read from afar.</summary>
    const float HeadSize = 1.1f;

    void OnHead(Action draw)
    {
        Follow(Body.Head);
        s.In(M4.Place(Skull, Q.Identity, new V3(HeadSize)), draw);
    }

    internal void Face()
    {
        Follow(static p => Shared(Body.Neck, Body.Head, Step(1.56f, 1.62f, p.Y)));
        Paint(wear.Skin);
        Tube([new(0, 1.5f, 0), new(0, 1.56f, 0), new(0, 1.64f, 0.004f)], [new V2(0.062f), new V2(0.057f), new V2(0.056f)], V3.UnitZ, 8);
        OnHead(() =>
        {
            Dome(default, new V3(0.088f, 0.122f, 0.105f), -0.99f, 0.99f, 8, 12);
            Middling(() => Box(0, -0.016f, 0.106f, 0.024f, 0.04f, 0.026f, 0.01f));
            Fine(() =>
            {
                for (int side = -1; side <= 1; side += 2)
                    Box(side * 0.09f, -0.005f, -0.005f, 0.016f, 0.05f, 0.032f, 0.006f);
                Paint(Darker(wear.Skin, 0.72f));
                Box(0, -0.066f, 0.088f, 0.04f, 0.009f, 0.012f, 0);
            });
        });
    }

    internal void Eyes() => OnHead(() =>
    {
        for (int side = -1; side <= 1; side += 2)
        {
            Paint(0x3B3230, 0.6f);
            Box(side * 0.034f, 0.012f, 0.0965f, 0.019f, 0.024f, 0.012f, 0.004f);
            Paint(0x5E4532);
            Fine(() => In(new Spot(new V3(side * 0.036f, 0.036f, 0.094f), SimMath.Euler(0, 0, side * -7)), () => Box(0, 0, 0, 0.034f, 0.008f, 0.014f, 0)));
        }
    });

    internal void Hair(string style) => OnHead(() =>
    {
        Paint(wear.Hair);
        switch (style)
        {
            case "Short":
                Cap(0.094f, 0.114f, 0.02f);
                break;
            case "Ponytail":
                Cap(0.096f, 0.116f, 0);
                Tube([new(0, 0.075f, -0.1f), new(0, 0.085f, -0.14f), new(0, 0.04f, -0.2f), new(0, -0.05f, -0.225f), new(0, -0.15f, -0.2f)],
                    [new(0.02f), new(0.034f), new(0.044f), new(0.036f), new(0.008f)], V3.UnitX, 7);
                Paint(wear.Accent);
                Fine(() => Bar(new V3(0, 0.078f, -0.115f), new V3(0, 0.084f, -0.13f), 0.032f));
                break;
            case "Curly":
                Cap(0.096f, 0.116f, 0);
                for (int i = 0; i < (s.Detail == 0 ? 9 : 4); i++)
                {
                    float a = i * 2.4f;
                    Dome(new V3(SimMath.Cos(a) * 0.075f, 0.075f + 0.012f * (i % 3), SimMath.Sin(a) * 0.08f - 0.02f), new V3(0.045f, 0.042f, 0.045f), rings: 3, sides: 6);
                }
                break;
            case "Crest":
                Cap(0.09f, 0.108f, 0.035f);
                Paint(wear.Accent);
                for (int i = 0; i < 5; i++)
                {
                    float a = (28 - i * 28) * SimMath.Radians;
                    V3 up = new(0, SimMath.Cos(a), SimMath.Sin(a));
                    In(new Spot(new V3(0, up.Y * 0.125f, up.Z * 0.112f), SimMath.FromTo(V3.UnitY, up + new V3(0, 0, -0.35f))), () =>
                    {
                        s.Bend = static p => new V3(p.X * (1.1f - 7 * MathF.Max(0, p.Y)), p.Y, p.Z * (1.1f - 5 * MathF.Max(0, p.Y)));
                        Box(0, 0.035f, 0, 0.036f, 0.1f, 0.075f, 0);
                        s.Bend = null;
                    });
                }
                break;
            case "Beard":
                Cap(0.094f, 0.114f, 0.01f);
                Tube([new(0, -0.15f, 0.05f), new(0, -0.115f, 0.045f), new(0, -0.075f, 0.03f), new(0, -0.045f, 0.01f)],
                    [new(0.03f, 0.03f), new(0.07f, 0.065f), new(0.093f, 0.085f), new(0.094f, 0.1f)], V3.UnitZ, 10);
                break;
            case "Long":
                Cap(0.097f, 0.118f, -0.01f);
                Tube([new(0, 0.05f, -0.05f), new(0, -0.03f, -0.06f), new(0, -0.11f, -0.065f), new(0, -0.15f, -0.06f)],
                    [new(0.095f, 0.07f), new(0.1f, 0.072f), new(0.088f, 0.055f), new(0.06f, 0.03f)], V3.UnitZ, 9);
                break;
        }

        // A cap of hair that leaves the face free.
        void Cap(float x, float z, float brow)
        {
            s.Bend = p => p with { Y = p.Y + (p.Z > 0 ? 0.55f * p.Z : 0.65f * p.Z) * (1 - Step(0.02f, 0.1f, p.Y - 0.02f)) + brow * (1 - Step(0.05f, 0.12f, p.Y)) };
            Dome(new V3(0, 0.004f, -0.006f), new V3(x, 0.13f, z), 0.08f, 0.99f, 5, 12);
            s.Bend = null;
        }
    });

    internal void Headdress(string style)
    {
        switch (style)
        {
            case "Helmet":
                Helmet(goggles: true, visor: false);
                break;
            case "Visor":
                Helmet(goggles: false, visor: true);
                break;
            case "Headphones":
                OnHead(() => { Cap(); Headset(boom: false, big: true); });
                break;
            case "Beret":
                OnHead(Beret);
                break;
            case "Goggles":
                OnHead(() => { Bandana(); Goggles(0.055f); });
                break;
            case "Hat":
                OnHead(Hat);
                break;
            case "Hood":
                OnHead(Hood);
                break;
        }
    }

    void Helmet(bool goggles, bool visor) => OnHead(() =>
    {
        // Deeper at the back.
        static V3 Deep(V3 p) => p with { Y = p.Y - Step(0.02f, -0.1f, p.Z) * 0.1f * (1 - Step(0.02f, 0.1f, p.Y)) };
        float z = -0.008f;
        Paint(wear.Helmet, 0.35f);
        s.Bend = Deep;
        Tube([new(0, 0.022f, z), new(0, 0.03f, z), new(0, 0.05f, z), new(0, 0.075f, z - 0.002f), new(0, 0.1f, z - 0.002f), new(0, 0.13f, z - 0.004f), new(0, 0.15f, z - 0.006f), new(0, 0.162f, z - 0.008f)],
            [new(0.108f, 0.126f), new(0.122f, 0.142f), new(0.119f, 0.138f), new(0.116f, 0.134f), new(0.107f, 0.124f), new(0.083f, 0.098f), new(0.053f, 0.064f), new(0.02f, 0.025f)], V3.UnitZ, 14, 2.25f);
        Paint(0x5A544C, 0.2f);
        Middling(() => Band(new V3(0, 0.062f, z), new V3(0, 0.089f, z), new V2(0.1205f, 0.139f), V3.UnitZ, 14, 2.25f));
        s.Bend = null;
        Paint(wear.Accent, 0.3f);
        Middling(() => Strap(0.036f, 0.007f,
            (new V3(0, 0.085f, 0.122f), V3.UnitZ), (new V3(0, 0.128f, 0.098f), new V3(0, 0.8f, 1)), (new V3(0, 0.158f, 0.05f), new V3(0, 1, 0.4f)), (new V3(0, 0.165f, -0.01f), V3.UnitY),
            (new V3(0, 0.158f, -0.07f), new V3(0, 1, -0.4f)), (new V3(0, 0.126f, -0.115f), new V3(0, 0.7f, -1)), (new V3(0, 0.07f, -0.141f), -V3.UnitZ), (new V3(0, -0.03f, -0.149f), -V3.UnitZ)));
        if (visor)
        {
            Paint(wear.Helmet, 0.3f);
            for (int side = -1; side <= 1; side += 2)
                In(new Spot(new V3(side * 0.098f, -0.05f, 0.035f), SimMath.Euler(0, side * 14, 0)), () => Box(0, 0, 0, 0.03f, 0.14f, 0.15f, 0.012f));
            Box(0, -0.085f, 0.112f, 0.15f, 0.075f, 0.04f, 0.016f);
            Paint(0x2F6F76, 0.9f, 0.12f);
            s.Bend = static p => p with { Z = p.Z - 3.2f * p.X * p.X };
            Box(0, -0.008f, 0.128f, 0.19f, 0.085f, 0.03f, 0.014f);
            s.Bend = null;
            return;
        }
        Paint(wear.Helmet, 0.3f);
        s.Bend = static p => new V3(p.X, p.Y - 0.9f * p.X * p.X, p.Z - 3.2f * p.X * p.X);
        Fine(() => Box(0, 0.04f, 0.145f, 0.16f, 0.012f, 0.05f, 0.005f));
        s.Bend = null;
        if (goggles)
            Goggles(0.012f);
        Headset(boom: true, big: false);
    });

    void Goggles(float y)
    {
        s.Bend = static p => p with { Z = p.Z - 3.2f * p.X * p.X };
        Paint(0x48423E, 0.3f);
        Box(0, y, 0.112f, 0.172f, 0.066f, 0.04f, 0.016f);
        Paint(0xC9722E, 0.75f, 0.2f);
        Middling(() => Box(0, y + 0.001f, 0.131f, 0.148f, 0.044f, 0.012f, 0.005f));
        s.Bend = null;
        Paint(0x4A4440);
        Middling(() => Band(new V3(0, y - 0.014f, -0.005f), new V3(0, y + 0.018f, -0.005f), new V2(0.1f, 0.121f), V3.UnitZ, 12, 2.2f));
    }

    void Headset(bool boom, bool big)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            float size = big ? 1.35f : 1;
            Paint(big ? wear.Helmet : 0x4A5058, 0.4f);
            Bar(new V3(side * 0.088f, -0.005f, -0.01f), new V3(side * 0.13f, -0.005f, -0.01f), 0.043f * size, 0.038f * size, 10);
            Paint(wear.Accent, 0.3f);
            Middling(() => Bar(new V3(side * 0.126f, -0.005f, -0.01f), new V3(side * 0.134f, -0.005f, -0.01f), 0.022f * size, 0.02f * size));
        }
        Paint(0x4A5058, 0.4f);
        if (big)
            Middling(() => Strap(0.034f, 0.014f, (new V3(-0.105f, 0.03f, -0.01f), -V3.UnitX), (new V3(-0.09f, 0.1f, -0.01f), new V3(-1, 0.7f, 0)), (new V3(-0.04f, 0.142f, -0.01f), new V3(-0.3f, 1, 0)),
                (new V3(0.04f, 0.142f, -0.01f), new V3(0.3f, 1, 0)), (new V3(0.09f, 0.1f, -0.01f), new V3(1, 0.7f, 0)), (new V3(0.105f, 0.03f, -0.01f), V3.UnitX)));
        if (!boom)
            return;
        Fine(() =>
        {
            Bar(new V3(-0.12f, -0.02f, 0.01f), new V3(-0.085f, -0.07f, 0.115f), 0.005f, sides: 5);
            Box(-0.08f, -0.073f, 0.122f, 0.02f, 0.018f, 0.03f, 0.006f);
        });
        Middling(() => Bar(new V3(0.13f, 0.02f, -0.02f), new V3(0.14f, 0.16f, -0.05f), 0.004f, 0.002f, 4));
    }

    /// <summary>A cap with its peak at the back.</summary>
    void Cap()
    {
        Paint(wear.Helmet);
        Dome(new V3(0, 0.03f, -0.006f), new V3(0.102f, 0.115f, 0.122f), 0, 0.99f, 5, 12);
        Paint(wear.Accent);
        s.Bend = static p => p with { Y = p.Y - 4 * p.X * p.X };
        Box(0, 0.034f, -0.15f, 0.15f, 0.012f, 0.09f, 0.005f);
        s.Bend = null;
    }

    void Beret()
    {
        Paint(wear.Leather);
        Band(new V3(0, 0.035f, -0.004f), new V3(0, 0.065f, -0.004f), new V2(0.1f, 0.12f), V3.UnitZ, 12, 2.2f);
        Paint(wear.Helmet);
        In(new Spot(new V3(0.018f, 0.075f, -0.01f), SimMath.Euler(-8, 0, -13)), () =>
            Tube([new(0, -0.012f, 0), new(0, 0.01f, 0), new(0, 0.04f, 0), new(0, 0.068f, 0), new(0, 0.08f, 0)], [new(0.098f, 0.118f), new(0.14f, 0.15f), new(0.148f, 0.155f), new(0.1f, 0.11f), new(0.02f, 0.02f)], V3.UnitZ, 12));
        Paint(wear.Accent, 0.3f);
        Fine(() => Box(0.045f, 0.075f, 0.115f, 0.032f, 0.036f, 0.012f, 0.004f));
    }

    void Bandana()
    {
        Paint(wear.Scarf);
        Band(new V3(0, 0.03f, -0.004f), new V3(0, 0.08f, -0.006f), new V2(0.099f, 0.12f), V3.UnitZ, 12, 2.2f);
        Middling(() =>
        {
            In(new Spot(new V3(-0.02f, 0.04f, -0.125f), SimMath.Euler(50, 12, 0)), () => Box(0, -0.05f, 0, 0.034f, 0.11f, 0.01f, 0));
            In(new Spot(new V3(0.02f, 0.04f, -0.125f), SimMath.Euler(35, -14, 0)), () => Box(0, -0.06f, 0, 0.034f, 0.13f, 0.01f, 0));
        });
    }

    /// <summary>A wide brim that keeps sun and rain off.</summary>
    void Hat()
    {
        Paint(wear.Helmet);
        s.Bend = static p => p with { Y = p.Y + 1.6f * p.X * p.X - 0.5f * p.Z * p.Z };
        Tube([new(0, 0.04f, -0.004f), new(0, 0.05f, -0.004f), new(0, 0.056f, -0.004f)], [new(0.2f, 0.215f), new(0.208f, 0.222f), new(0.11f, 0.13f)], V3.UnitZ, 16);
        s.Bend = null;
        Tube([new(0, 0.05f, -0.006f), new(0, 0.1f, -0.006f), new(0, 0.16f, -0.004f), new(0, 0.185f, -0.002f), new(0, 0.172f, 0)],
            [new(0.112f, 0.132f), new(0.106f, 0.126f), new(0.09f, 0.108f), new(0.07f, 0.086f), new(0.02f, 0.05f)], V3.UnitZ, 12);
        Paint(wear.Accent, 0.2f);
        Middling(() => Band(new V3(0, 0.066f, -0.006f), new V3(0, 0.094f, -0.006f), new V2(0.1125f, 0.1335f), V3.UnitZ, 12));
    }

    /// <summary>A pointed hood with a mask below it.</summary>
    void Hood()
    {
        Paint(wear.Jacket);
        s.Bend = static p => new V3(p.X * (1 - 0.5f * Step(0.1f, 0.24f, p.Y)), p.Y, p.Z - 0.55f * MathF.Max(0, p.Y - 0.06f) + (p.Z > 0 ? 0.012f : 0));
        Tube([new(0, -0.17f, -0.035f), new(0, -0.1f, -0.03f), new(0, 0, -0.018f), new(0, 0.08f, -0.01f), new(0, 0.14f, 0), new(0, 0.19f, 0.01f), new(0, 0.225f, 0.02f)],
            [new(0.15f, 0.13f), new(0.135f, 0.115f), new(0.13f, 0.122f), new(0.125f, 0.132f), new(0.1f, 0.115f), new(0.065f, 0.075f), new(0.015f, 0.015f)], V3.UnitZ, 12);
        s.Bend = null;
        Paint(Darker(wear.Trim, 0.62f));
        Dome(new V3(0, 0.004f, 0.018f), new V3(0.096f, 0.118f, 0.1f), -0.95f, 0.95f, 5, 10);
        Paint(wear.Scarf);
        Tube([new(0, -0.125f, 0.022f), new(0, -0.08f, 0.026f), new(0, -0.03f, 0.028f), new(0, -0.02f, 0.024f)], [new(0.06f, 0.07f), new(0.09f, 0.098f), new(0.096f, 0.104f), new(0.08f, 0.09f)], V3.UnitZ, 10);
        Paint(0x7FD8D2, 0.5f, 1.2f);
        Middling(() =>
        {
            for (int side = -1; side <= 1; side += 2)
                In(new Spot(new V3(side * 0.034f, 0.012f, 0.114f), SimMath.Euler(0, side * 12, side * 10)), () => Box(0, 0, 0, 0.036f, 0.011f, 0.008f, 0));
        });
    }
}
