/*
 * Builds the geometry of machines, huts, tents and other works by adding shapes to a Sketch, with
 * measures read from a Recipe that fall back to the numbers beside them. A method reads its
 * measures, takes a stuff and then adds its shapes, while Mirrored, In and Trim take nested pieces
 * as lambdas. The sketch holds the current colour, stuff, Part and Bend, which act on the shapes
 * that follow, so the order of calls matters. Crane hands one set of measures to CraneLegs, Girder
 * and Trolley so that their parts meet, and Hut runs Cladding on both faces of each wall. Here y
 * points up and the ground lies at 0.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Machines, huts and tents.</summary>
static partial class ModelKinds
{
    /// <summary>
    /// A gantry crane across x on rails that run along z. Its girder reaches out beyond one leg, and its hook holds a block of stone.
    /// </summary>
    static void Crane(Sketch s, Recipe r)
    {
        // The hook's height follows from the drop, so a longer rope lowers the hook and leaves the
        // winch in place: height 7 less drop 2.6 gives 4.4.
        float span = r.Number("span", 12), height = r.Number("height", 7), trolley = r.Number("trolley", -3), hook = height - r.Number("drop", 2.6f);
        bool isLoaded = r.Truth("load", true);
        var yellow = new Stuff(r.Color("color", 0xE0A33A), HitMatType.Metal, 0.03f, 0.3f);
        s.Mirrored(() => CraneLegs(s, yellow, span / 2, height));
        Girder(s, yellow, span / 2, r.Number("reach", 0.8f), height);
        s.Trim(() => Trolley(s, trolley, height, hook));
        if (!isLoaded)
            return;
        s.Trim(() =>
        {
            Take(s, "Iron");
            foreach (int x in (ReadOnlySpan<int>)[-1, 1])
            {
                // Four slings spread from the bend of the hook to the top of the stone. They end
                // at hook - 1.2, which has to stay the stone's upper face.
                foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                    s.Beam(new V3(trolley + 0.05f, hook - 0.6f, 0), new V3(trolley + x * 0.6f, hook - 1.2f, z * 0.45f), 0.025f, 0.025f, 0);
            }
        });
        Take(s, "PaleStone");
        // The centre lies 1.75 below the hook and half the stone's height is 0.55, so its top is
        // at hook - 1.2, where the slings end. With the hook at 4.4 the stone reaches from 2.1 to
        // 3.2.
        s.Box(new V3(trolley, hook - 1.75f, 0), new V3(1.7f, 1.1f, 1.2f), 0.05f);
    }

    /// <summary>Two legs on wheels, braced against each other.</summary>
    static void CraneLegs(Sketch s, Stuff paint, float x, float height)
    {
        Take(s, paint);
        foreach (int z in (ReadOnlySpan<int>)[-1, 1])
        {
            // The legs lean inwards, from 1.7 at the foot to 0.55 at the top. Girder sets its
            // beams at the same 0.55, so the two numbers must change together.
            s.Beam(new V3(x, 0.55f, z * 1.7f), new V3(x, height, z * 0.55f), 0.28f, 0.28f, 0.03f);
            s.Trim(() =>
            {
                Take(s, "Iron");
                s.Box(new V3(x, 0.36f, z * 1.7f), new V3(0.3f, 0.42f, 0.8f), 0.04f);
                // Two wheels sit under each foot. The axle at 0.2 and the radius of 0.17 leave the
                // rim 0.03 above the ground, as room for a rail.
                foreach (int w in (ReadOnlySpan<int>)[-1, 1])
                    s.Cylinder(new V3(x - 0.09f, 0.2f, z * 1.7f + w * 0.24f), new V3(x + 0.09f, 0.2f, z * 1.7f + w * 0.24f), 0.17f, sides: 12);
            });
        }
        s.Beam(new V3(x, 0.7f, -1.75f), new V3(x, 0.7f, 1.75f), 0.2f, 0.26f, 0.03f);
        s.Beam(new V3(x, 3.4f, -1.2f), new V3(x, 3.4f, 1.2f), 0.14f, 0.16f, 0.02f);
        s.Trim(() =>
        {
            s.Beam(new V3(x, 0.8f, -1.6f), new V3(x, 3.35f, 1.1f), 0.07f, 0.07f, 0.01f);
            // The ties and the lower brace have fixed heights; only this upper brace follows the
            // crane's height. It climbs from 3.45 to height - 0.2, so it needs a crane taller than
            // 3.65 to rise at all.
            s.Beam(new V3(x, 3.45f, -1.1f), new V3(x, height - 0.2f, 0.6f), 0.07f, 0.07f, 0.01f);
        });
    }

    /// <summary>Two beams over both pairs of legs, with black stripes that warn at their ends.</summary>
    static void Girder(Sketch s, Stuff paint, float half, float reach, float height)
    {
        Take(s, paint);
        // The centre lies 0.25 above the leg tops and the beam is 0.5 deep, so its underside rests
        // at height. Only the end at positive x follows reach; the other always stands out by 0.8.
        foreach (int z in (ReadOnlySpan<int>)[-1, 1])
            s.Beam(new V3(-half - 0.8f, height + 0.25f, z * 0.55f), new V3(half + reach, height + 0.25f, z * 0.55f), 0.2f, 0.5f, 0.03f);
        s.Trim(() =>
        {
            // Cross ties join the two beams every 1.5, counted from the leg at negative x. A span
            // of 12 with a reach of 0.8 gives nine ties, from -6 to 6, as the next at 7.5 lies
            // past the end at 6.8.
            for (float x = -half; x <= half + reach; x += 1.5f)
                s.Box(new V3(x, height + 0.25f, 0), new V3(0.12f, 0.3f, 1.1f), 0.02f);
            Take(s, "Iron");
            for (int i = 0; i < 3; i++)
            {
                // The stripes are blocks slightly larger than the pair of beams, 0.52 against 0.5
                // high and 1.33 against 1.3 wide, so they show on the outside and do not share a
                // face with the paint. Both ends start 0.25 in from the tip and step inwards by
                // 0.36.
                s.Box(new V3(half + reach - 0.25f - i * 0.36f, height + 0.25f, 0), new V3(0.16f, 0.52f, 1.33f), 0);
                s.Box(new V3(-half - 0.55f + i * 0.36f, height + 0.25f, 0), new V3(0.16f, 0.52f, 1.33f), 0);
            }
        });
    }

    /// <summary>The winch on the girder, and its hook on two ropes.</summary>
    static void Trolley(Sketch s, float x, float height, float hook)
    {
        Take(s, "Orange");
        s.Box(new V3(x, height + 0.78f, 0), new V3(1.5f, 0.45f, 1.5f), 0.06f);
        Take(s, "Iron");
        s.Cylinder(new V3(x, height + 0.95f, -0.6f), new V3(x, height + 0.95f, 0.6f), 0.3f, sides: 12);
        // The ropes run on into the drum, whose lowest point is at height + 0.65, and end inside
        // the hook's block, which reaches up to hook + 0.06. Neither end is left open to view.
        foreach (float z in (ReadOnlySpan<float>)[-0.12f, 0.12f])
            s.Cylinder(new V3(x, hook, z), new V3(x, height + 0.8f, z), 0.022f, sides: 4);
        Take(s, "Orange");
        s.Box(new V3(x, hook - 0.15f, 0), new V3(0.26f, 0.42f, 0.42f), 0.06f);
        Take(s, "Iron");
        s.Loft([new(x, hook - 0.35f, 0), new(x, hook - 0.5f, 0), new(x + 0.13f, hook - 0.62f, 0), new(x + 0.2f, hook - 0.5f, 0)], [new(0.05f), new(0.05f), new(0.045f), new(0.02f)], V3.UnitZ, 6);
    }

    /// <summary>A belt that carries stones up along z from the origin.</summary>
    static void Conveyor(Sketch s, Recipe r)
    {
        float length = r.Number("length", 12), rise = r.Number("rise", 4.5f), foot = r.Number("foot", 0.7f);
        var dice = new Dice(r.Seed);
        V3 from = new(0, foot, 0), to = new(0, foot + rise, length);
        Take(s, r, "Rust");
        Rgba paint = s.Color;
        s.Beam(from, to, 0.95f, 0.3f, 0.03f);
        s.Trim(() =>
        {
            s.Color = paint;
            s.Mirrored(() => s.Beam(from + new V3(0.5f, 0.12f, 0), to + new V3(0.5f, 0.12f, 0), 0.07f, 0.34f, 0.015f));
            Take(s, "Rubber");
            s.Beam(from + new V3(0, 0.16f, 0), to + new V3(0, 0.16f, 0), 0.78f, 0.05f, 0);
            foreach (V3 end in (ReadOnlySpan<V3>)[from, to])
                s.Cylinder(end + new V3(-0.42f, 0.04f, 0), end + new V3(0.42f, 0.04f, 0), 0.17f, sides: 10);
            // The number of stones grows with the belt: a length of 12 gives 20, as i runs while
            // it is below 19.2. They are left out from Detail 2 on, where a higher Detail means a
            // coarser model.
            for (int i = 0; i < length * 1.6f && s.Detail < 2; i++)
            {
                // The range keeps stones off the rollers at both ends. Position, tone and size all
                // come from the same dice, so another draw in between would change the stones
                // after it.
                float t = dice.Range(0.03f, 0.97f);
                s.Paint(0xA39380);
                s.Color = s.Color.Times(dice.Range(0.85f, 1.15f));
                s.Rock(SimMath.Lerp(from, to, t) + new V3(dice.Range(-0.24f, 0.24f), 0.26f, 0), new V3(dice.Range(0.1f, 0.2f)), i * 7 + 1, 0);
            }
        });
        Take(s, "Steel");
        for (float z = 1.2f; z < length - 0.5f; z += 3.4f)
        {
            // This is the height of the belt's line at z, less 0.1 so that the legs end within the
            // beam. With the defaults z = 1.2 gives 0.7 + 0.45 - 0.1 = 1.05. The loop only runs
            // for lengths above 1.7, so length is not zero here. Where the belt lies under 0.4 it
            // gets no legs.
            float y = foot + rise * z / length - 0.1f;
            if (y < 0.4f)
                continue;
            s.Mirrored(() => s.Beam(new V3(0.75f, 0, z), new V3(0.42f, y, z), 0.1f, 0.1f, 0.015f));
            s.Trim(() => s.Beam(new V3(-0.62f, y * 0.4f, z), new V3(0.62f, y * 0.4f, z), 0.06f, 0.06f, 0.01f));
        }
    }

    /// <summary>A workers' hut with real doors and windows; its front looks along z.</summary>
    static void Hut(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(5, 2.7f, 4));
        float rise = r.Number("rise", 1.1f);
        const float Thick = 0.18f;
        Opening[] front = r.Openings("front"), back = r.Openings("back"), left = r.Openings("left"), right = r.Openings("right");
        Take(s, r, "Planks");
        Rgba wood = s.Color;
        (Opening[] Holes, float Width, float Far)[] walls = [(front, size.X, size.Z / 2), (right, size.Z - 2 * Thick, size.X / 2), (back, size.X, size.Z / 2), (left, size.Z - 2 * Thick, size.X / 2)];
        // The index is also the angle: a wall is built as if it looked along z and then turned by
        // side * 90, so the order of the table must stay front, right, back, left. The side walls
        // are shorter by twice the thickness and fit between the other two: 3.64 for a depth of 4.
        for (int side = 0; side < 4; side++)
        {
            (Opening[] holes, float width, float far) = walls[side];
            s.In(default, side * 90, () =>
            {
                s.Color = Rgba.Hex(0x6B4A33);
                // Openings are measured from the wall's left end, hence the shift by half the
                // width. The wall's middle lies half a thickness inside far, which puts its outer
                // face at far.
                s.In(new V3(-width / 2, 0, far - Thick / 2), 0, () => s.Wall(width, size.Y, Thick, holes));
                s.Trim(() => Cladding(s, wood, width, size.Y, far, holes, r.Seed));
                // The inner boards use the same method in a space mirrored on z. For far = 2 it
                // gets 0.18 - 2 = -1.82 and lays boards out to -1.79, which the mirror turns into
                // 1.79, just inside the room. Openings keep their x, so they still match the wall.
                s.Trim(() => s.In(default, default, new V3(1, 1, -1), () => Cladding(s, Rgba.Hex(0xB78B5B), width, size.Y, Thick - far, holes, r.Seed)));
            });
        }
        if (r.Truth("floor"))
        {
            Take(s, "PaleWood");
            s.Box(new V3(0, 0.03f, 0), new V3(size.X - 2 * Thick, 0.06f, size.Z - 2 * Thick), 0);
        }
        // The roof is turned by 90 degrees so that its ridge runs along x, which is why depth and
        // width are passed in swapped order.
        s.In(new V3(0, size.Y, 0), 90, () => s.TiledRoof(size.Z, size.X, rise, 0xC2573A));
        // The gables close the roof.
        Take(s, "Planks");
        s.Color = wood;
        // The gable is a triangle over the side wall, as deep as the hut and as high as the roof's
        // rise. It is a little thinner than the wall, so its outer face stays just behind the
        // wall's.
        s.Mirrored(() => s.In(new V3(size.X / 2 - Thick, size.Y, 0), 90, () => s.Prism([new(-size.Z / 2, 0), new(size.Z / 2, 0), new(0, rise)], Thick * 0.98f)));
    }

    /// <summary>Boards on a wall and frames in its openings; the inner side lies at a <paramref name="far"/> below 0.</summary>
    static void Cladding(Sketch s, Rgba wood, float width, float height, float far, Opening[] holes, int seed)
    {
        // One tone is drawn per column of boards, whatever the openings. As far is part of the
        // seed, the front and back walls, with equal far, get the same row of tones.
        var dice = new Dice(seed + (int)(far * 100));
        // Boards are 0.28 wide with a gap of 0.02, and the last is cut at the wall's end. The 0.05
        // in the limit prevents a sliver there. A width of 5 gives 17 columns, the last 0.2 wide.
        for (float x = -width / 2; x < width / 2 - 0.05f && s.Detail < 2; x += 0.3f)
        {
            float end = MathF.Min(x + 0.28f, width / 2);
            s.Color = wood.Times(dice.Range(0.86f, 1.12f));
            float from = 0;
            // The column is filled from the floor up, so its openings must come in order of
            // height. An opening at 0.9 that is 1 high leaves boards from 0 to 0.9 and from 1.9 to
            // the top. Pieces of 0.05 or less are dropped.
            foreach (Opening o in holes.Where(o => o.X - width / 2 < end && o.X + o.Width - width / 2 > x).OrderBy(o => o.Y))
            {
                if (o.Y > from + 0.05f)
                    s.Board(x, from, end, o.Y, far + 0.03f, 0.03f);
                from = o.Y + o.Height;
            }
            if (height > from + 0.05f)
                s.Board(x, from, end, height, far + 0.03f, 0.03f);
        }
        s.Color = Rgba.Hex(0xE6D8BC);
        foreach (Opening o in holes)
        {
            float x0 = o.X - width / 2, x1 = x0 + o.Width, z = far + 0.03f;
            s.Block(new V3(x0 - 0.1f, o.Y + o.Height, z - 0.12f), new V3(x1 + 0.1f, o.Y + o.Height + 0.11f, z + 0.03f), 0.012f);
            s.Block(new V3(x0 - 0.1f, o.Y, z - 0.12f), new V3(x0, o.Y + o.Height, z + 0.025f), 0.012f);
            s.Block(new V3(x1, o.Y, z - 0.12f), new V3(x1 + 0.1f, o.Y + o.Height, z + 0.025f), 0.012f);
            // An opening that starts at the floor is a door, which gets neither a sill nor
            // shutters.
            if (o.Y < 0.1f)
                continue;
            s.Block(new V3(x0 - 0.14f, o.Y - 0.08f, z - 0.16f), new V3(x1 + 0.14f, o.Y, z + 0.07f), 0.012f);
            // A far above 0 marks the outer side; the mirrored inner pass comes with a negative
            // one and gets no shutters.
            if (far > 0)
                s.Trim(() => s.In(new V3((x0 + x1) / 2, 0, z), 0, () => s.Shutters(o.Width / 2 + 0.1f, o.Y, o.Height, 0x4F7F52)));
        }
    }

    /// <summary>
    /// Stacks three turned shapes on the y axis: the tower, a glowing lantern from 16 to 18 and a
    /// roof that starts where the lantern ends. The sizes are fixed, and nothing is read from the
    /// recipe.
    /// </summary>
    static void Lighthouse(Sketch s, Recipe r)
    {
        const int White = 0xF4EAD8, Red = 0xC8452F;
        s.Surface = HitMatType.Stone;
        s.Vary = 0.02f;
        // Each point is a radius and a height, and the colours run in step with the points, eight
        // of each. A point added to one list needs a partner in the other. The foot starts at -2,
        // so uneven ground does not bare it.
        s.Lathe([new(2.7f, -2), new(2.3f, 3), new(2.05f, 6), new(1.85f, 9), new(1.7f, 12), new(1.6f, 15), new(2.3f, 15.5f), new(2.3f, 16.2f)], 18, [White, Red, White, Red, White, SignalDark, SignalDark, SignalDark]);
        s.Paint(0xFFD08A, 0, 3).Lathe([new(1.1f, 16), new(1.1f, 18)], 12);
        s.Paint(Red).Lathe([new(1.7f, 18), new(0.1f, 19.6f), new(0.04f, 20.6f)], 12);
    }

    /// <summary>A ridge tent, open at its front along z.</summary>
    static void Tent(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(3, 2, 4));
        Take(s, r, "Canvas");
        Rgba cloth = s.Color;
        s.Mirrored(() =>
        {
            // The defaults give half a width of 1.5 and a height of 2, so the slope is 2.5 long at
            // about 53 degrees. Turned by 180 less that angle, the local x axis runs from the
            // tent's edge on the ground up to the ridge.
            float angle = SimMath.Atan2(size.Y, size.X / 2) * SimMath.Degrees, slope = MathF.Sqrt(size.Y * size.Y + size.X * size.X / 4);
            s.In(new V3(size.X / 2, 0, 0), new V3(0, 0, 180 - angle), () =>
            {
                s.Hit(new V3(slope / 2, 0, 0), new V3(slope, 0.06f, size.Z));
                s.Trim(() =>
                {
                    for (int i = 0; i < 4; i++)
                    {
                        s.Color = cloth.Times(i % 2 == 0 ? 1 : 0.93f);
                        // Four strips of cloth in two tones lie side by side along z. They pass
                        // the ground edge by 0.12 and the ridge by 0.02, so that the two slopes
                        // close.
                        s.Block(new V3(-0.12f, -0.02f, -size.Z / 2 + i * size.Z / 4), new V3(slope + 0.02f, 0.02f, -size.Z / 2 + (i + 1) * size.Z / 4), 0.004f);
                    }
                });
            });
        });
        s.Trim(() =>
        {
            s.Paint(0xB7A57C, 0, 0, 0.3f);
            s.Color = cloth.Times(0.9f);
            // Part stays set until it is changed, so it goes back to 0 before the poles are added.
            // Only the end at negative z gets a cloth.
            s.Part = Sketch.Sheets;
            s.Triangle(new V3(-size.X / 2, 0, -size.Z / 2), new V3(0, size.Y, -size.Z / 2), new V3(size.X / 2, 0, -size.Z / 2));
            s.Part = 0;
            Take(s, "PaleWood");
            foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                s.Cylinder(new V3(0, 0, z * size.Z / 2), new V3(0, size.Y + 0.12f, z * size.Z / 2), 0.035f, sides: 6);
            s.Mirrored(() =>
            {
                foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                    s.Rope(new V3(0, size.Y, z * size.Z / 2), new V3(size.X * 0.75f, 0, z * (size.Z / 2 + 0.5f)), 0, 0.008f, 2);
            });
        });
    }

    /// <summary>A cloth over goods, tied down.</summary>
    static void Tarpaulin(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(2.4f, 1.1f, 1.8f));
        int color = r.Color("color", 0x77804F);
        Take(s, "Canvas");
        // The box is 0.94 of the height, and its centre at 0.47 puts its foot on the ground. It
        // stays a little inside the cloth.
        s.Hit(new V3(0, size.Y * 0.47f, 0), size * new V3(0.94f, 0.94f, 0.94f));
        s.Trim(() =>
        {
            s.Paint(color, 0.1f);
            // The grid is halved with each step of Detail: 8, 4, then 2 cells a side, which makes
            // 128, 32 and 8 triangles.
            int n = 8 >> s.Detail;
            V3 P(int i, int j)
            {
                // Distance is taken as the larger of the two, so the cloth keeps a square outline.
                // It is flat up to 0.62 of the way out and then falls to 3 percent of its height
                // at the hem. P depends on nothing but its indices and the seed, so neighbouring
                // triangles share exact corners.
                float u = (float)i / n * 2 - 1, v = (float)j / n * 2 - 1, edge = MathF.Max(MathF.Abs(u), MathF.Abs(v));
                float fall = Noise.Step(0.62f, 1, edge), bump = Noise.At(new V3(u * 2.3f + r.Seed, 0, v * 2.3f));
                return new V3(u * size.X / 2 * (1 + 0.03f * bump), size.Y * (1 - fall * 0.97f) * (0.93f + 0.09f * bump), v * size.Z / 2 * (1 + 0.03f * bump));
            }
            for (int i = 0; i < n; i++)
            {
                for (int j = 0; j < n; j++)
                {
                    s.Triangle(P(i, j), P(i, j + 1), P(i + 1, j + 1));
                    s.Triangle(P(i, j), P(i + 1, j + 1), P(i + 1, j));
                }
            }
            Take(s, "Timber");
            foreach (float x in (ReadOnlySpan<float>)[-0.25f, 0.25f])
            {
                s.Beam(new V3(x * size.X, size.Y * 0.99f, -size.Z * 0.3f), new V3(x * size.X, size.Y * 0.99f, size.Z * 0.3f), 0.03f, 0.02f, 0);
                s.Beam(new V3(x * size.X, size.Y * 0.99f, size.Z * 0.3f), new V3(x * size.X, 0.02f, size.Z * 0.5f), 0.03f, 0.02f, 0);
                s.Beam(new V3(x * size.X, size.Y * 0.99f, -size.Z * 0.3f), new V3(x * size.X, 0.02f, -size.Z * 0.5f), 0.03f, 0.02f, 0);
            }
        });
    }

    /// <summary>A small lorry; its nose points along z.</summary>
    static void Truck(Sketch s, Recipe r)
    {
        Take(s, r, "Orange");
        Rgba paint = s.Color;
        // Three plain boxes stand for the nose, the cab and the bed.
        s.Hit(new V3(0, 0.85f, 1.75f), new V3(1.8f, 0.9f, 1.1f));
        s.Hit(new V3(0, 1.2f, 0.55f), new V3(1.8f, 1.7f, 1.3f));
        s.Hit(new V3(0, 0.95f, -1.45f), new V3(1.95f, 1.0f, 2.7f));
        s.Trim(() =>
        {
            // Paint is called here for its second value; the colour 0 is replaced at once by the
            // recipe's paint.
            s.Paint(0, 0.35f);
            s.Color = paint;
            // Points above 1.1 move towards the middle, by up to 12 percent at a height of 2, so
            // the cab narrows to its roof. The bend has to be cleared before the bed, whose boards
            // stand straight.
            s.Bend = p => new V3(p.X * (1 - 0.12f * Noise.Step(1.1f, 2, p.Y)), p.Y, p.Z);
            s.Box(new V3(0, 0.88f, 1.7f), new V3(1.7f, 0.62f, 1.2f), 0.12f);
            s.Box(new V3(0, 1.28f, 0.55f), new V3(1.74f, 1.4f, 1.3f), 0.13f);
            s.Paint(0x3F5A66, 0.9f);
            // The first box is 0.01 wider than the cab on either side and shows as side windows.
            // The second reaches z = 1.23, in front of the cab's 1.2, and shows as the windscreen.
            s.Box(new V3(0, 1.58f, 0.55f), new V3(1.76f, 0.48f, 1.0f), 0.04f);
            s.Box(new V3(0, 1.58f, 0.57f), new V3(1.5f, 0.48f, 1.32f), 0.04f);
            s.Bend = null;
            Take(s, "Planks");
            s.Box(new V3(0, 0.86f, -1.45f), new V3(1.9f, 0.1f, 2.6f), 0.02f);
            foreach (int i in (ReadOnlySpan<int>)[0, 1, 2])
            {
                s.Box(new V3(0, 1.0f + i * 0.16f, -2.72f), new V3(1.9f, 0.13f, 0.05f), 0.012f);
                s.Mirrored(() => s.Box(new V3(0.93f, 1.0f + i * 0.16f, -1.45f), new V3(0.05f, 0.13f, 2.6f), 0.012f));
            }
            s.Mirrored(() =>
            {
                foreach (float z in (ReadOnlySpan<float>)[1.55f, -1.7f])
                {
                    s.Paint(0x34353A, 0.1f);
                    // The axle's height equals the radius, so the tyre just touches the ground.
                    s.Cylinder(new V3(0.68f, 0.42f, z), new V3(0.95f, 0.42f, z), 0.42f, sides: 14, bevel: 0.04f);
                    s.Paint(0xD8CBB4, 0.3f);
                    s.Cylinder(new V3(0.94f, 0.42f, z), new V3(0.97f, 0.42f, z), 0.2f, sides: 10);
                    s.Paint(0, 0.35f);
                    s.Color = paint.Times(0.9f);
                    s.Box(new V3(0.84f, 0.88f, z), new V3(0.28f, 0.1f, 1.1f), 0.04f);
                }
                s.Paint(0xFFE2A0, 0.5f, 0.8f);
                s.Cylinder(new V3(0.58f, 0.92f, 2.28f), new V3(0.58f, 0.92f, 2.34f), 0.13f, sides: 10);
            });
            Take(s, "Iron");
            s.Box(new V3(0, 0.55f, 2.32f), new V3(1.8f, 0.16f, 0.14f), 0.04f);
            s.Box(new V3(0, 0.55f, -0.3f), new V3(0.9f, 0.2f, 4.8f), 0.03f);
            if (r.Truth("full", true))
                Rubble(s, new Dice(r.Seed), new V3(0, 1.05f, -1.45f), new V3(0.82f, 0.5f, 1.15f), 20, 0.24f);
        });
    }

    /// <summary>A ladder against something; the climber looks along z.</summary>
    static void Ladder(Sketch s, Recipe r)
    {
        float height = r.Number("height", 5);
        Take(s, r, "Yellow");
        s.Trim(() =>
        {
            // The rails reach 0.8 above the height to be climbed, which gives a hold at the top,
            // and the rungs go on up to just below them.
            s.Mirrored(() => s.Box(new V3(0.3f, height / 2 + 0.4f, 0), new V3(0.06f, height + 0.8f, 0.09f), 0.012f));
            for (float y = 0.3f; y < height + 0.7f; y += 0.3f)
                s.Cylinder(new V3(-0.3f, y, 0), new V3(0.3f, y, 0), 0.022f, sides: 5);
        });
    }

    /// <summary>Timber frames that hold a gallery: two posts and a beam across x.</summary>
    static void PitProp(Sketch s, Recipe r)
    {
        float width = r.Number("width", 4), height = r.Number("height", 3);
        Take(s, "Timber");
        // The post is moved in by half its thickness, so width is measured over the outer faces: a
        // width of 4 leaves 3.44 between the posts.
        s.Mirrored(() => s.Box(new V3(width / 2 - 0.14f, height / 2, 0), new V3(0.28f, height, 0.28f), 0.03f));
        s.Trim(() =>
        {
            s.Box(new V3(0, height - 0.02f, 0), new V3(width + 0.3f, 0.3f, 0.32f), 0.03f);
            s.Mirrored(() => s.Beam(new V3(width / 2 - 0.2f, height - 1, 0), new V3(width / 2 - 1, height - 0.12f, 0), 0.16f, 0.16f, 0.02f));
        });
    }

    /// <summary>A generator on a small frame.</summary>
    static void Generator(Sketch s, Recipe r)
    {
        Take(s, r, "Yellow");
        s.Box(new V3(0, 0.62f, 0), new V3(1.5f, 0.8f, 0.85f), 0.06f);
        s.Trim(() =>
        {
            Take(s, "Iron");
            s.Box(new V3(0, 0.14f, 0), new V3(1.6f, 0.14f, 0.9f), 0.03f);
            for (int i = 0; i < 6; i++)
                s.Box(new V3(-0.45f + i * 0.12f, 0.62f, 0.43f), new V3(0.06f, 0.5f, 0.02f), 0);
            s.Cylinder(new V3(0.5f, 1, -0.2f), new V3(0.5f, 1.5f, -0.2f), 0.05f, sides: 7);
            s.Cylinder(new V3(0.5f, 1.42f, -0.2f), new V3(0.5f, 1.6f, -0.2f), 0.075f, sides: 7);
            s.Paint(0x6BD08A, 0.2f, 2);
            s.Box(new V3(0.55f, 0.85f, 0.435f), new V3(0.08f, 0.05f, 0.02f), 0);
        });
    }
}
