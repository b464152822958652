/*
 * Builds the small things of a yard or camp, such as crates, lamps, fences, sacks and fires, by
 * adding shapes to a Sketch from the values of a Recipe. Many methods give a plain Hit box first
 * and then put the visible parts into a Trim. Detail counts upwards from the finest model, and
 * loops shift or skip by it to drop small parts. Tones and offsets come from dice seeded by the
 * recipe, so the order of draws is part of how a model looks. LampShade, Sack and Chips are
 * helpers that do the shared or repeated work for the kinds around them.
 */
namespace LastCamp.ContentBuilder;

/// <summary>What stands about wherever people work and camp.</summary>
static partial class ModelKinds
{
    static void Crate(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", V3.One);
        Take(s, r, "Planks");
        Rgba wood = s.Color;
        var dice = new Dice(r.Seed);
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            // A darker core shows through the gaps between the boards. It measures 0.09 less than
            // the crate in each direction, so a crate of 1 has a core of 0.91.
            V3 half = size / 2 - new V3(0.035f);
            s.Color = wood.Times(0.8f);
            s.Box(new V3(0, size.Y / 2, 0), half * 2 - new V3(0.02f), 0.005f);
            for (int side = 0; side < 4; side++)
            {
                // Sides 0 and 2 look along z and are as wide as X; the other two swap the
                // measures. Each is then built as if it faced z.
                float width = side % 2 == 0 ? size.X : size.Z, far = (side % 2 == 0 ? size.Z : size.X) / 2;
                s.In(default, side * 90, () =>
                {
                    // Boards are about 0.22 high, and at least two: a height of 1 gives four of
                    // 0.25. Detail 1 has a single board, and from Detail 2 on the loop adds none,
                    // so the core stands in for them.
                    int boards = s.Detail > 0 ? 1 : Math.Max(2, (int)(size.Y / 0.22f));
                    for (int i = 0; i < boards && s.Detail < 2; i++)
                    {
                        s.Color = wood.Times(dice.Range(0.88f, 1.1f));
                        float y = size.Y * i / boards;
                        s.Block(new V3(-width / 2 + 0.04f, y + 0.008f, far - 0.06f), new V3(width / 2 - 0.04f, y + size.Y / boards - 0.008f, far - 0.025f), 0);
                    }
                    s.Color = wood.Times(1.12f);
                    // The frame's outer face lies at far and the boards' at far - 0.025, so the
                    // frame stands out and the crate keeps its exact size.
                    s.Block(new V3(-width / 2, 0, far - 0.045f), new V3(width / 2, 0.1f, far), 0.012f);
                    s.Block(new V3(-width / 2, size.Y - 0.1f, far - 0.045f), new V3(width / 2, size.Y, far), 0.012f);
                    foreach (float x in (ReadOnlySpan<float>)[-width / 2, width / 2 - 0.1f])
                        s.Block(new V3(x, 0.1f, far - 0.045f), new V3(x + 0.1f, size.Y - 0.1f, far), 0.012f);
                    if (s.Detail == 0)
                        s.Beam(new V3(-width / 2 + 0.12f, 0.12f, far - 0.018f), new V3(width / 2 - 0.12f, size.Y - 0.12f, far - 0.018f), 0.035f, 0.1f, 0.008f);
                });
            }
            // Unlike the side boards, the lid remains at any Detail, as a single piece when
            // coarse. The dice are shared with the sides, so their number of draws decides the
            // lid's tones.
            int lids = s.Detail > 0 ? 1 : Math.Max(2, (int)(size.X / 0.24f));
            for (int i = 0; i < lids; i++)
            {
                s.Color = wood.Times(dice.Range(0.9f, 1.12f));
                s.Block(new V3(-size.X / 2 + size.X * i / lids + 0.008f, size.Y - 0.04f, -size.Z / 2 + 0.02f), new V3(-size.X / 2 + size.X * (i + 1) / lids - 0.008f, size.Y - 0.008f, size.Z / 2 - 0.02f), 0.008f);
            }
        });
    }

    /// <summary>
    /// The outline is a list of radius and height from the foot up. The two short swellings to
    /// 0.312, at heights 0.31 and 0.61, are the hoops, and the bung stands 0.02 above the top edge.
    /// </summary>
    static void Barrel(Sketch s, Recipe r)
    {
        Take(s, r, "Teal");
        s.Lathe([new(0.27f, 0), new(0.3f, 0.03f), new(0.29f, 0.28f), new(0.312f, 0.31f), new(0.29f, 0.34f), new(0.29f, 0.58f), new(0.312f, 0.61f), new(0.29f, 0.64f), new(0.3f, 0.9f), new(0.27f, 0.93f)], 14);
        s.Trim(() => s.Cylinder(new V3(0.13f, 0.925f, 0.08f), new V3(0.13f, 0.95f, 0.08f), 0.04f, sides: 8));
    }

    /// <summary>A lamp on a post; its arm points along x.</summary>
    static void Lamp(Sketch s, Recipe r)
    {
        float height = r.Number("height", 3.6f);
        Take(s, "Iron");
        s.Cylinder(default, new V3(0, height, 0), 0.05f, 0.042f, 7);
        s.Trim(() =>
        {
            s.Cylinder(default, new V3(0, 0.5f, 0), 0.12f, 0.07f, 8);
            s.Beam(new V3(0, height - 0.1f, 0), new V3(0.72f, height + 0.12f, 0), 0.05f, 0.05f);
            // The strut meets the arm halfway along, where the arm has climbed to about height +
            // 0.01. Both ends follow height, so the bracket keeps its shape on any post.
            s.Beam(new V3(0, height - 0.5f, 0), new V3(0.36f, height + 0.02f, 0), 0.03f, 0.03f);
            s.In(new V3(0.7f, height - 0.22f, 0), 0, () => LampShade(s, 0.25f));
        });
    }

    /// <summary>A lamp that hangs from a ceiling or a rope.</summary>
    static void HangingLamp(Sketch s, Recipe r)
    {
        float drop = r.Number("drop", 0.5f);
        Take(s, "Iron");
        s.Trim(() =>
        {
            s.Cylinder(new V3(0, -drop, 0), default, 0.012f, sides: 4);
            // The origin is the point of suspension, and everything lies below it. The shade's cap
            // is 0.95 * 0.22 = 0.21 above its own rim, so lowering the rim by 0.22 brings the cap
            // up against the end of the cable.
            s.In(new V3(0, -drop - 0.22f, 0), 0, () => LampShade(s, 0.22f));
            s.Emit(new V3(0, -drop - 0.5f, 0), "Lamplight");
        });
    }

    /// <summary>
    /// The origin is the middle of the shade's rim, and the cap rises above it. The method sets its
    /// own paint, so the caller's stuff does not matter, and the glowing paint is the last one set.
    /// </summary>
    static void LampShade(Sketch s, float radius)
    {
        s.Paint(0x3F565A, 0.3f);
        s.Lathe([new(radius, 0), new(radius * 0.96f, 0.02f), new(radius * 0.5f, radius * 0.7f), new(0.05f, radius * 0.95f)], 10);
        s.Paint(0xFFD08A, 0, 3.2f);
        // The bulb is centred just below the rim, so its lower half shows from the side; with a
        // radius of 0.25 it hangs down to about -0.12.
        s.Ellipsoid(new V3(0, -0.01f, 0), new V3(radius * 0.5f, radius * 0.45f, radius * 0.5f), 1);
        s.Shine(new V3(0, -0.1f, 0), 1);
    }

    /// <summary>A pennant line between the origin and a point.</summary>
    static void Bunting(Sketch s, Recipe r)
    {
        V3 to = r.Vector("to", new V3(0, 0, 10));
        float sag = r.Number("sag", 0.7f);
        // One pennant per 0.55 of straight distance, and at least four: a line of 10 gets 18.
        // Being 0.4 wide, they leave gaps between them.
        int count = Math.Max(4, (int)(SimMath.Length(to) / 0.55f));
        // Two of the four colours read the same key. A colour in the recipe fills both places,
        // while without one they fall back to two different tones. A span cannot be captured by a
        // lambda, so the loop that uses it stands outside Trim.
        ReadOnlySpan<int> colors = [r.Color("color", 0xE27142), 0xF4E7C8, r.Color("color", 0x3F8F90), 0xF2B233];
        s.Trim(() =>
        {
            Take(s, "Timber");
            s.Rope(default, to, sag, 0.01f, count / 2);
        });
        V3 along = SimMath.Normalize(to);
        // The pennants are single triangles, drawn with Part set to Sheets. It goes back to 0 at
        // the end, or later shapes would inherit it.
        s.Part = Sketch.Sheets;
        for (int i = 0; i < count && s.Detail < 2; i++)
        {
            // The half step centres a pennant in its share of the line, so none sits at an end. It
            // uses the same sag as the rope and therefore hangs from it.
            V3 p = Sketch.Sagging(default, to, sag, (i + 0.5f) / count);
            s.Paint(colors[i % 4], 0, 0, 0.4f, 0.1f);
            s.Triangle(p - along * 0.2f, p + new V3(0, -0.4f, 0), p + along * 0.2f);
        }
        s.Part = 0;
    }

    /// <summary>Planks on a pile, each a little out of line.</summary>
    static void PlankPile(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(1.1f, 0.6f, 3.2f));
        Take(s, r, "PaleWood");
        Rgba wood = s.Color;
        var dice = new Dice(r.Seed);
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            // The defaults give 5 layers of 4 planks, and 2 layers of 2 at Detail 1. For the
            // layers the shift comes before the minimum, so one layer is left at any Detail.
            int layers = Math.Max(1, (int)(size.Y / 0.11f) >> s.Detail), across = Math.Max(2, (int)(size.X / 0.24f)) >> s.Detail;
            for (int i = 0; i < layers; i++)
            {
                // Layers 0, 4, 8 and so on are two dark bearers across the pile instead of planks.
                if (i % 4 == 0)
                {
                    s.Color = wood.Times(0.75f);
                    foreach (float z in (ReadOnlySpan<float>)[-0.33f, 0.33f])
                        s.Box(new V3(0, (i + 0.5f) * size.Y / layers, z * size.Z), new V3(size.X, size.Y / layers * 0.95f, 0.1f), 0.01f);
                    continue;
                }
                for (int k = 0; k < across; k++)
                {
                    s.Color = wood.Times(dice.Range(0.82f, 1.14f));
                    float shift = dice.Range(-0.08f, 0.08f);
                    // Planks are 0.2 shorter than the pile and shift by 0.08 at most, so they stay
                    // inside the Hit box.
                    s.Box(new V3((k + 0.5f) * size.X / across - size.X / 2, (i + 0.5f) * size.Y / layers, shift), new V3(size.X / across - 0.012f, size.Y / layers - 0.012f, size.Z - 0.2f), 0.012f);
                }
            }
        });
    }

    /// <summary>A fence of boards or rails along x from the origin.</summary>
    static void Fence(Sketch s, Recipe r)
    {
        float length = r.Number("length", 6), height = r.Number("height", 1.1f);
        bool boards = r.Truth("boards");
        Take(s, r, "Planks");
        Rgba wood = s.Color;
        // The place goes into the seed, so fences of one recipe can differ along a row. An origin
        // at x = 1 adds 7 to the seed, and one at z = 1 adds 1.
        var dice = new Dice(r.Seed + (int)(s.Origin.X * 7 + s.Origin.Z));
        s.Hit(new V3(length / 2, height / 2, 0), new V3(length, height, 0.12f));
        s.Trim(() =>
        {
            // This counts the bays between posts, about 2 long, and the loop adds one more post to
            // close the last. A length of 6 gives 3 bays and 4 posts. At least one bay is kept, as
            // the posts' spacing divides by it.
            int posts = Math.Max(1, (int)MathF.Round(length / 2));
            for (int i = 0; i <= posts; i++)
            {
                s.Color = wood.Times(0.8f);
                s.In(new V3(length * i / posts, 0, 0), new V3(0, 0, dice.Range(-3, 3)), () => s.Box(new V3(0, height * 0.52f, -0.03f), new V3(0.12f, height * 1.08f, 0.12f), 0.02f));
            }
            // The rails sit lower when boards cover them, and higher when they are the whole
            // fence.
            foreach (float y in boards ? (ReadOnlySpan<float>)[0.22f, 0.8f] : [0.42f, 0.88f])
            {
                s.Color = wood.Times(dice.Range(0.95f, 1.1f));
                s.Beam(new V3(0, height * y + dice.Range(-0.03f, 0.03f), 0.05f), new V3(length, height * y + dice.Range(-0.03f, 0.03f), 0.05f), 0.045f, 0.12f, 0.012f);
            }
            // With each step of Detail the boards get twice as wide and half as many, so the fence
            // stays closed at a distance. Without boards the condition fails at once and only
            // posts and rails remain.
            for (float x = 0.06f; x < length - 0.1f && boards; x += 0.24f * (1 << s.Detail))
            {
                s.Color = wood.Times(dice.Range(0.82f, 1.15f));
                float top = height + dice.Range(-0.07f, 0.05f);
                s.Block(new V3(x, 0.04f, 0.07f), new V3(x + 0.24f * (1 << s.Detail) - 0.03f, top, 0.105f), 0.012f);
            }
        });
    }

    /// <summary>A drum of cable on its side.</summary>
    static void CableDrum(Sketch s, Recipe r)
    {
        float radius = r.Number("radius", 0.62f), wide = radius * 1.1f;
        Take(s, "Planks");
        // The axle runs along x at the height of the radius, so the core lies on the ground. The
        // flanges added below are 0.03 larger and sink in by as much.
        s.Cylinder(new V3(-wide / 2, radius, 0), new V3(wide / 2, radius, 0), radius, sides: 14);
        s.Trim(() =>
        {
            s.Mirrored(() =>
            {
                Take(s, "Timber");
                s.Cylinder(new V3(wide / 2 - 0.03f, radius, 0), new V3(wide / 2 + 0.045f, radius, 0), radius + 0.03f, sides: 16);
                Take(s, "Iron");
                s.Cylinder(new V3(wide / 2 + 0.04f, radius, 0), new V3(wide / 2 + 0.06f, radius, 0), 0.09f, sides: 8);
            });
        });
    }

    /// <summary>Bags of sand or cement, laid in rows.</summary>
    static void Sacks(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(2, 1, 0.8f));
        Take(s, r, "Canvas");
        Rgba cloth = s.Color;
        var dice = new Dice(r.Seed);
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            if (s.Detail > 1)
            {
                // From Detail 2 on one box replaces the stack; the return leaves only the lambda.
                s.Box(new V3(0, size.Y / 2, 0), size, 0);
                return;
            }
            // A sack takes up about 0.6 by 0.2 by 0.4, rounded to fill the size. The defaults give
            // 5 rows, 3 across and 2 deep, and each count is at least 1 because the pitches divide
            // by it.
            int rows = Math.Max(1, (int)MathF.Round(size.Y / 0.2f)), across = Math.Max(1, (int)MathF.Round(size.X / 0.6f)), deep = Math.Max(1, (int)MathF.Round(size.Z / 0.4f) >> s.Detail);
            float h = size.Y / rows;
            for (int i = 0; i < rows; i++)
            {
                for (int k = 0; k < across - i % 2 + 1; k++)
                {
                    for (int d = 0; d < deep; d++)
                    {
                        // Odd rows start half a sack further left, so the joints do not lie above
                        // each other. With a width of 2 the first sack of an odd row is centred on
                        // -1, and the clamp cuts it to the stretch from -1 to -0.67.
                        float wide = size.X / across, x = -size.X / 2 + (k + 0.5f - i % 2 * 0.5f) * wide;
                        float left = MathF.Max(-size.X / 2, x - wide / 2), right = MathF.Min(size.X / 2, x + wide / 2);
                        // A remainder too narrow for a sack is dropped, such as one that would
                        // begin at the right end.
                        if (right - left < 0.1f)
                            continue;
                        s.Color = cloth.Times(dice.Range(0.86f, 1.1f));
                        // Radii are 0.6 of the pitch where 0.5 would just touch, and the length
                        // gets 0.02 more at either end. The sacks press into each other, which
                        // hides gaps opened by their turn of up to 4 degrees.
                        s.In(new V3((left + right) / 2, (i + 0.5f) * h, (d + 0.5f) * size.Z / deep - size.Z / 2), dice.Range(-4, 4), () =>
                            Sack(s, (right - left) / 2 + 0.02f, new V2(size.Z / deep, h) * 0.6f));
                    }
                }
            }
        });
    }

    /// <summary>
    /// The sack lies along x, with half its length and its radii in depth and height given. At
    /// Detail 0 the ends narrow to 0.85 of the depth and 0.4 of the height, like a tied bag;
    /// coarser models keep one section throughout.
    /// </summary>
    static void Sack(Sketch s, float half, V2 radii)
    {
        if (s.Detail > 0)
            s.Loft([new(-half, 0, 0), new(half, 0, 0)], [radii, radii], V3.UnitY, 8, 3);
        else
            s.Loft([new(-half, 0, 0), new(half * -0.7f, 0, 0), new(half * 0.7f, 0, 0), new(half, 0, 0)], [radii * new V2(0.85f, 0.4f), radii, radii, radii * new V2(0.85f, 0.4f)], V3.UnitY, 8, 2.6f);
    }

    /// <summary>A flag on a pole.</summary>
    static void Flag(Sketch s, Recipe r)
    {
        float height = r.Number("height", 5);
        int color = r.Color("color", 0xE27142);
        Take(s, "PaleWood");
        s.Cylinder(default, new V3(0, height, 0), 0.05f, 0.035f, 7);
        s.Trim(() =>
        {
            s.Paint(color, 0, 0, 0.4f, 0.25f);
            // Here u runs from the pole to the tip and v downwards. The wave is multiplied by u,
            // so it is zero at the pole and the cloth stays attached there. The flag is 0.95 high
            // at the pole and 0.75 at the tip.
            s.Cloth(6, 2, (u, v) => new V3(0.04f + u * 1.5f, height - 0.1f - v * (0.95f - 0.2f * u) - 0.1f * u, 0.12f * SimMath.Sin(u * 5) * u));
            s.Paint(0xF4E7C8, 0, 0, 0.4f, 0.25f);
            // A stripe lies 0.012 in front of each face. It repeats the flag's wave and its six
            // columns, so it follows the same folds; a change to one has to be made in all three
            // cloths.
            s.Cloth(6, 1, (u, v) => new V3(0.04f + u * 1.5f, height - 0.42f - v * 0.2f - 0.1f * u, 0.12f * SimMath.Sin(u * 5) * u + 0.012f));
            s.Cloth(6, 1, (u, v) => new V3(0.04f + u * 1.5f, height - 0.42f - v * 0.2f - 0.1f * u, 0.12f * SimMath.Sin(u * 5) * u - 0.012f));
        });
    }

    /// <summary>A long cloth with a camp's colour, hung on a wall whose outside looks along z.</summary>
    static void Banner(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(1.2f, 3, 0));
        int color = r.Color("color", 0xE27142);
        s.Trim(() =>
        {
            Take(s, "Timber");
            s.Cylinder(new V3(-size.X / 2 - 0.1f, 0, 0.08f), new V3(size.X / 2 + 0.1f, 0, 0.08f), 0.03f, sides: 6);
            s.Paint(color, 0, 0, 0.3f, 0.05f);
            // The cloth hangs from the origin. Its hem ends in a point: 3 long in the middle and
            // 2.65 at the sides. The wave takes at most 0.04 from the distance of 0.07, so the
            // cloth keeps clear of the wall.
            s.Cloth(2, 5, (u, v) => new V3((u - 0.5f) * size.X, -v * (size.Y - 0.35f * MathF.Abs(u - 0.5f) * 2), 0.07f + 0.04f * SimMath.Sin(v * 7)));
            s.Paint(0xF4E7C8, 0, 0, 0.3f, 0.05f);
            // The stripe covers the part from 0.3 to 0.52 of the height. It feeds that fraction
            // into the banner's own wave and lies 0.015 further out, so it rides on the cloth.
            s.Cloth(1, 2, (u, v) => new V3((u - 0.5f) * size.X * 0.45f, -size.Y * (0.3f + v * 0.22f), 0.085f + 0.04f * SimMath.Sin((0.3f + v * 0.22f) * 7)));
        });
    }

    static void Bench(Sketch s, Recipe r)
    {
        r.Close();
        Take(s, "Planks");
        // The seat's underside is at 0.42, which is also the height of the legs.
        s.Box(new V3(0, 0.45f, 0), new V3(1.8f, 0.06f, 0.34f), 0.012f);
        Take(s, "Timber");
        s.Mirrored(() => s.Box(new V3(0.7f, 0.21f, 0), new V3(0.09f, 0.42f, 0.3f), 0.015f));
    }

    static void Table(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(1.9f, 0.8f, 0.9f));
        var dice = new Dice(r.Seed);
        Take(s, "Planks");
        Rgba wood = s.Color;
        s.Hit(new V3(0, size.Y - 0.04f, 0), new V3(size.X, 0.08f, size.Z));
        s.Trim(() =>
        {
            for (int i = 0; i < 4; i++)
            {
                s.Color = wood.Times(dice.Range(0.88f, 1.12f));
                s.Box(new V3(0, size.Y - 0.035f, (i - 1.5f) * size.Z / 4), new V3(size.X, 0.06f, size.Z / 4 - 0.01f), 0.012f);
            }
        });
        Take(s, "Timber");
        s.Mirrored(() =>
        {
            foreach (int z in (ReadOnlySpan<int>)[-1, 1])
                s.Box(new V3(size.X / 2 - 0.15f, size.Y / 2 - 0.04f, z * (size.Z / 2 - 0.12f)), new V3(0.09f, size.Y - 0.08f, 0.09f), 0.015f);
        });
        s.Trim(() =>
        {
            if (!r.Truth("laid", true) || s.Detail > 1)
                return;
            s.Paint(0xEFE3CA);
            // The things on the table keep fixed distances from its middle. The outermost reaches
            // x = 0.79, so a laid table needs a width of about 1.6 or more.
            s.In(new V3(-0.3f, size.Y, 0.05f), 12, () => s.Box(new V3(0, 0.005f, 0), new V3(0.6f, 0.008f, 0.42f), 0));
            s.Paint(0xE27142, 0.3f);
            s.Cylinder(new V3(0.5f, size.Y, -0.1f), new V3(0.5f, size.Y + 0.1f, -0.1f), 0.045f, sides: 8);
            s.Paint(0x4D8F92, 0.3f);
            s.Box(new V3(0.62f, size.Y + 0.09f, 0.22f), new V3(0.34f, 0.18f, 0.2f), 0.02f);
        });
    }

    /// <summary>A camp fire with logs to sit on.</summary>
    static void CampFire(Sketch s, Recipe r)
    {
        var dice = new Dice(r.Seed);
        Take(s, "Timber");
        s.Trim(() =>
        {
            for (int i = 0; i < 10; i++)
            {
                // Ten steps of 0.628 make a full turn in radians, so the stones close the ring.
                // The five sticks use twice that step.
                float a = i * 0.628f;
                s.Paint(0x9A8F80);
                s.Rock(new V3(SimMath.Cos(a) * 0.55f, 0.06f, SimMath.Sin(a) * 0.55f), new V3(dice.Range(0.12f, 0.18f)), i + 3, 1);
            }
            for (int i = 0; i < 5; i++)
            {
                float a = i * 1.256f + 0.3f;
                s.Paint(0x55392A);
                // A stick leans from the ring inwards and ends 0.06 past the middle, so the five
                // tops cross over the fire.
                s.Cylinder(new V3(SimMath.Cos(a) * 0.42f, 0.05f, SimMath.Sin(a) * 0.42f), new V3(-SimMath.Cos(a) * 0.06f, 0.36f, -SimMath.Sin(a) * 0.06f), 0.055f, 0.04f, 6);
            }
            s.Shine(new V3(0, 0.7f, 0), 0.8f);
            s.Emit(new V3(0, 0.25f, 0), "Fire");
            s.Paint(0xFF9A3C, 0, 3.5f);
            // The ball is stretched three times as far upwards as downwards, which gives a flame
            // from 0.1 to 0.66. The smaller, brighter one is set a little off the middle, and the
            // light sits just above both.
            s.Blob(new V3(0, 0.24f, 0), 1, d => new V3(d.X * 0.16f, d.Y * (d.Y > 0 ? 0.42f : 0.14f), d.Z * 0.16f));
            s.Paint(0xFFD46A, 0, 4);
            s.Blob(new V3(0.06f, 0.2f, -0.05f), 1, d => new V3(d.X * 0.1f, d.Y * (d.Y > 0 ? 0.3f : 0.1f), d.Z * 0.1f));
        });
        Take(s, "Timber");
        s.Cylinder(new V3(-1.5f, 0.2f, -0.7f), new V3(-1.1f, 0.2f, 0.9f), 0.2f, 0.19f, 10, 0.02f);
        s.Cylinder(new V3(-0.4f, 0.2f, -1.6f), new V3(1.2f, 0.2f, -1.4f), 0.2f, 0.18f, 10, 0.02f);
    }

    /// <summary>A floor of planks, as high as its size says.</summary>
    static void Deck(Sketch s, Recipe r)
    {
        V3 size = r.Vector("size", new V3(4, 0.2f, 3));
        Take(s, r, "Planks");
        Rgba wood = s.Color;
        var dice = new Dice(r.Seed);
        s.Hit(new V3(0, size.Y / 2, 0), size);
        s.Trim(() =>
        {
            // Boards are about 0.27 wide, and at least two: a width of 4 gives 14. Their ends are
            // drawn in by up to 0.06, the same at both, so the edge looks uneven but stays within
            // the Hit box.
            int boards = Math.Max(2, (int)(size.X / 0.27f));
            for (int i = 0; i < boards; i++)
            {
                s.Color = wood.Times(dice.Range(0.84f, 1.14f));
                float end = dice.Range(0, 0.06f);
                s.Block(new V3(-size.X / 2 + i * size.X / boards + 0.006f, size.Y - 0.05f, -size.Z / 2 + end), new V3(-size.X / 2 + (i + 1) * size.X / boards - 0.006f, size.Y, size.Z / 2 - end), 0.01f);
            }
            Take(s, "Timber");
            foreach (int z in (ReadOnlySpan<int>)[-1, 0, 1])
                s.Box(new V3(0, (size.Y - 0.05f) / 2, z * (size.Z / 2 - 0.15f)), new V3(size.X - 0.1f, size.Y - 0.05f, 0.16f), 0.015f);
        });
    }

    /// <summary>Glowing bulbs on a cable between the origin and a point.</summary>
    static void LightString(Sketch s, Recipe r)
    {
        V3 to = r.Vector("to", new V3(0, 0, 10));
        float sag = r.Number("sag", 0.9f);
        // The bulbs are counted on the straight distance, without the sag: 10 at a step of 1.3
        // gives 7. At least two are kept.
        int count = Math.Max(2, (int)(SimMath.Length(to) / r.Number("step", 1.3f)));
        s.Trim(() =>
        {
            Take(s, "Iron");
            s.Rope(default, to, sag, 0.014f, count);
            for (int i = 0; i < count && s.Detail < 2; i++)
            {
                V3 p = Sketch.Sagging(default, to, sag, (i + 0.5f) / count);
                s.Paint(0x3F565A, 0.2f);
                // The socket goes at Detail 1 and the bulb at Detail 2. The bulb's top reaches
                // 0.02 into the socket.
                if (s.Detail == 0)
                    s.Cylinder(p, p - new V3(0, 0.08f, 0), 0.025f, sides: 5);
                s.Paint(0xFFD08A, 0, 3.4f);
                s.Ellipsoid(p - new V3(0, 0.13f, 0), new V3(0.055f, 0.07f, 0.055f), 0);
                // Only every third bulb sheds light, to keep the number of lights low. The count
                // starts at the second bulb, so even the shortest string has one; seven bulbs have
                // two.
                if (i % 3 == 1)
                    s.Shine(p - new V3(0, 0.15f, 0), 0.35f);
            }
        });
    }

    /// <summary>A wooden pole with insulators; cables leave it 5.6 above its foot.</summary>
    static void Pole(Sketch s, Recipe r)
    {
        Take(s, "Timber");
        // The foot goes 0.5 into the ground, which keeps it covered on a slope.
        s.Cylinder(new V3(0, -0.5f, 0), new V3(0, 6, 0), 0.13f, 0.1f, 8);
        s.Trim(() =>
        {
            s.Box(new V3(0, 5.5f, 0), new V3(1.5f, 0.14f, 0.12f), 0.02f);
            s.Paint(0xEFE3CA, 0.5f);
            s.Mirrored(() => s.Cylinder(new V3(0.6f, 5.56f, 0), new V3(0.6f, 5.72f, 0), 0.05f, sides: 7));
            Take(s, "Yellow");
            s.Box(new V3(0, 1.7f, 0.12f), new V3(0.26f, 0.26f, 0.02f), 0);
        });
    }

    static void Wheelbarrow(Sketch s, Recipe r)
    {
        Take(s, r, "Orange");
        Rgba paint = s.Color;
        s.Hit(new V3(0, 0.42f, 0.1f), new V3(0.66f, 0.5f, 1));
        s.Trim(() =>
        {
            s.Color = paint;
            // The outline runs along the outside of the tray and back along the inside, which
            // leaves it hollow with a floor 0.05 thick. It is open at both ends, and the two
            // plates that follow close them.
            s.In(new V3(0, 0, -0.42f), 0, () => s.Prism([new(-0.22f, 0.34f), new(0.22f, 0.34f), new(0.34f, 0.66f), new(0.29f, 0.66f), new(0.18f, 0.39f), new(-0.18f, 0.39f), new(-0.29f, 0.66f), new(-0.34f, 0.66f)], 0.9f));
            foreach (float z in (ReadOnlySpan<float>)[-0.44f, 0.46f])
                s.In(new V3(0, 0, z), 0, () => s.Prism([new(-0.22f, 0.34f), new(0.22f, 0.34f), new(0.34f, 0.66f), new(-0.34f, 0.66f)], 0.04f));
            Take(s, "PaleWood");
            s.Mirrored(() =>
            {
                // One beam on either side is both frame and handle: it starts beside the wheel's
                // axle at the front and ends as a grip at z = -1.
                s.Beam(new V3(0.12f, 0.2f, 0.75f), new V3(0.3f, 0.5f, -1), 0.05f, 0.05f);
                s.Beam(new V3(0.24f, 0, -0.35f), new V3(0.22f, 0.36f, -0.25f), 0.05f, 0.05f);
            });
            Take(s, "Rubber");
            s.Cylinder(new V3(-0.05f, 0.19f, 0.72f), new V3(0.05f, 0.19f, 0.72f), 0.19f, sides: 12);
            Rubble(s, new Dice(r.Seed), new V3(0, 0.62f, 0), new V3(0.24f, 0.12f, 0.38f), 9, 0.15f);
        });
    }

    /// <summary>A few loose stones, too small to stumble over.</summary>
    static void Pebbles(Sketch s, Recipe r) => Chips(s, new Dice(r.Seed), r.Whole("count", 9) >> s.Detail, r.Number("spread", 0.7f));

    /// <summary>
    /// Scatters stones over a square that reaches spread to either side of the origin. The dice
    /// belong to the caller and move on with each stone.
    /// </summary>
    static void Chips(Sketch s, Dice dice, int count, float spread) => s.Trim(() =>
    {
        Take(s, "Rock");
        (s.Part, s.Crisp) = (0, true);
        for (int i = 0; i < count; i++)
        {
            s.Color = Rgba.Hex(0xA89884).Times(dice.Range(0.8f, 1.15f));
            float size = dice.Range(0.05f, 0.16f);
            // Arguments are evaluated from left to right, so the draws go x, z, then shape;
            // another order would move the stones. Each centre lies at a fifth of the stone's
            // size, which sinks its lower part into the ground.
            s.Rock(new V3(dice.Range(-spread, spread), size * 0.2f, dice.Range(-spread, spread)), new V3(size, size * 0.6f, size * 0.9f), dice.Below(9999), 0);
        }
    });

    /// <summary>A board with a warning that reads at a glance: a falling stone.</summary>
    static void Warning(Sketch s, Recipe r)
    {
        Take(s, "PaleWood");
        s.Box(new V3(0, 0.8f, 0), new V3(0.08f, 1.6f, 0.08f), 0.012f);
        s.Trim(() =>
        {
            s.Paint(0x3F565A, 0.2f);
            s.In(new V3(0, 1.62f, 0.05f), 0, () =>
            {
                s.Prism([new(-0.42f, -0.3f), new(0.42f, -0.3f), new(0, 0.42f)], 0.03f);
                s.Paint(Signal, 0.1f);
                // The signs lie in layers: the board's face is at 0.03, the coloured field at
                // 0.036 and the stone at 0.042. The small steps keep the faces from flickering
                // through each other. Both outlines run anticlockwise as seen from the front.
                s.Mark(V3.UnitZ, new(-0.34f, -0.25f, 0.036f), new(0.34f, -0.25f, 0.036f), new(0, 0.33f, 0.036f));
                s.Paint(0x3F565A);
                s.Mark(V3.UnitZ, new(-0.09f, -0.17f, 0.042f), new(0.08f, -0.19f, 0.042f), new(0.13f, -0.05f, 0.042f), new(0, 0.04f, 0.042f), new(-0.12f, -0.04f, 0.042f));
            });
        });
    }
}
