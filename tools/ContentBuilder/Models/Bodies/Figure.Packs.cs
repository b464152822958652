/*
 * Draws what is carried on the back, one method for each kind of pack. Each works through OnBack,
 * which binds the marks to the pack bone and gives a space with its origin on the back, so the
 * numbers inside are small and do not depend on the girth. Roll and Radio are parts for use within
 * such a space. Pen, Follow and Bend stay as the last piece left them, so whoever changes them
 * must set them anew for what comes next.
 */
namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>Draws something on the back; z points backwards, y up.</summary>
    void OnBack(Action draw)
    {
        Follow(Body.Pack);
        // A stout back pushes the pack out by 0.14 for each unit of girth, though its size stays.
        // As z points backwards and y up, x is turned too: positive x lies on the figure's left.
        On(new V3(0, 1.225f, -0.14f * girth), -V3.UnitZ, V3.UnitY, draw);
    }

    /// <summary>The big pack of somebody who carries for all: two columns, a pocket, a roll on top, cup and radio.</summary>
    void Backpack() => OnBack(() =>
    {
        Paint(wear.Pack);
        // Narrows the pack towards its top and shrinks all of it to 0.94. At height 0.25 the width
        // is multiplied by 1 - 0.35 * 0.2 = 0.93 before that. It also shapes the roll and the
        // radio, and must be cleared at the end, or later marks would be bent as well.
        s.Bend = static p => new V3(p.X * (1 - 0.35f * MathF.Max(0, p.Y - 0.05f)), p.Y, p.Z * (1 - 0.25f * MathF.Max(0, p.Y))) * 0.94f;
        Box(0, -0.01f, 0.085f, 0.31f, 0.42f, 0.17f, 0.045f);
        Paint(wear.Leather);
        Box(0, 0.19f, 0.085f, 0.3f, 0.09f, 0.2f, 0.035f);
        Paint(wear.Pack);
        Middling(() =>
        {
            Box(0, -0.07f, 0.185f, 0.22f, 0.22f, 0.07f, 0.028f);
            Paint(wear.Leather);
            Box(0, 0.025f, 0.192f, 0.225f, 0.05f, 0.07f, 0.02f);
            for (int side = -1; side <= 1; side += 2)
            {
                // Painted in each pass, because the pass before ended with leather.
                Paint(wear.Pack);
                Box(side * 0.17f, -0.09f, 0.085f, 0.07f, 0.2f, 0.12f, 0.025f);
                Paint(wear.Leather);
                Fine(() => Box(side * 0.172f, 0.005f, 0.085f, 0.074f, 0.035f, 0.124f, 0));
            }
        });
        for (int side = -1; side <= 1; side += 2)
        {
            Paint(DarkLeather, 0.2f);
            // Reaches to z 0.217, beyond the pack's front at 0.17, so the strap lies on it; the
            // buckle then sits at 0.222.
            Middling(() => Box(side * 0.075f, 0.02f, 0.132f, 0.022f, 0.45f, 0.17f, 0));
            Paint(Brass, 0.6f);
            Fine(() => Box(side * 0.075f, 0.085f, 0.222f, 0.03f, 0.028f, 0.012f, 0));
        }
        Roll(0.275f, 0.1f, 0.2f, 0x7E8C6A);
        Radio(0.215f);
        Paint(wear.Accent);
        Fine(() => Box(0, -0.085f, 0.224f, 0.075f, 0.075f, 0.008f, 0));
        s.Bend = null;
    });

    /// <summary>
    /// Lies along x, half to each side of the middle. The inner bar is 0.004 longer at both ends
    /// and so shows as the core of the roll, and the straps at half the way out are 0.0035 thicker
    /// than the blanket. Ends with the pen on dark leather.
    /// </summary>
    void Roll(float y, float z, float half, int rgb)
    {
        Paint(rgb);
        Bar(new V3(-half, y, z), new V3(half, y, z), 0.066f, sides: 12);
        Paint(Darker(rgb, 1.3f));
        Fine(() => Bar(new V3(-half - 0.004f, y, z), new V3(half + 0.004f, y, z), 0.032f, sides: 10));
        Paint(DarkLeather, 0.2f);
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
        Follow(HangingBones.Along(Hanging.Antenna));
        Middling(() => Bar(new V3(x, 0.09f, 0.1f), new V3(x - 0.01f, 0.42f, 0.13f), 0.006f, 0.003f, 4));
        // Only the antenna sways. Without this the pieces Backpack draws after the radio would
        // sway with it.
        Follow(Body.Pack);
    }

    /// <summary>A pale case with the sign on it, and a blanket below.</summary>
    void MedicalPack() => OnBack(() =>
    {
        Paint(wear.Vest, 0.25f);
        Box(0, 0.05f, 0.085f, 0.33f, 0.33f, 0.17f, 0.045f);
        Roll(-0.18f, 0.085f, 0.2f, wear.Pack);
        // The case ends at z 0.17, so the sign at 0.172 sticks out just enough to be seen.
        In(new Spot(0, 0.03f, 0.172f), () => Plus(0.14f, wear.Trim));
        Middling(() =>
        {
            Paint(wear.Trim);
            Box(0, 0.19f, 0.088f, 0.34f, 0.075f, 0.185f, 0.03f);
            BothSides(side =>
            {
                Paint(0x6FD3B0, 0.6f, 0.3f);
                // The case is 0.165 wide to each side and the bottle reaches in to 0.159, so it
                // touches without a gap.
                s.Cylinder(new V3(side * 0.195f, -0.05f, 0.085f), new V3(side * 0.195f, 0.09f, 0.085f), 0.036f, sides: 8, bevel: 0.012f);
                Paint(Steel, 0.5f);
                Fine(() => Bar(new V3(side * 0.195f, 0.09f, 0.085f), new V3(side * 0.195f, 0.125f, 0.085f), 0.02f));
                Paint(wear.Leather);
                Fine(() => Box(side * 0.115f, 0.04f, 0.092f, 0.026f, 0.38f, 0.19f, 0.008f));
            });
        });
    });

    /// <summary>A rack of fireworks that stands above the left shoulder, clear of the aim.</summary>
    void Rockets() => OnBack(() =>
    {
        Paint(Steel, 0.4f);
        Box(0, -0.02f, 0.03f, 0.27f, 0.3f, 0.06f, 0.02f);
        for (int i = 0; i < 3; i++)
        {
            // Bodies end at 0.12, 0.19 and 0.26, and the tilt grows from 3 to 7 and 11 degrees.
            // The last and tallest is at x 0.1, on the left, as the shoulder it rises over.
            float top = 0.12f + 0.07f * i;
            int body = i == 1 ? wear.Helmet : wear.Pack, tip = wear.Accent;
            Paint(body, 0.35f);
            In(new Spot(new V3((i - 1) * 0.1f, 0, 0.108f), SimMath.Euler(0, 0, -3 - 4 * i)), () =>
            {
                Tube([new(0, -0.2f, 0), new(0, top, 0)], [new(0.049f), new(0.049f)], V3.UnitZ, 10, 2);
                Paint(tip, 0.35f);
                Tube([new(0, top, 0), new(0, top + 0.05f, 0), new(0, top + 0.125f, 0)], [new(0.061f), new(0.046f), new(0.004f)], V3.UnitZ, 10, 2);
                Paint(Steel, 0.5f);
                Middling(() => Bar(new V3(0, -0.26f, 0), new V3(0, -0.19f, 0), 0.046f, 0.028f));
            });
        }
        Paint(DarkLeather, 0.2f);
        // BothSides serves for two heights here, not two sides: the straps cross the rack at -0.11
        // and 0.04.
        Middling(() => BothSides(side => Box(0, side * 0.075f - 0.035f, 0.1f, 0.33f, 0.032f, 0.126f, 0.012f)));
    });

    /// <summary>A coil with its hook, and a small bag: for who wants to be fast.</summary>
    void RopeAndBag() => OnBack(() =>
    {
        Paint(wear.Pack);
        In(new Spot(new V3(-0.02f, 0, 0.055f), SimMath.Euler(0, 0, -32)), () => Pouch(0.2f, 0.28f, 0.11f));
        Middling(() =>
        {
            // Three loops up close, otherwise one. Each next loop is wider by 0.014, darker and
            // 0.012 nearer to the back, so the rope looks coiled and the loops do not run into
            // each other.
            for (int i = 0; i < (s.Detail == 0 ? 3 : 1); i++)
            {
                Paint(Darker(Cream, 0.95f - 0.08f * i));
                In(new Spot(-0.02f - 0.008f * i, -0.06f - 0.012f * i, 0.135f - 0.012f * i), () => Hoop(0.078f + 0.014f * i, 0.012f));
            }
            Paint(wear.Accent, 0.5f);
            Bar(new V3(-0.02f, 0.04f, 0.15f), new V3(-0.02f, -0.1f, 0.15f), 0.012f, sides: 6);
            // The two arms start at the lower end of the shank and turn up and outwards, which
            // makes the hook.
            BothSides(side => Lock(new V3(-0.02f, -0.1f, 0.15f), new V3(side * 0.042f - 0.02f, -0.088f, 0.15f), new V3(side * 0.05f - 0.02f, -0.035f, 0.15f), 0.011f, 0.011f, V3.UnitZ));
        });
    });

    /// <summary>A long roll, a tube with maps and a lantern.</summary>
    void TrackersRoll() => OnBack(() =>
    {
        // Roll and map tube are laid out level and turned together by 52 degrees. The lantern is
        // drawn outside this, so it hangs upright.
        In(new Spot(new V3(0, -0.02f, 0.01f), SimMath.Euler(0, 0, 52)), () =>
        {
            Roll(-0.03f, 0.075f, 0.26f, wear.Pack);
            Paint(wear.Leather, 0.2f);
            Middling(() => Bar(new V3(-0.22f, 0.07f, 0.06f), new V3(0.28f, 0.07f, 0.06f), 0.038f));
            Paint(wear.Accent, 0.2f);
            // The cap starts 0.02 before the tube's end and is 0.005 thicker, so it closes over
            // it.
            Fine(() => Bar(new V3(0.26f, 0.07f, 0.06f), new V3(0.31f, 0.07f, 0.06f), 0.043f));
        });
        Middling(() =>
        {
            Paint(0xFFC45C, 0.5f, 0.9f);
            Bar(new V3(0.1f, -0.21f, 0.075f), new V3(0.1f, -0.13f, 0.075f), 0.032f);
            Paint(Steel, 0.5f);
            Bar(new V3(0.1f, -0.13f, 0.075f), new V3(0.1f, -0.085f, 0.075f), 0.042f, 0.01f);
            Bar(new V3(0.1f, -0.23f, 0.075f), new V3(0.1f, -0.21f, 0.075f), 0.04f);
        });
    });
}
