/*
 * Draws the neck, face, eyes and hair of a figure. Face, eyes and scalp are laid on Skull, a form
 * in the head's own measures, and OnHead puts it at its place and size on the body. Face, Eyes and
 * Hair are separate ways in, sharing the skull and the figure's colours. Hair looks a style up by
 * name and hands it to Styled, which draws it through OnHead. The longer styles all start with
 * Scalp and build on the colour and bone it leaves set.
 */
namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>Heads are larger than life, as boots and gloves are: faces must read from afar.</summary>
    const float HeadSize = 1.2f;

    const float EyesAt = 23, HairLift = 0.009f;

    /// <summary>
    /// Made at first use and kept, since every piece must lie on the same surface. Level 0 has 16
    /// sides and all ten rings, level 1 has 16 / 4 * 2 + 2 = 10 sides, and coarser levels have six
    /// sides with rings 0, 2, 4, 6, 8 and 9.
    /// </summary>
    Form Skull => field ??= Shape(16, 2.25f,
        (-0.122f, 0.001f, 0.001f, 0.05f), (-0.119f, 0.034f, 0.04f, 0.046f), (-0.1f, 0.06f, 0.068f, 0.026f), (-0.068f, 0.079f, 0.09f, 0.01f), (-0.028f, 0.089f, 0.1f, 0.002f),
        (0.025f, 0.091f, 0.103f, -0.002f), (0.065f, 0.086f, 0.099f, -0.004f), (0.098f, 0.067f, 0.079f, -0.006f), (0.117f, 0.038f, 0.046f, -0.007f), (0.124f, 0.001f, 0.001f, -0.007f));

    /// <summary>
    /// What draw places is scaled before it is moved, so the crown at 0.124 lands at 1.685 + 0.124
    /// * 1.2 = 1.834. All of it hangs on the head bone until draw calls Follow itself, as Ponytail
    /// does.
    /// </summary>
    void OnHead(Action draw)
    {
        Follow(Body.Head);
        s.In(M4.Place(new V3(0, 1.685f, 0.012f), Q.Identity, new V3(HeadSize)), draw);
    }

    void Face()
    {
        s.Vary = 0;
        // Between 1.56 and 1.62 the hold passes from neck bone to head bone. The tube ends at
        // 1.65, well inside the skull, which starts near 1.54, so its open end stays hidden.
        Follow(static p => Shared(Body.Neck, Body.Head, Step(1.56f, 1.62f, p.Y)));
        Paint(Darker(wear.Skin, 0.92f));
        Tube([new(0, 1.47f, 0), new(0, 1.56f, 0), new(0, 1.65f, 0)], [new V2(0.068f), new V2(0.06f), new V2(0.066f)], V3.UnitZ);
        OnHead(() =>
        {
            Paint(wear.Skin);
            Cover(Skull);
            Middling(() =>
            {
                Paint(Mixed(wear.Skin, Blush, 0.16f));
                Tube([new(0, -0.041f, 0.102f), new(0, -0.031f, 0.106f), new(0, -0.014f, 0.102f), new(0, 0.014f, 0.096f)],
                    [new(0.01f, 0.008f), new(0.016f, 0.016f), new(0.011f, 0.013f), new(0.006f, 0.006f)], V3.UnitZ, 8);
                BothSides(side => Dome(new V3(side * 0.092f, -0.012f, -0.004f), new V3(0.011f, 0.026f, 0.018f), rings: 4, sides: 6));
                Paint(Darker(Mixed(wear.Skin, Blush, 0.5f), 0.6f));
                // Pairs of angle and height: the middle at -0.067 lies lower than both corners,
                // which makes a slight smile, a little higher on one side.
                Ribbon(Skull, 0.0045f, 0.0015f, -17, -0.059f, -9, -0.0655f, 0, -0.067f, 10, -0.0645f, 19, -0.055f);
            });
        });
    }

    /// <param name="frown">How far the brows sink towards the nose.</param>
    void Eyes(int iris, float frown) => OnHead(() => BothSides(side =>
    {
        float at = side * EyesAt;
        s.Vary = 0;
        Paint(Cream);
        // White, iris, pupil, lash and glint lie on the same spot, so each needs more lift than
        // the one before, from 0.0014 to 0.0038, or they would fight for the same depth.
        Middling(() => Oval(Skull, at, 0.004f, 10.5f, 0.0115f, 0.0014f));
        Paint(iris, 0.3f);
        Oval(Skull, at - side, 0.005f, 6, 0.0105f, 0.0024f);
        Fine(() =>
        {
            Paint(Soot);
            Oval(Skull, at - side, 0.005f, 3.2f, 0.006f, 0.0031f);
            Ribbon(Skull, 0.0042f, 0.0036f, at - side * 11, 0.007f, at - side * 5, 0.0135f, at + side * 4, 0.0148f, at + side * 12.5f, 0.009f);
            Paint(Cream, glow: 0.3f);
            // The shift of 2.2 degrees is not multiplied by side, so both glints sit on the same
            // side of their pupils, as from one light.
            Oval(Skull, at - side + 2.2f, 0.008f, 1.3f, 0.0023f, 0.0038f);
        });
        Paint(Darker(wear.Hair, 0.8f));
        // Only the inner end, at 9 degrees, takes the frown; the other two points stay, so the
        // brow tilts instead of sliding down.
        Middling(() => Ribbon(Skull, 0.009f, 0.004f, side * 9, 0.031f - frown, side * 26, 0.034f, side * 38, 0.029f));
    }));

    /// <summary>
    /// An unknown style gives null, which Styled turns into false without drawing, so that Each can
    /// complain.
    /// </summary>
    bool Hair(string style) => Styled(style switch
    {
        "Short" => Scalp,
        nameof(Ponytail) => Ponytail,
        nameof(Curls) => Curls,
        nameof(Crest) => Crest,
        nameof(Beard) => Beard,
        nameof(Fringe) => Fringe,
        _ => null,
    });

    bool Styled(Action? draw)
    {
        if (draw is not null)
            OnHead(draw);
        return draw is not null;
    }

    void Scalp()
    {
        Paint(wear.Hair, 0.1f);
        // The hairline is 0.072 high at the brow, dips to -0.005 before the ear, rises over it and
        // falls to -0.075 at the nape. Rings below the hem are pulled up to it.
        Patch(Skull, -180, 180, Hem(0, 0.072f, 45, 0.06f, 67, -0.005f, 90, 0.012f, 112, -0.04f, 180, -0.075f), _ => Top, HairLift);
    }

    /// <summary>Hair that lies on the head, from one place on it over another to a third.</summary>
    void Strand(float from, float high, float to, float low, float width) =>
        Lock(Skull.At(from, high, 0.006f), Skull.At((from + to) / 2, (high + low) / 2, 0.012f), Skull.At(to, low, 0.009f), width, 0.008f, Skull.Outwards(to, low));

    void Ponytail()
    {
        Scalp();
        Follow(HangingBones.Along(Hanging.Tail));
        Tube([new(0, 0.025f, -0.1f), new(0, 0.035f, -0.14f), new(0, 0.03f, -0.18f), new(0, -0.015f, -0.212f), new(0, -0.08f, -0.212f), new(0.008f, -0.135f, -0.2f), new(0.02f, -0.18f, -0.215f)],
            [new(0.022f), new(0.022f), new(0.04f), new(0.046f), new(0.038f), new(0.022f), new(0.003f)], V3.UnitX, 8);
        Middling(() =>
        {
            BothSides(side => Strand(side * 48, 0.06f, side * 60, -0.06f, 0.014f));
            Strand(5, 0.075f, -42, 0.028f, 0.015f);
            Paint(wear.Accent);
            Bar(new V3(0, 0.031f, -0.128f), new V3(0, 0.035f, -0.146f), 0.028f);
        });
    }

    void Curls()
    {
        Scalp();
        int count = s.Detail switch { 0 => 9, 1 => 6, _ => 3 };
        for (int i = 0; i < count; i++)
        {
            // From 78 degrees round the back to 282, so the face stays free: nine curls stand 25.5
            // degrees apart. The count never drops below 3, so the division holds.
            float angle = 78 + 204f * i / (count - 1);
            Curl(angle, 0.026f, 0.034f);
            // The lower row sits half a step back, between the upper curls. The first is left out
            // because it would land at 65 degrees, before the ear.
            if (i > 0)
                Fine(() => Curl(angle - 102f / (count - 1), -0.022f - 0.012f * (i % 2), 0.03f));
        }

        void Curl(float angle, float y, float size) => Dome(Skull.At(angle, y, 0.008f) - new V3(0, 0, 0.008f), new V3(size), rings: 4, sides: 7, power: 2);
    }

    /// <summary>Shaved sides, and a comb like a flame.</summary>
    void Crest()
    {
        Scalp();
        for (int i = 0; i < 6; i++)
        {
            // Six blades fan over the head from 32 degrees to -103 in steps of 27. The second is
            // the longest, and the roots at 0.1 start beneath the crown at 0.124.
            Q turn = SimMath.Euler(32 - i * 27, 0, 0);
            float length = 0.095f - 0.008f * Math.Abs(i - 1);
            Paint(Mixed(wear.Accent, wear.Scarf, i % 2 * 0.6f), 0.1f);
            Lock(turn * new V3(0, 0.1f, 0), turn * new V3(0, 0.115f + length * 0.4f, 0), turn * new V3(0, 0.11f + length, -0.045f), 0.024f, 0.032f, turn * V3.UnitZ);
        }
    }

    void Beard()
    {
        Scalp();
        // Here the hem is the upper edge: under the mouth in front, up to 0.01 at the ear, where
        // it nearly meets the hair at 0.012.
        Patch(Skull, -90, 90, _ => Bottom, Hem(0, -0.08f, 22, -0.074f, 45, -0.045f, 67, -0.02f, 90, 0.01f), 0.012f);
        Lock(new V3(0, -0.088f, 0.062f), new V3(0, -0.125f, 0.072f), new V3(0, -0.18f, 0.095f), 0.048f, 0.034f, V3.UnitZ);
        Middling(() => BothSides(side => Shaded(1.12f, () => Strand(side * 1, -0.046f, side * 40, -0.07f, 0.011f))));
    }

    void Fringe()
    {
        Scalp();
        Middling(() =>
        {
            // Strand takes the plain mean for its middle, here -5 degrees and 0.0575, so angles
            // must be given the short way round.
            Strand(24, 0.095f, -34, 0.02f, 0.02f);
            Strand(4, 0.098f, -52, 0, 0.02f);
            Strand(26, 0.09f, 48, 0.005f, 0.014f);
            BothSides(side => Strand(side * 55, 0.06f, side * 58, -0.085f, 0.016f));
        });
    }
}
