namespace LastCamp.ContentBuilder;

sealed partial class Ground
{
    /// <summary>What a stroke makes of a height.</summary>
    /// <param name="Bump">Hills between 0 and 1 at this place.</param>
    readonly record struct Spot(float X, float Z, float Share, float Bump);

    /// <param name="at">Where the place that brings the stroke along has its zero.</param>
    void Stroke(SourceValue stroke, M4 at, bool isPlace)
    {
        var r = new Recipe(stroke);
        string kind = r.Text("kind", ""), paint = r.Text("paint", "");
        GroundArea area = new(r, at);
        float height = r.Number("height", 0), rough = r.Number("rough", 0), size = r.Number("size", 20), level = at.Translation.Y + height;
        int seed = r.Whole("seed", 1);
        Func<float, Spot, float>? shape = kind switch
        {
            // Brings the ground to a height.
            "Level" => (h, p) => SimMath.Lerp(h, level + (p.Bump - 0.5f) * rough, p.Share),
            // The same, but only where the ground is higher, or lower.
            "Carve" => (h, p) => h + MathF.Min(0, level + (p.Bump - 0.5f) * rough - h) * p.Share,
            "Fill" => (h, p) => h + MathF.Max(0, level + (p.Bump - 0.5f) * rough - h) * p.Share,
            // Adds a height, with bumps.
            "Raise" => (h, p) => h + (height + (p.Bump - 0.5f) * rough) * p.Share,
            // Adds mountains with sharp crests.
            "Ridge" => (h, p) => h + height * p.Share * (1 - MathF.Abs(2 * p.Bump - 1)) * (0.4f + 0.6f * p.Bump),
            "Terrace" => (h, p) => SimMath.Lerp(h, Bench(h, height, rough * (Noise.Hills(p.X / size + seed * 17, p.Z / size, 2) - 0.5f)), p.Share),
            "Cap" => Cap(area, level, r.Number("slope", 0.6f)),
            "Island" => Coast(area.Middle, r.Number("radius", 400), height, rough, size, seed),
            "Road" => null,
            "Paint" or "Clear" or "Hole" => null,
            _ => Unknown(stroke, kind),
        };
        if (kind == "Hole")
            pits.Add(area);
        if (kind == "Road")
            Road(area, r.Number("verge", 9), r.Number("even", 10));
        r.Close();
        if (shape is not null)
            Shape(area, size, seed, shape);
        if (paint.Length > 0)
            Cover.Paint(stroke, area, paint);
        // Woods keep away from what a place levels for itself.
        if (kind == "Clear" || (kind == "Level" && isPlace))
            Cover.Clear(area);
    }

    static Func<float, Spot, float>? Unknown(SourceValue stroke, string kind)
    {
        stroke.Complain($"there is no stroke '{kind}'");
        return null;
    }

    void Shape(GroundArea area, float size, int seed, Func<float, Spot, float> shape)
    {
        (int x0, int z0, int x1, int z1) = area.Reach(Corner, cell, side);
        Parallel.For(z0, z1, z =>
        {
            for (int x = x0; x < x1; x++)
            {
                float u = Corner.X + x * cell, v = Corner.Z + z * cell, share = area.Share(u, v);
                ref float h = ref heights[z * side + x];
                if (share > 0)
                    h = shape(h, new Spot(u, v, share, Noise.Hills(u / size + seed * 17, v / size, 4)));
            }
        });
    }

    /// <summary>A slope turned into flat benches with steep edges; a lift makes them uneven.</summary>
    static float Bench(float h, float height, float lift)
    {
        float step = MathF.Floor((h + lift) / height), part = (h + lift) / height - step;
        return (step + Noise.Step(0.62f, 0.95f, part)) * height - lift;
    }

    /// <summary>Cuts off what is higher than a cone with a flat top. It ends far above the cone's foot, or it would dig a moat.</summary>
    static Func<float, Spot, float> Cap(GroundArea area, float top, float slope) =>
        (h, p) => MathF.Min(h, MathF.Max(top - MathF.Max(0, area.Outside(p.X, p.Z)) * slope, top * 0.36f));

    /// <summary>The land of an island with its sea floor round it: bays and capes, beaches in most places and cliffs in some.</summary>
    Func<float, Spot, float> Coast(V3 middle, float radius, float height, float rough, float size, int seed) => (_, p) =>
    {
        float x = p.X - middle.X, z = p.Z - middle.Z, far = MathF.Sqrt(x * x + z * z), u = x / MathF.Max(far, 1), v = z / MathF.Max(far, 1);
        // Bays may be deep, but capes keep away from the map's edge.
        float bay = (Noise.Hills(u * 2.2f + seed * 13, v * 2.2f + 7, 3) - 0.5f) * rough * 2;
        float inland = radius + (bay > 0 ? bay * 0.36f : bay) + (Noise.Hills(x / 34, z / 34, 2) - 0.5f) * 16 - far;
        float cliff = Noise.Step(0.52f, 0.6f, Noise.Hills(u * 1.7f + seed * 5 + 40, v * 1.7f, 2));
        if (inland < 0)
            return Water + MathF.Max(inland * 0.1f - cliff * 3 * MathF.Min(1, -inland / 8), -9);
        float beach = MathF.Min(inland, 26) * 0.075f + Noise.Step(24, 95, inland) * height;
        float steep = Noise.Step(0, 9, inland) * height * 0.72f + Noise.Step(9, 90, inland) * height * 0.3f;
        float hills = (Noise.Hills(x / size + seed * 3, z / size, 3) - 0.5f) * 11 * Noise.Step(40, 130, inland);
        return Water + SimMath.Lerp(beach, steep, cliff) + hills;
    };

    /// <summary>A road keeps to the ground it crosses, but evens out its bumps and never climbs steeply.</summary>
    /// <param name="verge">How far beside the road the ground gives way to it.</param>
    /// <param name="even">Bumps shorter than about so many metres are gone.</param>
    void Road(GroundArea area, float verge, float even)
    {
        const float Pace = 3, Shoulder = 0.75f;
        List<V3> steps = area.Steps(Pace);
        float[] along = [.. steps.Select(p => HeightAt(p.X, p.Z))], before = new float[along.Length];
        for (int pass = 0; pass < even * even / (Pace * Pace / 2); pass++)
        {
            along.CopyTo(before, 0);
            for (int i = 1; i < along.Length - 1; i++)
                along[i] = (before[i - 1] + before[i] * 2 + before[i + 1]) / 4;
        }
        float half = area.Width / 2 + Shoulder, all = half + verge;
        var nearest = new Dictionary<int, (float Far, float Height)>();
        for (int i = 0; i < steps.Count; i++)
        {
            V3 p = steps[i];
            for (int z = Point(p.Z - all - Corner.Z); z <= Point(p.Z + all - Corner.Z + cell); z++)
            {
                for (int x = Point(p.X - all - Corner.X); x <= Point(p.X + all - Corner.X + cell); x++)
                {
                    float far = SimMath.Distance(new V3(Corner.X + x * cell, 0, Corner.Z + z * cell), p);
                    if (far < all && (!nearest.TryGetValue(z * side + x, out (float Far, float) known) || far < known.Far))
                        nearest[z * side + x] = (far, along[i]);
                }
            }
        }
        foreach ((int i, (float far, float height)) in nearest)
            heights[i] += (height - heights[i]) * (1 - Noise.Step(half, all, far));

        int Point(float offset) => Math.Clamp((int)(offset / cell), 0, side - 1);
    }

    float HeightAt(float x, float z)
    {
        float u = Math.Clamp((x - Corner.X) / cell, 0, side - 1.01f), v = Math.Clamp((z - Corner.Z) / cell, 0, side - 1.01f);
        int i = (int)v * side + (int)u;
        (u, v) = (u - (int)u, v - (int)v);
        return SimMath.Lerp(SimMath.Lerp(heights[i], heights[i + 1], u), SimMath.Lerp(heights[i + side], heights[i + side + 1], u), v);
    }
}
