/*
 * Draws the pieces of a stone quarry into a Sketch, each from the options of its Recipe. Cliff
 * draws a Rockface and covers it with Turf, Paving or Gravel, which share one frame: centred on x
 * and z, with their surface at size.Y. Cart and Heap both pour their stones with Rubble. Take sets
 * the sketch's current colour, so a colour needed later is kept before the next Take. Detail 0 is
 * the finest level; higher values shift the cell and stone counts down, and the smallest things
 * are left out.
 */
namespace LastCamp.ContentBuilder;

/// <summary>What a stone quarry is made of.</summary>
static partial class ModelKinds
{
    static void Quarried(Sketch s, Recipe r) => new Stonework(s, r, Take(s, r, "CutStone")).Draw();

    /// <summary>Living rock, hit as one box, under "Turf", "Paving", "Gravel" or nothing.</summary>
    static void Cliff(Sketch s, Recipe r)
    {
        // The name in top picks the cover further down. A name that matches none of the three
        // draws no cover, but only one of zero length makes the rock count as buried.
        V3 size = r.Vector("size", new V3(6, 4, 6));
        Stuff stone = Take(s, r, "Rock");
        string top = r.Text("top", "Turf");
        float rough = r.Number("rough", 0.34f);
        var rock = new Rockface(s, s.Color, size, r.Text("sides", "nesw"), rough, r.Number("lean", 0), isBuried: top.Length == 0);
        // The place goes into the seed, so cliffs with one recipe seed differ from spot to spot.
        // At x = 2.5 and z = 1 it adds 7 + 17 = 24.
        int seed = r.Seed + (int)(s.Origin.X * 3) + (int)(s.Origin.Z * 17);
        // Wild rock steps back below its turf, which must not hang in the air.
        (V3 low, V3 high) = rock.Plan(size.Y, MathF.Max(0, rough - 0.45f) * 1.2f);
        // Plan gets a step of 0 up to a rough of 0.45, and of 0.3 at a rough of 0.7. The covers
        // take x and z as their extent and Y as the height they lie at, so Y is put back to the
        // full height here.
        V3 crown = (high - low) with { Y = size.Y };
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() => rock.Draw(seed));
        // The covers draw round their own middle, so the frame moves to the middle of the plan
        // first.
        s.Trim(() => s.In((low + high) / 2, 0, () =>
        {
            if (top == "Turf")
                Turf(s, crown, Rgba.Hex(0x64844A));
            else if (top == "Paving")
                Paving(s, new Dice(seed), stone with { Rgb = 0xA39684 }, crown, 1.15f);
            else if (top == "Gravel")
                Gravel(s, new Dice(seed), crown);
        }));
    }

    /// <summary>Trodden earth with chips of stone.</summary>
    static void Gravel(Sketch s, Dice dice, V3 size)
    {
        // The cast comes before the shift: 6.8 gives 6 cells at Detail 0, 3 at Detail 1 and 1 at
        // Detail 2. At least one cell must remain, because P divides by these counts.
        int across = Math.Max(1, (int)size.X >> s.Detail), along = Math.Max(1, (int)size.Z >> s.Detail);
        for (int i = 0; i < across; i++)
        {
            for (int j = 0; j < along; j++)
            {
                // Both triangles share the diagonal from P(i, j) to P(i + 1, j + 1). Earth depends
                // on the point alone, so cells agree in colour where they meet.
                s.Blend(V3.UnitY, P(i, j), P(i, j + 1), P(i + 1, j + 1), Earth);
                s.Blend(V3.UnitY, P(i, j), P(i + 1, j + 1), P(i + 1, j), Earth);
                // Detail is asked first, so coarser levels neither roll the dice nor get chips.
                // About one cell in eight has some.
                if (s.Detail == 0 && dice.Chance(0.12f))
                    s.In((P(i, j) + P(i + 1, j + 1)) / 2, 0, () => Chips(s, dice, 3, 0.4f));
            }
        }

        // The cast to float keeps i / across from being a whole-number division; i = 0 lands on
        // -size.X / 2 and i = across on +size.X / 2.
        V3 P(int i, int j) => new(size.X * ((float)i / across - 0.5f), size.Y, size.Z * ((float)j / along - 0.5f));
        static Rgba Earth(V3 p) => Rgba.Mix(Rgba.Hex(0x85735F), Rgba.Hex(0xB09066), Noise.Step(0.25f, 0.75f, Noise.Hills(p.X / 2.5f, p.Z / 2.5f, 2)));
    }

    /// <summary>Slabs on top, on which one walks.</summary>
    internal static void Paving(Sketch s, Dice dice, Stuff stone, V3 size, float length)
    {
        // The bed's top lies 0.025 below the slabs, so it shows only as the dark ground of the
        // joints.
        s.Paint(0x676650).Box(new V3(0, size.Y - 0.09f, 0), size with { Y = 0.13f }, 0);
        // Slabs grow by 1, 1.5 and 3 at Detail 0, 1 and 2, which means fewer of them.
        length *= 1 + s.Detail * s.Detail * 0.5f;
        float wide;
        // The body sets the step, and the last strip takes all that is left. The 0.01 stops
        // rounding from starting another strip of no width.
        for (float x = -size.X / 2; x < size.X / 2 - 0.01f; x += wide)
        {
            // With 1.3 left and 0.9 wanted, only 0.4 would remain, so the strip takes 1.3. With 2
            // left it takes the 0.9.
            wide = Part(dice.Range(0.6f, 1.1f) * length, size.X / 2 - x);
            float along;
            for (float z = -size.Z / 2; z < size.Z / 2 - 0.01f; z += along)
            {
                along = Part(dice.Range(0.6f, 1.2f) * length, size.Z / 2 - z);
                s.Color = stone.Bed(dice, 3);
                // Each slab draws in by 0.018 on every side, which makes joints 0.036 wide.
                V2 low = new(x + 0.018f, z + 0.018f), high = new(x + wide - 0.018f, z + along - 0.018f);
                s.Mark(V3.UnitY, new(low.X, size.Y, low.Y), new(low.X, size.Y, high.Y), new(high.X, size.Y, high.Y), new(high.X, size.Y, low.Y));
            }
        }

        // What would be left over as a sliver belongs to the last slab.
        static float Part(float wanted, float left) => left - wanted < 0.5f ? left : wanted;
    }

    /// <summary>Earth and grass that hang a little over the edge. Nobody walks here.</summary>
    static void Turf(Sketch s, V3 size, Rgba green)
    {
        // A length of 6 gives 4 cells, then 2 and 1 as Detail rises. The shift can turn the least
        // count of 2 into 0, hence the second Max below.
        int across = Math.Max(2, (int)(size.X / 1.3f)) >> s.Detail, along = Math.Max(2, (int)(size.Z / 1.3f)) >> s.Detail;
        (across, along) = (Math.Max(1, across), Math.Max(1, along));
        // Added to the noise place in P, so that turfs at different origins do not repeat the same
        // bumps.
        V3 origin = s.Origin;
        for (int i = 0; i < across; i++)
        {
            for (int j = 0; j < along; j++)
            {
                // The corners run a, b, c, d round the cell. The Hang calls below take them so
                // that the skirts follow each other round the turf in one direction and all face
                // outward; swapping a pair would turn that skirt inside out.
                V3 a = P(i, j), b = P(i, j + 1), c = P(i + 1, j + 1), d = P(i + 1, j);
                s.Blend(V3.UnitY, a, b, c, Meadow);
                s.Blend(V3.UnitY, a, c, d, Meadow);
                if (i == 0)
                    Hang(b, a);
                if (i == across - 1)
                    Hang(d, c);
                if (j == 0)
                    Hang(a, d);
                if (j == along - 1)
                    Hang(c, b);
            }
        }

        V3 P(int i, int j)
        {
            // The extra 0.24 lets the turf reach 0.12 past the rock on each side.
            float u = (float)i / across, v = (float)j / along, x = (u - 0.5f) * (size.X + 0.24f), z = (v - 0.5f) * (size.Z + 0.24f);
            bool rim = i == 0 || j == 0 || i == across || j == along;
            float bump = Noise.At(new V3((x + origin.X) * 0.7f, 3, (z + origin.Z) * 0.7f));
            // The rim gets a quarter of the bumps inside, so the turf stays close to the rock
            // where Hang takes over.
            return new V3(x, size.Y + (rim ? 0.02f + 0.1f * bump : 0.08f + 0.4f * bump), z);
        }

        Rgba Meadow(V3 p) => Rgba.Mix(green, Rgba.Hex(0x96994E), Noise.Step(0.35f, 0.75f, Noise.Hills(p.X / 4, p.Z / 4, 2)));

        // The lower edge depends only on the point above it, so neighbouring skirts meet without a
        // gap.
        V3 Fringe(V3 p) => p with { Y = size.Y - 0.04f - 0.26f * Noise.At(p * 3) };

        void Hang(V3 from, V3 to)
        {
            // Counted before the Quad, so that Recolor starts at the skirt's own triangles and
            // leaves the meadow as it is.
            int first = s.TriangleCount;
            s.Quad(from, to, Fringe(to), Fringe(from));
            s.Recolor(first, (place, _, _) => Rgba.Mix(green, Rgba.Hex(0x6B4F36), 0.35f + 0.65f * Noise.Step(0.3f, 0.6f, Noise.At(place * 2))));
            // Seeded from the corner, so the blades come out the same in each build and need no
            // dice from the caller.
            var dice = new Dice((int)(from.X * 31 + from.Z * 57));
            for (int i = 0; i < 3 && s.Detail == 0; i++)
                s.Trim(() => s.In(SimMath.Lerp(from, to, dice.Next()), 0, () => Blades(s, dice, 7, 0.45f, 0.25f, green, Rgba.Hex(0xB5B45A))));
        }
    }

    /// <summary>A rough ceiling whose underside lies on y = 0.</summary>
    static void Ceiling(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(8, 0.5f, 8));
        Take(s, r, "DeepRock");
        // Take has just set the sketch's colour; its return value is not needed here.
        Rgba stone = s.Color;
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            s.Crisp = true;
            // 8 units give 5 cells, then 2 and 1 as Detail rises.
            int across = Math.Max(1, (int)(size.X / 1.5f) >> s.Detail), along = Math.Max(1, (int)(size.Z / 1.5f) >> s.Detail);
            for (int i = 0; i < across; i++)
            {
                for (int j = 0; j < along; j++)
                {
                    s.Color = stone;
                    // The corners run the other way round than in Gravel, because this surface is
                    // seen from below.
                    s.Triangle(P(i, j), P(i + 1, j + 1), P(i, j + 1));
                    s.Triangle(P(i, j), P(i + 1, j), P(i + 1, j + 1));
                }
            }

            V3 P(int i, int j)
            {
                float x = (float)i / across * size.X - size.X / 2, z = (float)j / along * size.Z - size.Z / 2;
                bool rim = i == 0 || j == 0 || i == across || j == along;
                // The rim stays at 0, so that ceilings side by side meet. With a single cell
                // across or along, every point is rim and the ceiling is flat.
                return new V3(x, rim ? 0 : 0.45f * Noise.At(new V3((x + s.Origin.X) * 0.8f, 0, (z + s.Origin.Z) * 0.8f)), z);
            }
        });
    }

    /// <summary>Sawn slabs on sleepers, ready to be carried away.</summary>
    static void Slabs(Sketch s, Recipe r)
    {
        Stuff stone = Take(s, r, "PaleStone");
        V3 size = r.Vector("size", new V3(2.4f, 1, 1.3f));
        var dice = new Dice(r.Seed);
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            Take(s, "Timber");
            // The sleepers are 0.1 high, which is where the first slab starts.
            foreach (float x in (ReadOnlySpan<float>)[-0.34f, 0.34f])
                s.Block(new V3(x * size.X - 0.07f, 0, -size.Z / 2), new V3(x * size.X + 0.07f, 0.1f, size.Z / 2), 0.015f);
            for (float y = 0.1f; y < size.Y - 0.05f;)
            {
                float thick = MathF.Min(dice.Range(0.2f, 0.42f), size.Y - y);
                // A rest thinner than 0.1 joins this slab: with 0.35 left and 0.28 rolled, 0.07
                // would remain, so the slab becomes 0.35 thick and ends the stack.
                if (size.Y - y - thick < 0.1f)
                    thick = size.Y - y;
                float u = dice.Range(0, 0.06f), v = dice.Range(0, 0.06f);
                s.Color = stone.Bed(dice, 1);
                // Uneven ends make the slabs look stacked by hand, yet they only ever shrink into
                // the hit box. The 0.003 leaves a seam under the next slab.
                s.Block(new V3(-size.X / 2 + u, y, -size.Z / 2 + v), new V3(size.X / 2 - dice.Range(0, 0.05f), y + thick - 0.003f, size.Z / 2 - dice.Range(0, 0.04f)), 0.018f);
                y += thick;
            }
            // The straps reach from just inside the sleepers to 0.01 above the stack, and stand
            // out 0.01 at front and back, so they are not lost in the stone.
            s.Paint(0xE27142).Mirrored(() => s.Box(new V3(size.X * 0.26f, size.Y / 2 + 0.05f, 0), new V3(0.07f, size.Y - 0.08f, size.Z + 0.02f), 0));
        });
    }

    /// <summary>A straight piece of narrow railway along z from the origin.</summary>
    static void Rails(Sketch s, Recipe r)
    {
        float length = r.Number("length", 10), gauge = r.Number("gauge", 0.9f);
        var dice = new Dice(r.Seed);
        Take(s, "Timber");
        s.Trim(() =>
        {
            // Sleepers lie 0.62 apart, 16 of them on a length of 10, and vanish from Detail 2 on.
            // Each board is drawn upright and tipped by -90 degrees to lie flat.
            for (float z = 0.3f; z < length && s.Detail < 2; z += 0.62f)
                s.In(new V3(dice.Range(-0.05f, 0.05f), 0.07f, z), new V3(-90, dice.Range(-3, 3), 0), () => s.Board(-gauge / 2 - 0.25f, -0.1f, gauge / 2 + 0.25f, 0.1f, 0, 0.09f));
            Take(s, "Rust");
            s.Mirrored(() =>
            {
                // Foot, web and head overlap by 0.005 in height, so no light shows between them.
                s.Block(new V3(gauge / 2 - 0.045f, 0.06f, 0), new V3(gauge / 2 + 0.045f, 0.085f, length), 0.004f);
                s.Block(new V3(gauge / 2 - 0.012f, 0.08f, 0), new V3(gauge / 2 + 0.012f, 0.14f, length), 0);
                s.Paint(0x9A8F86, 0.6f);
                s.Block(new V3(gauge / 2 - 0.028f, 0.135f, 0), new V3(gauge / 2 + 0.028f, 0.165f, length), 0.006f);
            });
        });
    }

    /// <summary>A tipping cart on the rails, empty or full of rubble.</summary>
    static void Cart(Sketch s, Recipe r)
    {
        // Equal to the default gauge of Rails. The cart reads no gauge from its recipe, so it fits
        // only rails of that width.
        const float Gauge = 0.9f;
        Take(s, r, "Rust");
        Rgba body = s.Color;
        s.Hit(new V3(0, 0.75f, 0), new V3(1.35f, 1.2f, 1.9f));
        s.Trim(() =>
        {
            s.Color = body;
            // The trough: a thick skin of boards round a hollow.
            V2[] section = [new(-0.38f, 0.48f), new(0.38f, 0.48f), new(0.68f, 1.02f), new(0.68f, 1.32f), new(0.62f, 1.32f), new(0.62f, 1.05f), new(0.34f, 0.55f), new(-0.34f, 0.55f), new(-0.62f, 1.05f), new(-0.62f, 1.32f), new(-0.68f, 1.32f), new(-0.68f, 1.02f)];
            // Prism draws from z = 0 onward, so the frame starts at -0.9 to centre the trough.
            s.In(new V3(0, 0, -0.9f), 0, () => s.Prism(section, 1.8f));
            // The ends use the outer outline alone, without the hollow, and so close the trough.
            foreach (float z in (ReadOnlySpan<float>)[-0.93f, 0.87f])
                s.In(new V3(0, 0, z), 0, () => s.Prism([new(-0.38f, 0.48f), new(0.38f, 0.48f), new(0.68f, 1.02f), new(0.68f, 1.32f), new(-0.68f, 1.32f), new(-0.68f, 1.02f)], 0.06f));
            s.Color = body.Times(0.8f);
            s.Box(new V3(0, 1.32f, 0.92f), new V3(1.46f, 0.07f, 0.08f), 0.02f);
            s.Box(new V3(0, 1.32f, -0.92f), new V3(1.46f, 0.07f, 0.08f), 0.02f);
            s.Mirrored(() => s.Box(new V3(0.7f, 1.32f, 0), new V3(0.08f, 0.07f, 1.9f), 0.02f));
            Take(s, "Iron");
            s.Box(new V3(0, 0.4f, 0), new V3(0.74f, 0.14f, 1.9f), 0.03f);
            foreach (float z in (ReadOnlySpan<float>)[-0.55f, 0.55f])
            {
                s.Cylinder(new V3(-Gauge / 2, 0.3f, z), new V3(Gauge / 2, 0.3f, z), 0.035f, sides: 6);
                s.Mirrored(() =>
                {
                    // The tread reaches down to 0.15, into the rail head whose top is at 0.165.
                    // The wider flange below it ends at x = 0.41, just inside the head's edge at
                    // 0.422.
                    s.Cylinder(new V3(Gauge / 2 - 0.05f, 0.32f, z), new V3(Gauge / 2 + 0.05f, 0.32f, z), 0.17f, sides: 12);
                    s.Cylinder(new V3(Gauge / 2 - 0.07f, 0.32f, z), new V3(Gauge / 2 - 0.04f, 0.32f, z), 0.21f, sides: 12);
                });
            }
            if (r.Truth("full", true))
                Rubble(s, new Dice(r.Seed), new V3(0, 1.05f, 0), new V3(0.58f, 0.28f, 0.82f), 16, 0.24f);
        });
    }

    /// <summary>Broken stones on a heap.</summary>
    static void Rubble(Sketch s, Dice dice, V3 middle, V3 radii, int count, float size)
    {
        Take(s, "Rock");
        // Set back to false at the end, so a caller that wants Crisp afterwards must set it again.
        s.Crisp = true;
        // A core a little smaller than the heap fills the gaps between the stones.
        s.Ellipsoid(middle, radii * new V3(0.95f, 0.8f, 0.95f), 1);
        // The shift binds first: 16 stones become 8 and then 4.
        for (int i = 0; i < count >> s.Detail; i++)
        {
            V3 d = dice.Direction();
            // Turned upward, so no stone is spent on the hidden lower half.
            d.Y = MathF.Abs(d.Y);
            s.Color = Rgba.Hex(dice.Of<int>([0xB5A48E, 0xB08A66, 0x97918A])).Times(dice.Range(0.85f, 1.15f));
            s.In(middle + d * radii * 0.92f, dice.Range(0, 360), () => s.Rock(default, new V3(dice.Range(0.7f, 1.2f), dice.Range(0.5f, 0.9f), dice.Range(0.7f, 1.1f)) * size, dice.Below(9999), 0));
        }
        s.Crisp = false;
    }

    /// <summary>A heap of rubble that one climbs or hides behind.</summary>
    static void Heap(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(3, 1.1f, 2.4f));
        Take(s, "Rock");
        // The middle lies on the ground, so x and z take half the size as radius while y takes
        // nearly all of it. No hit box is set here; this plain body is drawn outside Trim and the
        // loose stones within it.
        s.Ellipsoid(default, size * new V3(0.5f, 0.92f, 0.5f), 2);
        s.Trim(() => Rubble(s, new Dice(r.Seed), default, size * new V3(0.5f, 0.95f, 0.5f), r.Whole("count", 44), r.Number("stone", 0.4f)));
    }
}
