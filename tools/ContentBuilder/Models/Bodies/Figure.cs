namespace LastCamp.ContentBuilder;

/// <summary>
/// Dresses the human body, which stands at rest with its arms a little away. What is drawn follows the bones near it. At lower detail
/// small things fall away and sleeves have fewer rings.
/// </summary>
sealed partial class Figure
{
    const int LeftHand = 9, RightHand = 16;

    // Colours that no outfit changes.
    const int Cream = 0xF0E6D2, Soot = 0x2E2A2C, Rubber = 0x48423E, Steel = 0x4A5058, Brass = 0xD2B072, DarkLeather = 0x54412F, Blush = 0xC8574A;

    readonly Sketch s;
    readonly Wardrobe wear;

    /// <summary>How stout the body is.</summary>
    readonly float girth;

    Figure(Sketch sketch, Wardrobe wardrobe, float girth)
    {
        s = sketch;
        wear = wardrobe;
        this.girth = girth;
        s.Vary = 0.015f;
    }

    static V3 Joint(int bone) => Body.Rest.Bones[bone].At;

    static float Step(float from, float to, float x) => Noise.Step(from, to, x);

    static V3 Between(V3 a, V3 b, float t) => a + (b - a) * t;

    static int Darker(int rgb, float factor) => Digits(Rgba.Hex(rgb).Times(factor));

    static int Mixed(int first, int second, float share) => Digits(Rgba.Mix(Rgba.Hex(first), Rgba.Hex(second), share));

    static int Digits(Rgba c) => c.R << 16 | c.G << 8 | c.B;

    // What moves the following strokes.

    void Follow(int bone)
    {
        s.BonesAt = null;
        s.Bones = BoneUse.Only(bone);
    }

    void Follow(Func<V3, BoneUse> bones) => s.BonesAt = bones;

    /// <summary>Two bones, the second one with this share.</summary>
    internal static BoneUse Shared(int first, int second, float share) => new((byte)first, (byte)second, (byte)(255.5f - 255 * SimMath.Clamp01(share)));

    /// <summary>Bends softly round the joint between two bones of a limb.</summary>
    static Func<V3, BoneUse> Round(int upper, int lower, float softness)
    {
        V3 joint = Joint(lower);
        V3 along = SimMath.Normalize(SimMath.Normalize(joint - Joint(upper)) + SimMath.Normalize(Joint(lower + 1) - joint));
        return p => Shared(upper, lower, Step(-softness, softness, SimMath.Dot(p - joint, along)));
    }

    /// <summary>The trunk, by height; below the belt cloth also follows the legs.</summary>
    static BoneUse Trunk(V3 p) => p.Y switch
    {
        < 0.955f => Shared(Body.Hips, p.X < 0 ? Body.LeftLeg : Body.RightLeg, 0.42f * Step(0.965f, 0.87f, p.Y) * Step(0.02f, 0.09f, MathF.Abs(p.X))),
        < 1.07f => Shared(Body.Hips, Body.Spine, Step(0.96f, 1.07f, p.Y)),
        < 1.2f => Shared(Body.Spine, Body.Chest, Step(1.07f, 1.2f, p.Y)),
        < 1.46f => Shared(Body.Chest, Body.UpperChest, Step(1.2f, 1.34f, p.Y)),
        _ => Shared(Body.UpperChest, Body.Neck, Step(1.5f, 1.6f, p.Y)),
    };

    // Strokes.

    void Paint(int rgb, float gloss = 0, float glow = 0) => s.Paint(rgb, gloss, glow);

    void Box(float x, float y, float z, float width, float height, float depth, float bevel = 0.01f) =>
        s.Box(new V3(x, y, z), new V3(width, height, depth), s.Detail > 0 ? 0 : bevel);

    void Bar(V3 from, V3 to, float radius, float end = -1, int sides = 8) => s.Cylinder(from, to, radius, end, sides);

    /// <summary>What only shows from near by.</summary>
    void Fine(Action draw)
    {
        if (s.Detail == 0)
            draw();
    }

    /// <summary>What the coarsest level leaves out.</summary>
    void Middling(Action draw)
    {
        if (s.Detail < 2)
            draw();
    }

    /// <summary>A sleeve through rings of two radii, to the sides and to the front; lower levels leave out some of the rings.</summary>
    void Tube(ReadOnlySpan<V3> path, ReadOnlySpan<V2> radii, V3 front, int sides = 10, float power = 2.1f, ReadOnlySpan<int> colors = default)
    {
        int step = 1 + s.Detail;
        List<V3> kept = [];
        List<V2> widths = [];
        List<int> paints = [];
        for (int i = 0; i < path.Length; i++)
        {
            if (i % step != 0 && i != path.Length - 1 && path.Length > 3)
                continue;
            kept.Add(path[i]);
            widths.Add(radii[i]);
            if (colors.Length > 0)
                paints.Add(colors[i]);
        }
        s.Loft([.. kept], [.. widths], front, sides, power, colors: [.. paints]);
    }

    /// <summary>A cuff, belt or armband: a short ring round what is already there.</summary>
    void Band(V3 from, V3 to, V2 radii, V3 front, int sides = 10, float power = 2.1f)
    {
        V3 rim = (to - from) * 0.06f;
        if (s.Detail > 0)
            s.Loft([from, to], [radii, radii], front, sides, power);
        else
            s.Loft([from, from + rim, to - rim, to], [radii * 0.85f, radii, radii, radii * 0.85f], front, sides, power);
    }

    /// <summary>A slice of an ellipsoid, from <paramref name="low"/> to <paramref name="high"/> of its height (-1 to 1).</summary>
    void Dome(V3 center, V3 radii, float low = -1, float high = 1, int rings = 7, int sides = 12, float power = 2.2f)
    {
        Span<V3> path = stackalloc V3[rings + 1];
        Span<V2> widths = stackalloc V2[rings + 1];
        float from = SimMath.Asin(low), to = SimMath.Asin(high);
        for (int i = 0; i <= rings; i++)
        {
            float angle = from + (to - from) * i / rings, width = MathF.Max(SimMath.Cos(angle), 0.01f);
            path[i] = center + new V3(0, SimMath.Sin(angle) * radii.Y, 0);
            widths[i] = new V2(width * radii.X, width * radii.Z);
        }
        Tube(path, widths, V3.UnitZ, sides, power);
    }

    /// <summary>A flat strap that lies on the body; each point tells which way is outside.</summary>
    void Strap(float width, float height, params ReadOnlySpan<(V3 At, V3 Out)> points)
    {
        for (int i = 0; i + 1 < points.Length; i++)
        {
            (V3 a, V3 upA) = points[i];
            (V3 b, V3 upB) = points[i + 1];
            V3 sideA = Side(points, i) * (width / 2), sideB = Side(points, i + 1) * (width / 2), inside = (a + b) / 2 - (upA + upB) * 0.01f;
            V3 topA = a + upA * height, topB = b + upB * height;
            s.Face(inside, topA - sideA, topA + sideA, topB + sideB, topB - sideB);
            if (s.Detail > 0)
                continue;
            s.Face(inside, topA - sideA, topB - sideB, b - sideB, a - sideA);
            s.Face(inside, topA + sideA, topB + sideB, b + sideB, a + sideA);
        }

        static V3 Side(ReadOnlySpan<(V3 At, V3 Out)> points, int i) =>
            SimMath.Normalize(SimMath.Cross(points[Math.Min(i + 1, points.Length - 1)].At - points[Math.Max(i - 1, 0)].At, SimMath.Normalize(points[i].Out)));
    }

    void In(in Spot place, Action draw) => s.In(M4.Place(place.At, place.Turn, V3.One), draw);

    /// <summary>Something worn: z points away from the body, y up.</summary>
    void On(V3 at, V3 outwards, V3 up, Action draw) => In(Body.Facing(at, outwards, up), draw);
}
