/*
 * Draws the wooden and iron gear of a quarry from beams, cylinders and boxes, sized by the Recipe.
 * Tower is the one piece built of others: it turns one side four times, lays a deck on top and
 * hands over to Tank, Wheel or Lookout, and Lookout adds its Parapet. Saw alone sets a hit box.
 * Take and Paint change the sketch's current stuff, so they are called again wherever the material
 * changes, also inside loops.
 */
namespace LastCamp.ContentBuilder;

/// <summary>What carpenters and fitters put up to win stone.</summary>
static partial class ModelKinds
{
    /// <summary>Poles and decks before a wall in the plane z = 0. Nobody climbs them.</summary>
    static void Scaffold(Sketch s, Recipe r)
    {
        const float Storey = 2.1f;
        V3 size = r.Vector("size", new V3(6, 6, 1.2f));
        // A width of 6 gives 3 bays of 2 each. A narrow one still gets one bay, since the width is
        // divided by this count.
        int bays = Math.Max(1, (int)MathF.Round(size.X / 2.2f)), cloth = r.Color("color", 0xE27142);
        float wide = size.X / bays;
        s.Trim(() =>
        {
            // One pole more than there are bays, to close the last one.
            for (int i = 0; i <= bays; i++)
            {
                float x = i * wide - size.X / 2;
                Take(s, "Planks");
                // The foot goes 0.3 into the ground for uneven land, and every second pole stands
                // 0.2 taller.
                s.Cylinder(new V3(x, -0.3f, size.Z), new V3(x, size.Y + 0.2f * (i % 2), size.Z), 0.07f, 0.055f, 6);
                for (float y = Storey; y < size.Y && s.Detail < 2; y += Storey)
                {
                    // The bearer runs back to z = -1, through the plane of the wall, so that it
                    // seems to rest in it.
                    s.Beam(new V3(x, y - 0.1f, -1), new V3(x, y - 0.1f, size.Z + 0.2f), 0.09f, 0.09f, 0);
                    // A brace leads to the next pole, so the last pole has none. Bays and storeys
                    // take turns: bay 0 is braced in its second storey, bay 1 in its first.
                    if (i < bays && (i + (int)(y / Storey)) % 2 == 0)
                        s.Beam(new V3(x, y - Storey, size.Z + 0.08f), new V3(x + wide, y, size.Z + 0.08f), 0.04f, 0.1f, 0);
                }
            }
            for (float y = Storey; y < size.Y; y += Storey)
            {
                Take(s, "PaleWood");
                s.Box(new V3(0, y, size.Z / 2 - 0.15f), new V3(size.X + 0.5f, 0.07f, size.Z + 0.3f));
                s.Box(new V3(0, y + 0.95f, size.Z + 0.07f), new V3(size.X + 0.3f, 0.1f, 0.04f), 0);
            }
            // The height of the topmost handrail, from which the cloth hangs. For a height of 6
            // this is 2 * 2.1 + 0.95 = 5.15. The 0.01 matters when the height is a whole number of
            // storeys: the loop above puts no deck at the very top, so none may be counted here.
            float rail = MathF.Floor((size.Y - 0.01f) / Storey) * Storey + 0.95f;
            s.Paint(cloth, 0, 0, 0.4f, 0.06f).Cloth(6, 3, (u, v) => new V3(size.X / 2 - 0.15f - u * (wide - 0.3f), rail - v * (1.7f + 0.3f * u), size.Z + 0.13f + 0.07f * v * (1 + SimMath.Sin(u * 14))));
        });
    }

    /// <summary>Planks behind posts that hold up a wall in the plane z = 0.</summary>
    static void Shoring(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(5, 3, 0));
        var dice = new Dice(r.Seed + (int)s.Origin.X);
        int bays = Math.Max(1, (int)MathF.Round(size.X / 1.7f));
        // Kept as the base colour, so each plank is shaded from it and not from the plank before.
        Rgba wood = Rgba.Hex(Take(s, r, "Planks").Rgb);
        s.Trim(() =>
        {
            // Planks are 0.3, 0.6 and 1.2 high at Detail 0, 1 and 2.
            float plank = 0.3f * (1 << s.Detail);
            // No plank starts within 0.25 of the top, which would leave a thin strip; the last one
            // is cut off 0.1 below the posts' height.
            for (float y = 0; y < size.Y - 0.25f; y += plank)
            {
                s.Color = wood.Times(dice.Range(0.78f, 1.1f));
                s.Board(-size.X / 2 - dice.Range(0.05f, 0.4f), y, size.X / 2 + dice.Range(0.05f, 0.4f), MathF.Min(size.Y - 0.1f, y + plank - 0.035f), 0.12f, 0.2f);
            }
            Take(s, "Timber");
            // A width of 5 gives 3 bays and so 4 posts. They stand out to z = 0.23, before the
            // planks, whose front is at 0.12.
            for (int i = 0; i <= bays; i++)
                s.Box(new V3(size.X * ((float)i / bays - 0.5f), size.Y / 2, 0.08f), new V3(0.2f, size.Y, 0.3f), 0.025f);
        });
    }

    /// <summary>A pipe through points, with a collar at each.</summary>
    static void Pipe(Sketch s, Recipe r)
    {
        V3[] way = r.Points("way");
        float radius = r.Number("radius", 0.13f);
        Take(s, r, "Green");
        s.Trim(() =>
        {
            // Each piece joins a point to the one before, so fewer than two points draw nothing.
            for (int i = 1; i < way.Length; i++)
            {
                V3 along = SimMath.Normalize(way[i] - way[i - 1]);
                s.Cylinder(way[i - 1], way[i], radius, sides: 8);
                if (s.Detail > 0)
                    continue;
                // A ball slightly thicker than the pipe hides the open wedge where two pieces meet
                // at an angle.
                s.Ellipsoid(way[i], new V3(radius * 1.12f), 1);
                // Collars sit at 0.35 and then every 2.4: a piece of 5 has them at 0.35 and 2.75.
                for (float at = 0.35f; at < SimMath.Distance(way[i], way[i - 1]); at += 2.4f)
                    s.Cylinder(way[i - 1] + along * at, way[i - 1] + along * (at + 0.1f), radius * 1.35f, sides: 8);
            }
        });
    }

    /// <summary>A braced trestle that carries a "Tank", the "Wheel" of a shaft or the "Roof" of a lookout.</summary>
    static void Tower(Sketch s, Recipe r)
    {
        // Foot and head are half widths, as the legs are placed from the middle. The head is 0.7
        // of the foot, so the tower narrows upward.
        float height = r.Number("height", 7), foot = r.Number("width", 3.6f) / 2, head = foot * 0.7f;
        string top = r.Text("top", "Tank");
        // Rounded down, so storeys are 2.6 or higher in any tower above that: 7 gives 2 storeys of
        // 3.5.
        int color = r.Color("color", 0xB5432E), storeys = Math.Max(1, (int)(height / 2.6f));
        // Each turn draws one corner leg and the bracing of one side; four turns close the tower.
        for (int side = 0; side < 4; side++)
        {
            s.In(default, side * 90, () =>
            {
                Take(s, "Timber");
                // A share of -0.05 carries the leg on along its own slant into the ground.
                s.Beam(Leg(1, -0.05f), Leg(1, 1), 0.24f, 0.24f, 0.025f);
                Take(s, "Planks");
                s.Trim(() =>
                {
                    // A float, so that i / storeys below gives 0 and 0.5 for two storeys; whole
                    // numbers would give 0 each time.
                    for (float i = 0; i < storeys; i++)
                    {
                        s.Beam(Leg(-1, (i + 1) / storeys), Leg(1, (i + 1) / storeys), 0.1f, 0.18f, 0);
                        // One diagonal and its mirror image make the cross.
                        s.Mirrored(() => s.Beam(Leg(-1, i / storeys), Leg(1, (i + 1) / storeys), 0.06f, 0.13f, 0));
                    }
                });
            });
        }
        // The deck's top is at height + 0.18, where the frame for the top piece begins.
        s.Box(new V3(0, height + 0.1f, 0), new V3(head * 2 + 0.9f, 0.16f, head * 2 + 0.9f));
        s.In(new V3(0, height + 0.18f, 0), 0, () =>
        {
            // Every name other than "Tank" and "Wheel" gives the lookout. The wheel is lifted
            // because it is drawn round its axle, and mirrored to make a pair.
            if (top == "Tank")
                Tank(s, head + 0.3f, color);
            else if (top == "Wheel")
                s.In(new V3(0, 1.55f, 0), 90, () => s.Mirrored(() => Wheel(s, 1.5f, color)));
            else
                Lookout(s, head + 0.35f, color);
        });

        // A point on the leg, x being -1 or 1 and share 0 at the ground and 1 at the head. With a
        // width of 3.6 and a height of 7, a share of 0.5 lies 1.53 out and 3.5 up.
        V3 Leg(int x, float share) => new(x * (foot + (head - foot) * share), height * share, foot + (head - foot) * share);
    }

    static void Tank(Sketch s, float radius, int color)
    {
        s.Vary = 0.06f;
        // The four colours match the four points of the outline, and the second takes the recipe's
        // colour as a band.
        s.Lathe([new(radius, 0), new(radius, 0.8f), new(radius, 1.6f), new(radius, 2.4f)], 18, [0xE6D8BC, color, 0xE6D8BC, 0xE6D8BC]);
        // The roof starts 0.05 below the tank's rim and juts out by 0.25, so no gap shows between
        // them.
        s.Paint(0x98573A).Lathe([new(radius + 0.25f, 2.35f), new(0.1f, 3.3f), new(0.03f, 3.8f)], 18);
    }

    /// <summary>A spoked wheel that turns about x, beside the origin.</summary>
    static void Wheel(Sketch s, float radius, int color)
    {
        // Keeps the wheel off the middle, so that its mirror image in Tower stands 0.9 away from
        // it.
        const float Aside = 0.45f;
        int pieces = s.Detail == 0 ? 20 : 12;
        s.Paint(color, 0.3f);
        for (int i = 0; i < pieces; i++)
        {
            // A full turn is about 6.28 radii; 6.7 makes the straight pieces overlap a little, so
            // the rim stays closed at either count.
            s.In(new V3(Aside, 0, 0), new V3(i * 360f / pieces, 0, 0), () => s.Box(new V3(0, radius, 0), new V3(0.16f, 0.16f, radius * 6.7f / pieces), 0));
            // Every second piece of the rim gets a spoke, 10 or 6 in all.
            if (i % 2 == 0)
                s.In(new V3(Aside, 0, 0), new V3(i * 360f / pieces, 0, 0), () => s.Box(new V3(0, radius / 2, 0), new V3(0.06f, radius, 0.07f), 0));
        }
        s.Paint(0x47494E, 0.3f).Prism([new(0, -radius - 0.1f), new(0.3f, -radius - 0.1f), new(0.3f, 0.15f), new(0, 0.15f)], 0.25f);
    }

    static void Lookout(Sketch s, float half, int color)
    {
        const float Room = 3; // over the parapet one leaps upright
        s.Paint(Stuff.Timber);
        // Each turn sets the post of one corner.
        for (int side = 0; side < 4; side++)
            s.In(default, side * 90, () => s.Box(new V3(half, Room / 2, half), new V3(0.14f, Room, 0.14f)));
        s.Paint(color);
        Parapet(s, half, 0.1f, 0.9f, 0.06f);
        s.In(new V3(0, Room, 0), 0, () => s.TiledRoof(half * 2, half * 2, 1.1f, 0xB34A30));
    }

    /// <summary>Boards or bars round a deck. In the middle of its back they leave a gap: there a ladder ends, and one jumps off.</summary>
    static void Parapet(Sketch s, float half, float low, float high, float thick)
    {
        const float Gap = 0.6f;
        // Turns of -90, 0 and 90 degrees give the two flanks and the front; the back is left to
        // the halves below.
        for (int side = 0; side < 3; side++)
            s.In(default, side * 90 - 90, () => s.Block(new V3(-half, low, half - thick / 2), new V3(half, high, half + thick / 2)));
        // Gap is measured from the middle, so the opening is 1.2 wide. The half width of the deck
        // must be greater than 0.6, or these blocks turn inside out.
        s.Mirrored(() => s.Block(new V3(Gap, low, -half - thick / 2), new V3(half, high, -half + thick / 2)));
    }

    /// <summary>A mast whose boom reaches out along z with a block on its rope.</summary>
    static void Derrick(Sketch s, Recipe r)
    {
        float height = r.Number("height", 7), reach = r.Number("reach", 6), drop = r.Number("drop", 2);
        // The tip hangs a little lower than the mast's head, and the hook is drop straight below
        // the tip.
        V3 head = new(0, height, 0), tip = new(0, height * 0.95f, reach), hook = tip - new V3(0, drop, 0);
        s.Trim(() =>
        {
            Take(s, "Timber");
            s.Cylinder(new V3(0, -0.4f, 0), head, 0.22f, 0.16f, 8);
            // Two props lean back, away from the boom, and meet the mast at 0.92 of its height.
            s.Mirrored(() => s.Cylinder(new V3(2, -0.4f, -2.2f), head * 0.92f, 0.13f, 0.11f, 6));
            Take(s, "Orange");
            s.Beam(new V3(0, 0.9f, 0), tip, 0.22f, 0.28f, 0.03f);
            Take(s, "Iron");
            s.Cylinder(new V3(-0.45f, 0.7f, -0.45f), new V3(0.45f, 0.7f, -0.45f), 0.32f);
            s.Rope(head, tip, 0.15f, 0.025f, 4);
            s.Rope(tip, hook, 0, 0.025f, 2);
            // The slings end 0.7 below the hook and 0.6 to each side, just inside the block, whose
            // top is at 0.675 and whose half width is 0.75.
            s.Mirrored(() => s.Rope(hook, hook + new V3(0.6f, -0.7f, 0), 0, 0.025f, 2));
            Take(s, "PaleStone");
            s.Box(hook - new V3(0, 1.1f, 0), new V3(1.5f, 0.85f, 0.95f), 0.06f);
        });
    }

    /// <summary>A great round saw, halfway through a block that lies along x.</summary>
    static void Saw(Sketch s, Recipe r)
    {
        V3 axle = new(0.2f, 1.75f, 0);
        Take(s, "PaleStone");
        // The box covers the block and its bed up to 1.7; the frame and motor above are left out.
        s.Hit(new V3(0, 0.85f, 0), new V3(2.2f, 1.7f, 1.4f));
        s.Trim(() =>
        {
            // The block is two halves whose inner faces stand 0.03 from the middle. This is the
            // cut of 0.06 in which the blade, 0.03 thick, runs.
            foreach (int z in (ReadOnlySpan<int>)[-1, 1])
            {
                Take(s, "PaleStone");
                s.Box(new V3(0, 0.98f, z * 0.33f), new V3(2.1f, 1.4f, 0.6f), 0.05f);
                Take(s, r, "Green");
                s.Box(new V3(0, 0.14f, z * 0.5f), new V3(2.6f, 0.28f, 0.4f), 0.03f);
                s.Mirrored(() => s.Box(new V3(1.15f, 1.5f, z * 0.62f), new V3(0.16f, 3, 0.16f)));
                s.Box(new V3(0, 3, z * 0.62f), new V3(2.7f, 0.2f, 0.2f));
                s.Beam(new V3(axle.X, 3, z * 0.62f), axle + new V3(0, 0.1f, z * 0.12f), 0.14f, 0.14f);
            }
            Take(s, "Orange");
            s.Box(new V3(axle.X, 3.3f, 0), new V3(0.8f, 0.45f, 1.4f), 0.08f);
            s.Cylinder(axle - new V3(0, 0, 0.16f), axle + new V3(0, 0, 0.16f), 0.26f);
            s.Paint(0xAEB6B8, 0.8f);
            // The count stays even at 48, 24 and 12, so long and short points still alternate
            // where the ring closes.
            var teeth = new V2[48 >> s.Detail];
            for (int i = 0; i < teeth.Length; i++)
                teeth[i] = new V2(SimMath.Cos(i * MathF.Tau / teeth.Length), SimMath.Sin(i * MathF.Tau / teeth.Length)) * (i % 2 == 0 ? 1.05f : 0.95f);
            // Prism grows from z = 0, so it starts half its thickness back to centre the blade in
            // the cut.
            s.In(axle - new V3(0, 0, 0.015f), 0, () => s.Prism(teeth, 0.03f));
        });
    }
}
