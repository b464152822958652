namespace LastCamp.ContentBuilder;

sealed partial class MapBuild
{
    /// <summary>How far from its rim a chunk is shown at each level, in metres.</summary>
    static ReadOnlySpan<float> Reach => [5, 17, 450];

    /// <summary>What the screen shows of a thing as high as it is far, at the usual view of 60 degrees.</summary>
    const float Zoom = 0.866f;

    /// <summary>The fixed pieces as the lowest tier shows them from near by.</summary>
    internal List<(Mesh Mesh, M4 At)> Built { get; } = [];

    /// <summary>The nodes that draw the fixed pieces, each with its levels of detail. The colliders must stand by now, or nothing throws shade.</summary>
    /// <param name="isLit">Light takes longer than all the rest; who only looks at a map from above can do without.</param>
    internal IEnumerable<MapNode> Chunks(SourceValue at, bool isLit)
    {
        MapLight? light = isLit ? new MapLight(Lamps()) : null;
        IEnumerable<MapNode> all = chunks.Select(c => Chunk($"Chunk_{c.Key.X}_{c.Key.Z}".Replace("-", "m", StringComparison.Ordinal), c.Value, light, at));
        return IsWide ? Squares([.. all], at) : all;
    }

    MapNode Chunk(string name, Sketch[] levels, MapLight? light, SourceValue at)
    {
        Mesh[] meshes = Array.ConvertAll(levels, s => s.ToMesh(name));
        Box bounds = meshes[0].Bounds;
        V3 middle = new(MathF.Round(bounds.Center.X), MathF.Round(bounds.Center.Y), MathF.Round(bounds.Center.Z));
        float size = SimMath.Length(bounds.Half) * 2;
        var chunk = new MapNode { At = at, Name = name, Static = true, Place = middle };
        var shown = new List<SourceValue>();
        for (int level = 0; level < Levels; level++)
        {
            Mesh mesh = meshes[level];
            mesh.Vertices = Array.ConvertAll(mesh.Vertices, v => v - middle);
            light?.Paint(mesh, middle);
            if (level == 1)
                Built.Add((mesh, M4.Place(middle, Q.Identity, V3.One)));
            string path = $"Maps/{map}/{name}_{level}";
            bench.Add(Target.Bundle, path + ".mesh", PackedMesh.Write(mesh));
            chunk.Children.Add(new MapNode
            {
                At = at, Name = $"L{level}", Static = true,
                Components = [chunk.Component(nameof(MeshRenderer), ("Mesh", "@" + path), ("Shared", Materials(mesh)))],
            });
            shown.Add(chunk.Value(new List<KeyValuePair<string, SourceValue>>
            {
                new("Height", chunk.Value(Math.Round(size * Zoom / (Reach[level] + size / 2), 3))),
                new("Renderers", chunk.Value(new List<SourceValue> { chunk.Value($"#L{level}") })),
            }));
        }
        chunk.Components.Add(chunk.Component(nameof(LodGroup), ("Levels", shown)));
        return chunk;
    }

    /// <summary>What hides others, in the world.</summary>
    internal MapNode Occluders(SourceValue at)
    {
        var node = new MapNode { At = at, Name = "Occluders", Static = true };
        IEnumerable<SourceValue> boxes = chunks.Values.SelectMany(c => c[1].Occluders).Select(o => node.Value(new List<KeyValuePair<string, SourceValue>>
        {
            new(nameof(Occluder.Center), node.Vector(Short(o.Center))),
            new(nameof(Occluder.Half), node.Vector(Short(o.Half))),
            new(nameof(Occluder.Turn), node.Vector(Short(SimMath.ReadEuler(o.Turn)))),
        }));
        node.Components.Add(node.Component(nameof(Engine.Occluders), (nameof(Engine.Occluders.Boxes), boxes.ToList())));
        return node;

        static V3 Short(V3 v) => new(MathF.Round(v.X, 2), MathF.Round(v.Y, 2), MathF.Round(v.Z, 2));
    }

    static string[] Materials(Mesh mesh) => [.. ModelMaterials.Of(mesh).Select(m => "@" + m)];
}
