/*
 * Draws the clothes of the trunk, from the jacket to armour, coat and cape, and the small pieces
 * that others borrow, such as Pouch and Plus. Nearly all is laid on Torso by angle and height,
 * with 0 degrees in front and positive angles on the right. Layers are kept apart by their lift:
 * vest and armour lie under StrapLift, and what hangs on straps lies above it. Each piece calls
 * Follow and Paint before it draws, for both stay set from the piece before.
 */
namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    const float BeltLow = 0.975f, BeltHigh = 1.025f, Yoke = 1.4f;

    /// <summary>How far straps stand off the jacket: they pass over a vest.</summary>
    const float StrapLift = 0.024f;

    /// <summary>
    /// Kept after first use, so all clothes fit the same surface. Waist and chest grow with girth,
    /// the hips by half as much, and the upper rings keep their width because arms and neck do not
    /// move: at girth 1.4, Hips is 1.2. Rings must rise in height, as Patch joins each with the
    /// next.
    /// </summary>
    Form Torso => field ??= Shape(16, 2.45f,
        (0.86f, 0.212f * Hips, 0.165f * Hips, -0.005f), (0.93f, 0.2f * Hips, 0.155f * Hips, -0.005f), (1, 0.172f * girth, 0.134f * girth, 0), (1.09f, 0.176f * girth, 0.138f * girth, 0.004f),
        (1.2f, 0.192f * girth, 0.148f * girth, 0.006f), (1.31f, 0.206f * girth, 0.154f * girth, 0.006f), (1.4f, 0.206f * Hips, 0.138f * girth, 0), (1.46f, 0.186f, 0.112f * girth, -0.004f),
        (1.5f, 0.12f, 0.09f, -0.006f), (1.522f, 0.055f, 0.055f, -0.004f));

    /// <summary>Bones are the same for all, so stout people are only half as much broader there.</summary>
    float Hips => (girth + 1) / 2;

    /// <param name="hem">How far down the jacket reaches: 0 to the belt, 1 over the hips.</param>
    void Jacket(float hem)
    {
        // A hem of 1 gives 0.86, the lowest ring of Torso, and 0 gives 0.975, the lower edge of
        // the belt.
        float low = BeltLow - 0.115f * hem;
        Follow(Trunk);
        Paint(wear.Trousers);
        // The seat of the trousers, which closes the room between the legs and up to the waist,
        // where a short jacket leaves it bare.
        Cover(Shape(16, 2.3f, (0.8f, 0.02f, 0.03f, 0), (0.82f, 0.12f, 0.07f, -0.005f), (0.88f, 0.178f * Hips, 0.108f * Hips, -0.01f), (0.94f, 0.184f * Hips, 0.125f * Hips, -0.008f), (1, 0.16f * girth, 0.125f * girth, 0)));
        Paint(wear.Jacket);
        // Jacket and yoke meet at the same height, so no gap is left between the two colours.
        Cover(Torso, low, Yoke);
        Paint(wear.Trim);
        Cover(Torso, Yoke);
        Middling(() =>
        {
            Patch(Torso, -180, 180, _ => low, _ => low + 0.022f, 0.005f, lined: true);
            Ribbon(Torso, 0.022f, 0.005f, 0, low, 0, 1.49f);
        });
    }

    void OnNeck() => Follow(static p => Shared(Body.UpperChest, Body.Neck, Step(1.5f, 1.62f, p.Y)));

    /// <summary>Turned up, and open at the throat.</summary>
    void Collar()
    {
        OnNeck();
        Paint(wear.Trim);
        // From 22 to 338 degrees, so 44 degrees stay open at the throat. Hem measures from the
        // front either way, so 338 counts as 22 and both corners are equally high.
        Patch(Shape(16, 2, (1.47f, 0.105f, 0.1f, 0), (1.53f, 0.09f, 0.092f, -0.004f), (1.59f, 0.108f, 0.112f, -0.008f)), 22, 338, _ => Bottom, Hem(22, 1.53f, 120, 1.585f), 0.008f, lined: true);
    }

    void Scarf()
    {
        OnNeck();
        Paint(wear.Scarf);
        // Tips the ring forward: at z 0.13 it sinks by 0.026, and behind it rises as much. Cleared
        // below, or the next marks would be tipped too.
        s.Bend = static p => p with { Y = p.Y - 0.2f * p.Z };
        Cover(Shape(14, 2, (1.465f, 0.1f, 0.105f, 0.008f), (1.492f, 0.126f, 0.128f, 0.008f), (1.52f, 0.106f, 0.11f, 0.004f), (1.542f, 0.108f, 0.11f, 0), (1.568f, 0.085f, 0.09f, 0), (1.572f, 0.05f, 0.05f, 0)));
        s.Bend = null;
    }

    /// <summary>The ends of a scarf, thrown over the shoulder.</summary>
    void ScarfEnds()
    {
        Follow(HangingBones.Along(Hanging.ScarfEnd));
        Paint(wear.Scarf);
        Lock(new V3(-0.05f, 1.53f, -0.1f), new V3(-0.1f, 1.42f, -0.185f), new V3(-0.16f, 1.2f, -0.23f), 0.042f, 0.01f, V3.UnitZ);
        Follow(HangingBones.Along(Hanging.ScarfTip));
        Middling(() => Shaded(0.85f, () => Lock(new V3(-0.03f, 1.53f, -0.1f), new V3(-0.03f, 1.43f, -0.175f), new V3(-0.045f, 1.29f, -0.2f), 0.036f, 0.01f, V3.UnitZ)));
    }

    void Fur()
    {
        Follow(Body.UpperChest);
        // Both counts spread over the same 324 degrees, 18 or 54 apart. The width of 0.8 / tufts
        // grows as they get fewer, so the ring stays closed.
        int tufts = s.Detail == 0 ? 19 : 7;
        for (int i = 0; i < tufts; i++)
        {
            float angle = 18 + 324f * i / (tufts - 1);
            V3 root = Torso.At(angle, 1.51f, 0.03f), tip = Torso.At(angle, 1.41f + 0.03f * MathF.Abs(SimMath.Sin(angle * SimMath.Radians)) + 0.02f * (i % 2), 0.035f);
            Paint(Darker(wear.Scarf, i % 2 == 0 ? 1 : 0.9f));
            Lock(root, Torso.At(angle, 1.48f, 0.04f), tip, 0.8f / tufts, 0.034f, Torso.Outwards(angle, 1.46f));
        }
    }

    void Belt(int pouches)
    {
        Follow(Trunk);
        Paint(DarkLeather, 0.3f);
        Cover(Torso, BeltLow, BeltHigh, 0.014f);
        Paint(Brass, 0.6f);
        Middling(() => On(Torso, 0, 1, 0.014f, () => Box(0, 0, 0, 0.062f, 0.05f, 0.014f, 0.005f)));
        // The order is a ranking: a belt with few pouches, or a coarser level, takes the first
        // ones. Level 1 shows three at most and coarser levels none, whatever is asked.
        ReadOnlySpan<float> angles = [-52, 132, 50, -135, -84];
        foreach (float angle in angles[..Math.Min(pouches, s.Detail switch { 0 => angles.Length, 1 => 3, _ => 0 })])
        {
            Paint(wear.Leather);
            // The height is taken out of the direction, so pouches hang upright though the body
            // slopes there.
            On(Torso.At(angle, 0.975f, 0.034f), Torso.Outwards(angle, 1.05f) with { Y = 0 }, V3.UnitY, () => Pouch(0.092f, 0.115f, 0.055f));
        }
    }

    /// <summary>
    /// Takes its colour from the pen and gives it back, since callers paint once and draw several.
    /// The flap is the same colour darkened, and only the colour is swapped for the clasp, so the
    /// shine stays the caller's.
    /// </summary>
    void Pouch(float width, float height, float depth)
    {
        Box(0, 0, 0, width, height, depth, 0.014f);
        Fine(() =>
        {
            Shaded(0.84f, () => Box(0, height * 0.3f, 0.005f, width * 1.06f, height * 0.44f, depth, 0.01f));
            Rgba pen = s.Color;
            s.Color = Rgba.Hex(Brass);
            Box(0, height * 0.12f, depth * 0.58f, 0.016f, 0.018f, 0.008f, 0);
            s.Color = pen;
        });
    }

    void ChestPockets()
    {
        Follow(Trunk);
        Paint(Darker(wear.Jacket, 0.94f));
        // A depth of 0.022 round a lift of 0.008 lets the back sink 0.003 into the jacket, so no
        // slit shows.
        Middling(() => BothSides(side => On(Torso, side * 27, 1.28f, 0.008f, () => Pouch(0.085f, 0.095f, 0.022f))));
    }

    /// <summary>Magazines on the chest.</summary>
    void ChestRig()
    {
        Follow(Trunk);
        Paint(DarkLeather);
        // Lies at 0.028, over the straps at 0.024, while the belt that holds it runs beneath at
        // 0.02. The pouches reach back to 0.0225 and so are rooted in the panel.
        Patch(Torso, -50, 50, 1.12f, 1.25f, StrapLift + 0.004f);
        Middling(() =>
        {
            Cover(Torso, 1.14f, 1.175f, StrapLift - 0.004f);
            Paint(wear.Leather);
            for (int i = -1; i <= 1; i++)
                On(Torso, i * 25, 1.18f, 0.045f, () => Pouch(0.078f, 0.135f, 0.045f));
        });
    }

    /// <summary>Open in front, with room for the arms.</summary>
    void Vest()
    {
        Follow(Trunk);
        Paint(wear.Vest);
        // Leaves 22 degrees open in front. The upper edge climbs to 1.47 at the shoulder, drops to
        // 1.24 under the arm and climbs again to 1.49 behind, which cuts the armholes.
        Patch(Torso, 11, 349, _ => 1.04f, Hem(11, 1.3f, 45, 1.47f, 67, 1.3f, 90, 1.24f, 112, 1.3f, 135, 1.49f), 0.013f);
        Middling(() => BothSides(side => On(Torso, side * 34, 1.125f, 0.022f, () => Pouch(0.09f, 0.1f, 0.03f))));
    }

    /// <summary>Plates over chest and shoulders: the broadest outline of all.</summary>
    void Armour()
    {
        Follow(Trunk);
        Paint(wear.Vest, 0.3f);
        Patch(Torso, -180, 180, _ => 1.07f, Hem(0, 1.42f, 45, 1.43f, 67, 1.28f, 112, 1.28f, 135, 1.45f), 0.016f);
        Paint(wear.Accent, 0.2f);
        Middling(() => Ribbon(Torso, 0.022f, 0.02f, -20, 1.365f, 0, 1.32f, 20, 1.365f));
        Form plate = Shape(14, 2.2f, (-0.135f, 0.096f, 0.1f, 0), (-0.06f, 0.098f, 0.102f, 0), (0, 0.096f, 0.1f, 0), (0.05f, 0.077f, 0.08f, 0), (0.082f, 0.042f, 0.045f, 0), (0.092f, 0.001f, 0.001f, 0));
        BothSides(side => OnUpperArm(side, () =>
        {
            Paint(wear.Vest, 0.35f);
            // Three layers from the inside out: a skirt that is open towards the body, the cap
            // over it, and an edge in the accent colour. Cap and edge use the same rim, so the
            // stripe follows the cap when that changes.
            Patch(plate, -115, 115, Hem(0, -0.13f, 115, -0.07f), _ => -0.02f, 0.005f, lined: true);
            Paint(wear.Helmet, 0.35f);
            Func<float, float> rim = Hem(0, -0.06f, 100, -0.03f, 180, 0.04f);
            Patch(plate, -180, 180, rim, _ => Top, 0.013f);
            Paint(wear.Accent, 0.2f);
            Patch(plate, -115, 115, rim, a => rim(a) + 0.024f, 0.017f);
        }));
    }

    /// <summary>Draws round the shoulder joint: y points up the arm, z away from the body.</summary>
    void OnUpperArm(int side, Action draw)
    {
        int arm = UpperArm(side);
        Follow(arm);
        // The sideways direction is laid flat across the arm, so that the axes stand at right
        // angles. This needs arms that hang at rest: for an arm straight out to the side nothing
        // would be left to normalize.
        V3 up = SimMath.Normalize(Joint(arm) - Joint(arm + 1));
        On(Joint(arm), SimMath.Normalize(SimMath.OnPlane(V3.UnitX * side, up)), up, draw);
    }

    /// <summary>Skirts of a long coat, open in front and slit behind.</summary>
    void CoatTails()
    {
        Form skirt = Shape(16, 2.3f, (0.52f, 0.28f, 0.23f, -0.02f), (0.68f, 0.268f, 0.215f, -0.012f), (0.84f, 0.24f, 0.19f, -0.006f), (0.93f, 0.205f, 0.16f, -0.005f), (0.99f, 0.176f, 0.138f, 0));
        BothSides(side =>
        {
            Follow(HangingBones.Along(side < 0 ? Hanging.CoatLeft : Hanging.CoatRight));
            Paint(wear.Jacket);
            // Starts 30 degrees from the front and stops one short of the back, which leaves the
            // slit. On the left the angles come in falling order, and Patch sorts them. Each half
            // follows its own bones, so the two swing apart.
            Patch(skirt, side * 30, side * 179, Hem(30, 0.6f, 180, 0.52f), _ => Top, 0.005f, lined: true);
            Paint(wear.Trim);
            Middling(() =>
            {
                Patch(skirt, side * 30, side * 179, Hem(30, 0.6f, 180, 0.52f), Hem(30, 0.635f, 180, 0.555f), 0.009f);
                Patch(skirt, side * 29, side * 40, 0.6f, Top, 0.009f);
            });
        });
    }

    /// <summary>Two layers that end in points, like folded wings.</summary>
    void Cape()
    {
        Form cape = Shape(24, 2.3f, (0.72f, 0.29f, 0.27f, -0.04f), (0.95f, 0.265f, 0.225f, -0.025f), (1.18f, 0.245f, 0.19f, -0.012f), (1.36f, 0.235f, 0.168f, -0.004f), (1.46f, 0.2f, 0.128f, -0.004f), (1.525f, 0.1f, 0.095f, -0.004f));
        // Rises from the middle of the back to the sides and lifts every second step of 15 degrees
        // by 0.07, which makes the points. For the lower layer 180 degrees gives 0.72, 165 gives
        // 0.7775 + 0.07 = 0.8475, and 120 gives 0.95.
        Func<float, float> Points(float middle, float sides) => a => middle + (sides - middle) * MathF.Abs(a - 180) / 60 + (MathF.Round(a / 15) % 2 == 0 ? 0 : 0.07f);
        Follow(HangingBones.Along(Hanging.Cape));
        Paint(wear.Vest);
        Patch(cape, 120, 240, Points(0.72f, 0.95f), _ => Top, 0.005f, lined: true);
        Paint(wear.Helmet);
        Patch(cape, 118, 242, Points(1.1f, 1.28f), _ => Top, 0.018f);
        Paint(wear.Accent, 0.3f, 0.5f);
        Middling(() => Ribbon(cape, 0.016f, 0.023f, 158, 1.36f, 180, 1.27f, 202, 1.36f));
        // The part over chest and shoulders goes with the trunk again, so only the back of the
        // cape swings.
        Follow(Trunk);
        Paint(wear.Helmet);
        Patch(Torso, -135, 135, Hem(0, 1.34f, 67, 1.43f), _ => Top, 0.018f);
        Paint(wear.Accent, 0.6f, 0.8f);
        Middling(() => On(Torso, 0, 1.41f, 0.02f, () => Dome(default, new V3(0.022f, 0.032f, 0.014f), rings: 2, sides: 4)));
    }

    void ShoulderStraps()
    {
        Follow(Trunk);
        Paint(wear.Pack);
        // Climbs the chest, crosses the shoulder near the neck at 1.492 and goes down behind to
        // 1.38, where a pack covers the end.
        BothSides(side => Ribbon(Torso, 0.044f, StrapLift, side * 36, 1.2f, side * 32, 1.4f, side * 42, 1.47f, side * 70, 1.492f, side * 110, 1.492f, side * 140, 1.47f, side * 150, 1.38f));
    }

    /// <summary>From the right hip over the left shoulder.</summary>
    void CrossStrap()
    {
        Follow(Trunk);
        Paint(wear.Leather);
        // One full turn from 90 down to -270, which is the same place, so the strap closes at the
        // hip. The angles must run on past -180: with 135 in place of -225 the ribbon would go
        // back round the front.
        Ribbon(Torso, 0.048f, StrapLift, 90, 1.07f, 45, 1.13f, 0, 1.28f, -30, 1.41f, -46, 1.475f, -75, 1.492f, -110, 1.492f, -138, 1.47f, -152, 1.4f, -180, 1.28f, -225, 1.13f, -270, 1.07f);
    }

    /// <summary>Charges or phials, on the strap across the chest.</summary>
    void Cartridges(float glow) => Middling(() =>
    {
        Follow(Trunk);
        for (int i = 0; i < 4; i++)
        {
            // Keeps to the path of CrossStrap: at 30 degrees that is two thirds of the way from
            // 1.28 to 1.13, so 1.18, and each step of 12 degrees adds about 0.04. If the strap
            // moves, these numbers must move with it. The slanted up direction sets the bars
            // across it.
            float angle = 30 - i * 12;
            On(Torso.At(angle, 1.18f + i * 0.041f, 0.036f), Torso.Outwards(angle, 1.25f), new V3(0.75f, 0.7f, 0), () =>
            {
                Paint(wear.Accent, 0.4f, glow);
                Bar(new V3(0, -0.04f, 0), new V3(0, 0.03f, 0), 0.017f);
                Paint(Brass, 0.6f);
                Fine(() => Bar(new V3(0, 0.03f, 0), new V3(0, 0.045f, 0), 0.018f));
            });
        }
    });

    /// <summary>The sign of those who mend.</summary>
    void Plus(float size, int rgb)
    {
        Paint(rgb);
        // The second bar is 0.001 thicker, so the two faces do not flicker where they cross.
        Box(0, 0, 0, size, size / 3, 0.008f, 0);
        Box(0, 0, 0, size / 3, size, 0.009f, 0);
    }
}
