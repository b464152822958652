namespace LastCamp.ContentBuilder;

/// <summary>
/// Shapes and paints a map's ground by "terrain.json": a base height, then strokes in their order, each over an area with a soft edge.
/// A stroke "Places" stands for those that the map's places bring along.
/// </summary>
sealed partial class Ground
{
    readonly IReadOnlyList<SourceValue> holes;
    readonly List<GroundArea> pits = [];
    readonly int cells, side;
    readonly float cell, low, high;
    readonly float[] heights;

    internal Ground(SourceValue source, IReadOnlyList<MapNode> places)
    {
        var r = new Recipe(source);
        cells = r.Whole("cells", 64);
        cell = r.Number("cell", 2);
        low = r.Number("low", -50);
        high = r.Number("high", 150);
        Corner = r.Vector("at", default);
        Water = r.Number("water", -1000);
        Grass = r.Number("grass", 1);
        Haze = r.Number("haze", 1);
        side = cells + 1;
        heights = new float[side * side];
        Array.Fill(heights, r.Number("base", 0));
        Cover = new GroundCover(Corner, cells * cell, Math.Min(1024, cells * 4));
        holes = r.Items("holes");
        foreach (SourceValue stroke in r.Items("strokes"))
        {
            if (stroke["kind"]?.Text == "Places")
                Add(places, M4.Identity);
            else
                Stroke(stroke, M4.Identity, isPlace: false);
        }
        r.Close();
    }

    void Add(IReadOnlyList<MapNode> places, M4 parent)
    {
        foreach (MapNode place in places)
        {
            M4 at = place.Matrix * parent;
            foreach (SourceValue own in place.Ground)
                Stroke(own, at, isPlace: true);
            Add(place.Children, at);
        }
    }

    /// <summary>Where the low-x, low-z corner lies.</summary>
    internal V3 Corner { get; }

    internal float Water { get; }
    internal float Grass { get; }
    internal float Haze { get; }

    /// <summary>What lies and grows on it.</summary>
    internal GroundCover Cover { get; }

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
        foreach (GroundArea pit in pits)
        {
            for (int i = 0; i < open.Length; i++)
                open[i] |= pit.Outside(Corner.X + (i % cells + 0.5f) * cell, Corner.Z + (i / cells + 0.5f) * cell) < 0;
        }
        return new Terrain(cells, cell, low, high, steps, open);

        int Cell(float along) => (int)MathF.Round(along / cell);
    }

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
}
