namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>Clear of the hair.</summary>
    const float HatLift = 0.018f;

    bool Headwear(string piece) => Styled(piece switch
    {
        nameof(Helmet) => Helmet,
        nameof(Cap) => Cap,
        nameof(Beret) => Beret,
        nameof(Hat) => Hat,
        nameof(Hood) => Hood,
        nameof(Mask) => Mask,
        nameof(Visor) => Visor,
        nameof(Glasses) => Glasses,
        nameof(Goggles) => Goggles,
        nameof(Headset) => Headset,
        _ => null,
    });

    void Helmet()
    {
        Form shell = Shape(20, 2.2f,
            (-0.062f, 0.116f, 0.134f, -0.008f), (-0.03f, 0.108f, 0.124f, -0.006f), (0.03f, 0.109f, 0.124f, -0.004f), (0.075f, 0.103f, 0.119f, -0.004f),
            (0.108f, 0.086f, 0.1f, -0.005f), (0.133f, 0.058f, 0.069f, -0.006f), (0.146f, 0.028f, 0.034f, -0.006f), (0.15f, 0.001f, 0.001f, -0.006f));
        Func<float, float> rim = Hem(0, 0.042f, 54, 0.038f, 90, 0.02f, 126, -0.05f, 180, -0.062f);
        Paint(wear.Helmet, 0.35f);
        Patch(shell, -180, 180, rim, _ => Top, 0.005f, lined: true);
        Paint(wear.Accent, 0.3f);
        Ribbon(shell, 0.034f, 0.009f, 0, 0.085f, 0, 0.133f, 0, 0.15f);
        Ribbon(shell, 0.034f, 0.009f, 180, -0.045f, 180, 0.075f, 180, 0.133f, 180, 0.15f);
        Middling(() =>
        {
            Paint(Rubber, 0.2f);
            Cover(shell, 0.06f, 0.084f, 0.011f);
            Patch(shell, 90, 270, rim, a => rim(a) + 0.012f, 0.009f);
            Paint(wear.Helmet, 0.35f);
            Peak(0.045f, 0.112f, 0.04f);
        });
    }

    /// <summary>A shade over the eyes that starts this far ahead.</summary>
    void Peak(float y, float from, float length)
    {
        s.Bend = static p => p with { Y = p.Y - 1.6f * p.X * p.X - 0.12f * (p.Z - 0.1f) };
        Tube([new(0, y - 0.004f, from - 0.045f), new(0, y + 0.004f, from - 0.045f)], [new(0.098f, length + 0.05f), new(0.096f, length + 0.048f)], V3.UnitZ, 14, 2.5f);
        s.Bend = null;
    }

    void Cap()
    {
        Func<float, float> rim = Hem(0, 0.058f, 90, 0.036f, 150, 0.03f, 180, 0.055f);
        Paint(wear.Helmet);
        Patch(Skull, -45, 45, rim, _ => Top, HatLift + 0.003f);
        Paint(wear.Scarf);
        Patch(Skull, 45, 315, rim, _ => Top, HatLift);
        Peak(0.062f, 0.135f, 0.05f);
        Paint(wear.Accent);
        Middling(() => Oval(Skull, 0, 0.085f, 12, 0.011f, HatLift + 0.006f));
    }

    void Beret()
    {
        Paint(wear.Leather);
        Cover(Skull, 0.056f, 0.074f, HatLift);
        Paint(wear.Helmet);
        In(new Spot(new V3(0.014f, 0.085f, -0.008f), SimMath.Euler(-7, 0, -12)), () => Cover(Shape(16, 2,
            (-0.018f, 0.085f, 0.1f, 0), (0.002f, 0.122f, 0.13f, 0), (0.022f, 0.134f, 0.138f, 0), (0.044f, 0.118f, 0.122f, 0), (0.06f, 0.07f, 0.074f, 0), (0.066f, 0.001f, 0.001f, 0))));
        Middling(() => On(new V3(-0.045f, 0.118f, 0.121f), new V3(-0.35f, 0, 1), V3.UnitY, () => Plus(0.036f, Cream)));
    }

    /// <summary>A wide brim that keeps sun and rain off.</summary>
    void Hat()
    {
        Form crown = Shape(16, 2.2f, (0.055f, 0.108f, 0.122f, -0.004f), (0.1f, 0.102f, 0.116f, -0.004f), (0.15f, 0.088f, 0.102f, -0.006f), (0.168f, 0.066f, 0.082f, -0.006f), (0.171f, 0.001f, 0.001f, -0.006f));
        Paint(wear.Helmet);
        Cover(crown);
        s.Bend = static p => p with { Y = p.Y + 28 * p.X * p.X * p.X * p.X - 0.4f * p.Z * p.Z };
        Patch(Shape(20, 2, (0.056f, 0.19f, 0.215f, 0), (0.058f, 0.15f, 0.17f, 0), (0.066f, 0.09f, 0.1f, 0)), -180, 180, _ => Bottom, _ => Top, 0.008f, lined: true);
        s.Bend = null;
        Paint(wear.Scarf);
        Cover(crown, 0.07f, 0.1f, 0.004f);
        Paint(wear.Accent);
        Middling(() => Lock(new V3(-0.108f, 0.085f, 0.02f), new V3(-0.118f, 0.15f, -0.04f), new V3(-0.115f, 0.2f, -0.135f), 0.02f, 0.005f, V3.UnitX));
    }

    /// <summary>Round and deep, open to the face, with folds that fall on the back.</summary>
    void Hood()
    {
        Form hood = Shape(24, 2.1f,
            (-0.15f, 0.085f, 0.1f, -0.015f), (-0.11f, 0.112f, 0.128f, -0.014f), (-0.04f, 0.124f, 0.152f, -0.014f), (0.03f, 0.121f, 0.158f, -0.012f),
            (0.085f, 0.103f, 0.146f, -0.004f), (0.125f, 0.07f, 0.112f, 0.002f), (0.143f, 0.034f, 0.062f, 0), (0.148f, 0.001f, 0.001f, 0));
        Func<float, float> opening = Hem(0, 0.09f, 15, 0.086f, 30, 0.068f, 45, 0.005f, 60, -0.15f);
        Paint(wear.Helmet);
        Patch(hood, -180, 180, opening, _ => Top, 0.006f, lined: true);
        Middling(() =>
        {
            Paint(wear.Accent);
            BothSides(side => Ribbon(hood, 0.014f, 0.01f, 0, 0.095f, side * 16, 0.091f, side * 32, 0.072f, side * 47, 0.005f, side * 62, -0.14f));
            Paint(Darker(wear.Helmet, 0.8f));
            Ribbon(hood, 0.012f, 0.009f, 180, -0.14f, 180, 0.085f, 180, 0.147f);
        });
    }

    /// <summary>Cloth over mouth and nose.</summary>
    void Mask()
    {
        Form cloth = Shape(16, 2.1f, (-0.145f, 0.05f, 0.062f, 0.012f), (-0.12f, 0.068f, 0.086f, 0.014f), (-0.07f, 0.088f, 0.108f, 0.008f), (-0.034f, 0.096f, 0.118f, 0.008f), (-0.012f, 0.094f, 0.11f, 0.004f));
        Paint(wear.Scarf);
        Patch(cloth, -180, 180, _ => Bottom, Hem(0, -0.014f, 45, -0.027f, 180, -0.04f), 0.003f, lined: true);
        Paint(Darker(wear.Scarf, 0.82f));
        Fine(() => Ribbon(cloth, 0.008f, 0.006f, -80, -0.06f, -40, -0.082f, 0, -0.09f, 40, -0.082f, 80, -0.06f));
    }

    void Visor()
    {
        Paint(Rubber, 0.3f);
        Patch(Skull, -67, 67, Hem(0, -0.008f, 22, -0.022f, 67, -0.012f), _ => 0.036f, 0.018f);
        Paint(wear.Accent, 0.9f, 0.15f);
        Patch(Skull, -56, 56, Hem(0, 0, 22, -0.014f, 56, -0.006f), _ => 0.027f, 0.023f);
    }

    void Glasses() => Fine(() =>
    {
        Paint(Brass, 0.6f);
        BothSides(side =>
        {
            On(new V3(side * 0.038f, 0.004f, 0.108f), new V3(side * 0.2f, 0, 1), V3.UnitY, () => Hoop(0.026f, 0.0028f));
            Bar(new V3(side * 0.064f, 0.008f, 0.102f), new V3(side * 0.098f, 0.014f, 0.02f), 0.0025f, sides: 4);
        });
        Bar(new V3(-0.014f, 0.01f, 0.113f), new V3(0.014f, 0.01f, 0.113f), 0.0025f, sides: 4);
    });

    /// <summary>A welder's, pushed up on the forehead.</summary>
    void Goggles()
    {
        Paint(wear.Leather);
        Patch(Skull, -180, 180, Hem(0, 0.056f, 180, 0.005f), Hem(0, 0.08f, 180, 0.032f), 0.014f);
        Middling(() => BothSides(side => On(Skull, side * 25, 0.069f, 0.008f, () =>
        {
            Paint(Brass, 0.6f);
            Bar(default, new V3(0, 0, 0.028f), 0.03f, 0.027f, 12);
            Paint(0x3FC1B4, 0.9f, 0.25f);
            Bar(default, new V3(0, 0, 0.03f), 0.02f, sides: 10);
        })));
    }

    void Headset()
    {
        BothSides(side =>
        {
            Paint(Steel, 0.4f);
            s.Cylinder(new V3(side * 0.088f, -0.012f, -0.006f), new V3(side * 0.128f, -0.012f, -0.006f), 0.042f, 0.036f, 12, 0.008f);
            Paint(wear.Accent, 0.3f);
            Middling(() => Bar(new V3(side * 0.12f, -0.012f, -0.006f), new V3(side * 0.132f, -0.012f, -0.006f), 0.021f, sides: 10));
        });
        Paint(Steel, 0.4f);
        Fine(() =>
        {
            Bar(new V3(-0.118f, -0.03f, 0.015f), new V3(-0.075f, -0.072f, 0.11f), 0.004f, sides: 5);
            Dome(new V3(-0.068f, -0.074f, 0.116f), new V3(0.013f, 0.01f, 0.012f), rings: 3, sides: 6);
            Bar(new V3(-0.122f, 0.01f, -0.025f), new V3(-0.132f, 0.15f, -0.06f), 0.004f, 0.002f, 4);
        });
    }
}
