namespace LastCamp.ContentBuilder;

/// <summary>
/// Shapes and paints a map's ground by "terrain.json": a base height, then strokes in their order, each over an area with a soft edge.
/// </summary>
sealed class Ground
{
    /// <summary>How far from its edge a track still knows how deep inside it one is.</summary>
    const float TrackReach = 3.1f;

    readonly IReadOnlyList<SourceValue> holes;
    readonly int cells, side, fine;
    readonly float cell, low, high;
    readonly float[] heights;

    // Painted more finely than the heights: rock, sand, paving and the distance from the edge of the nearest track.
    readonly float[] rock, sand, paved, track;

    internal Ground(SourceValue source)
    {
        var r = new Recipe(source);
        cells = r.Whole("cells", 64);
        cell = r.Number("cell", 2);
        low = r.Number("low", -50);
        high = r.Number("high", 150);
        Corner = r.Vector("at", default);
        Water = r.Number("water", -1000);
        Grass = r.Number("grass", 1);
        side = cells + 1;
        heights = new float[side * side];
        Array.Fill(heights, r.Number("base", 0));
        fine = Math.Min(1024, cells * 4);
        (rock, sand, paved, track) = (new float[fine * fine], new float[fine * fine], new float[fine * fine], new float[fine * fine]);
        Array.Fill(track, -TrackReach);
        holes = r.Items("holes");
        foreach (SourceValue stroke in r.Items("strokes"))
            Stroke(stroke);
        r.Close();
    }

    /// <summary>Where the low-x, low-z corner lies.</summary>
    internal V3 Corner { get; }

    internal float Water { get; }
    internal float Grass { get; }

    internal Terrain ToTerrain()
    {
        ushort[] steps = Array.ConvertAll(heights, h => (ushort)Math.Clamp(MathF.Round((h - low) / (high - low) * 65535), 0, 65535));
        bool[] open = new bool[cells * cells];
        foreach (SourceValue hole in holes)
        {
            if (ValueCompiler.Floats(hole, 4) is not [var x0, var z0, var x1, var z1])
            {
                hole.Complain("a hole is a list of its lowest x and z and its highest x and z");
                continue;
            }
            for (int z = Math.Max(0, Cell(z0 - Corner.Z)); z < Math.Min(cells, Cell(z1 - Corner.Z)); z++)
                open.AsSpan(z * cells + Math.Max(0, Cell(x0 - Corner.X)), Math.Max(0, Math.Min(cells, Cell(x1 - Corner.X)) - Math.Max(0, Cell(x0 - Corner.X)))).Fill(true);
        }
        return new Terrain(cells, cell, low, high, steps, open);

        int Cell(float along) => (int)MathF.Round(along / cell);
    }

    /// <summary>What lies where: red grass, green how far inside a track, blue rock or paving, opacity sand.</summary>
    internal Texture ToPicture()
    {
        var points = new Rgba[fine * fine];
        for (int i = 0; i < points.Length; i++)
        {
            float inside = SimMath.Clamp01(track[i] / (2 * TrackReach) + 0.5f);
            points[i] = new Rgba(Byte(Grassy(i)), Byte(inside), Byte(MathF.Max(rock[i] * (1 - Noise.Step(0, 0.5f, inside * 2 - 0.6f)), paved[i])), Byte(sand[i]));
        }
        return Texture.Of(fine, fine, points);

        static byte Byte(float v) => (byte)(SimMath.Clamp01(v) * 255 + 0.5f);
    }

    /// <summary>How much grass grows at a place in the world, from 0 to 1.</summary>
    internal float GrassAt(V3 place)
    {
        V3 p = (place - Corner) * (fine / (cells * cell)) - new V3(0.5f);
        int x = Math.Clamp((int)p.X, 0, fine - 2), z = Math.Clamp((int)p.Z, 0, fine - 2), i = z * fine + x;
        return SimMath.Lerp(SimMath.Lerp(Grassy(i), Grassy(i + 1), p.X - x), SimMath.Lerp(Grassy(i + fine), Grassy(i + fine + 1), p.X - x), p.Z - z);
    }

    float Grassy(int point) => 1 - MathF.Max(MathF.Max(rock[point], sand[point]), Noise.Step(-0.3f, 0.3f, track[point]));

    /// <summary>A patch of one of the four layers.</summary>
    internal static Texture Sample(int layer)
    {
        const int Size = 32;
        ReadOnlySpan<int> colors = [0x64844A, 0xBE9468, 0xA19180, 0xE9CF9A];
        var points = new Rgba[Size * Size];
        for (int i = 0; i < points.Length; i++)
            points[i] = Rgba.Hex(colors[layer]).Times(0.9f + 0.2f * Noise.At(new V3(i % Size, layer, i / Size)));
        return Texture.Of(Size, Size, points);
    }

    void Stroke(SourceValue stroke)
    {
        var r = new Recipe(stroke);
        string kind = r.Text("kind", "");
        GroundArea area = new(r);
        float height = r.Number("height", 0), size = r.Number("size", 20);
        int seed = r.Whole("seed", 1);
        string paint = r.Text("paint", "");
        float detail = r.Number("rough", 0);
        r.Close();
        for (int z = 0; z < side && kind != "Paint"; z++)
        {
            for (int x = 0; x < side; x++)
            {
                float u = Corner.X + x * cell, v = Corner.Z + z * cell, share = area.Share(u, v);
                if (share <= 0)
                    continue;
                float bump = Noise.Hills(u / size + seed * 17, v / size, 4);
                ref float h = ref heights[z * side + x];
                switch (kind)
                {
                    case "Level": // brings the ground to a height
                        h += (height + (bump - 0.5f) * detail - h) * share;
                        break;
                    case "Raise": // adds a height, with bumps
                        h += (height + (bump - 0.5f) * detail) * share;
                        break;
                    case "Ridge": // adds mountains with sharp crests
                        h += height * share * (1 - MathF.Abs(2 * bump - 1)) * (0.4f + 0.6f * bump);
                        break;
                    case "Terrace": // turns a slope into benches
                        float step = MathF.Floor(h / height), part = h / height - step;
                        h += ((step + Noise.Step(0.62f, 0.95f, part)) * height - h) * share;
                        break;
                    default:
                        stroke.Complain($"there is no stroke '{kind}'");
                        return;
                }
            }
        }
        if (paint.Length > 0)
            Paint(stroke, area, paint);
    }

    void Paint(SourceValue stroke, GroundArea area, string paint)
    {
        float step = cells * cell / fine;
        for (int z = 0; z < fine; z++)
        {
            for (int x = 0; x < fine; x++)
            {
                float u = Corner.X + (x + 0.5f) * step, v = Corner.Z + (z + 0.5f) * step;
                int i = z * fine + x;
                if (paint is "Track" or "Dirt" or "Paving")
                {
                    // Deep inside a track grass grows again between its ruts; trodden places stay bare.
                    float inside = MathF.Min(-area.Outside(u, v), paint == "Track" ? TrackReach : 2.1f);
                    if (inside > track[i])
                    {
                        track[i] = inside;
                        paved[i] = paint == "Paving" && inside > -0.5f ? 1 : paved[i];
                    }
                    continue;
                }
                float share = area.Share(u, v);
                if (share <= 0)
                    continue;
                (float r, float s) = paint switch { "Rock" => (1f, 0f), "Sand" => (0f, 1f), _ => (0f, 0f) };
                rock[i] += (r - rock[i]) * share;
                sand[i] += (s - sand[i]) * share;
                if (paint == "Grass")
                    track[i] += (-TrackReach - track[i]) * share;
                else if (paint is not ("Rock" or "Sand"))
                {
                    stroke.Complain($"there is no paint '{paint}'");
                    return;
                }
            }
        }
    }
}
