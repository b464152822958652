namespace LastCamp.ContentBuilder;

sealed partial class MapBuild
{
    /// <summary>On wide maps, all that stands in a square of this side becomes one mesh when its rim is so far away.</summary>
    const float SquareSize = 80, FarFrom = 230;

    /// <summary>What is smaller than a man is not missed from there.</summary>
    const float FarHalf = 1.3f, FarHalfHeight = 0.7f;

    /// <summary>The coarsest way to draw a thing: as one among thousands.</summary>
    const int FarDetail = 3;

    const float Wide = 500;

    /// <summary>The share of the screen's height from which a moving part is drawn.</summary>
    const float LeastPart = 0.012f;

    readonly SortedDictionary<(int Z, int X), Square> squares = [];
    readonly Dictionary<string, Mesh?> farProps = [];

    sealed record Square(Sketch Far, List<MapNode> Near);

    internal bool IsWide => terrain is not null && terrain.Cells * terrain.Cell >= Wide;

    Square SquareAt(V3 p)
    {
        var key = ((int)MathF.Floor(p.Z / SquareSize), (int)MathF.Floor(p.X / SquareSize));
        if (!squares.TryGetValue(key, out Square? square))
            squares[key] = square = new Square(new Sketch(1, FarDetail), []);
        return square;
    }

    void AddFar(SourceValue piece, M4 at)
    {
        if (!IsWide || ModelKinds.Find(new Recipe(piece).Generator) is not { } kind)
            return;
        // Drawn where it stands, since kinds draw their dice from the place.
        var sketch = new Sketch(1, FarDetail);
        sketch.In(at, () => kind(sketch, new Recipe(piece)));
        if (FarMesh(sketch) is { } mesh)
            SquareAt(at.Translation).Far.Add(mesh);
    }

    void MoveToSquare(MapNode node, M4 at)
    {
        (V3 scale, Q turn) = Parts(at);
        Square square = SquareAt(at.Translation);
        square.Near.Add(new MapNode
        {
            At = node.At, Name = node.Name, Layer = node.Layer, Static = true, Template = node.Template, Place = at.Translation, Euler = SimMath.ReadEuler(turn), Scale = scale,
        });
        node.Template = null;
        if (!farProps.TryGetValue(node.Prop!, out Mesh? mesh))
            farProps[node.Prop!] = mesh = PropSource(node) is { } recipe && ModelKinds.Draw(new Recipe(recipe), FarDetail) is { } sketch ? FarMesh(sketch) : null;
        if (mesh is not null)
            square.Far.In(at, () => square.Far.Add(mesh));
    }

    static Mesh? FarMesh(Sketch sketch)
    {
        if (sketch.TriangleCount == 0)
            return null;
        Mesh mesh = sketch.ToMesh("Far");
        return SimMath.Largest(mesh.Bounds.Half) < FarHalf || mesh.Bounds.Half.Y < FarHalfHeight ? null : mesh;
    }

    IEnumerable<MapNode> Squares(MapNode[] chunks, SourceValue at)
    {
        foreach (MapNode chunk in chunks)
            SquareAt(chunk.Place).Near.Add(chunk);
        return squares.Select(s => SquareNode($"Square_{s.Key.X}_{s.Key.Z}".Replace("-", "m", StringComparison.Ordinal), s.Value, at));
    }

    /// <summary>Its finest level is empty: near by, what stands below the node shows itself.</summary>
    MapNode SquareNode(string name, Square square, SourceValue at)
    {
        var node = new MapNode { At = at, Name = name, Static = true, Children = square.Near };
        if (square.Far.TriangleCount == 0)
            return node;
        Mesh mesh = square.Far.ToMesh(name);
        V3 middle = mesh.Bounds.Center;
        // What stands in the sea round the map is its horizon: that layer is seen from everywhere.
        if (IsBeyond(middle - ground!.Corner))
            node.Layer = (int)ELayer.FarClipCulling;
        float size = SimMath.Length(mesh.Bounds.Half) * 2;
        mesh.Vertices = Array.ConvertAll(mesh.Vertices, v => v - middle);
        string path = $"Maps/{map}/{name}";
        bench.Add(Target.Bundle, path + ".mesh", PackedMesh.Write(mesh));
        node.Children.Add(new MapNode
        {
            At = at, Name = "Far", Static = true, Place = middle,
            Components = [node.Component(nameof(MeshRenderer), ("Mesh", "@" + path), ("Shared", Materials(mesh)))],
        });
        node.Components.Add(node.Component(nameof(LodGroup), ("Levels", new List<SourceValue> { Level(node, size * Zoom / (FarFrom + size / 2)), Level(node, 0, "#Far") })));
        return node;
    }

    bool IsBeyond(V3 p) => MathF.Min(p.X, p.Z) < 0 || MathF.Max(p.X, p.Z) > terrain!.Cells * terrain.Cell;

    static SourceValue Level(MapNode node, float height, params string[] renderers) => node.Value(new List<KeyValuePair<string, SourceValue>>
    {
        new("Height", node.Value(Math.Round(height, 3))),
        new("Renderers", node.Value(renderers.Select(r => node.Value(r)).ToList())),
    });
}
