namespace LastCamp.Engine;

/// <summary>
/// A speck in every material there can be. Drivers finish a shader only when something is first drawn with it, so these are drawn
/// into a picture that nobody sees, while the map loads, and the first hit or blast waits for nothing.
/// </summary>
sealed class WarmUp
{
    readonly List<DrawKind> kinds = [];
    readonly List<Material> widgets = [];
    readonly Mesh speck = new() { Name = "speck", Vertices = new V3[3] };

    internal WarmUp(ShaderLibrary library)
    {
        speck.SetTriangles(0, [0, 1, 2]);
        foreach (Shader shader in library.All)
        {
            if (shader.Name.StartsWith("Project/UI/", StringComparison.Ordinal))
                widgets.AddRange(Looks(shader));
            else if (library.Includes(shader, "model"))
                AddModel(shader);
        }
    }

    /// <summary>In place of what it holds: things that are really there would only take time.</summary>
    internal void Fill(DrawList list)
    {
        list.Clear();
        foreach (DrawKind kind in kinds)
            list.Add(kind, default, 0);
    }

    internal void DrawWidgets(FlatPainter flat)
    {
        foreach (Material material in widgets)
            flat.Draw(new FlatBatch { Corners = [default], Triangles = [0, 0, 0], Material = material });
    }

    void AddModel(Shader shader)
    {
        foreach (Material material in Looks(shader))
        {
            Add(material, skinned: false);
            if (material.Queue > Material.LastSolidQueue)
                continue;
            Add(material, skinned: true);
            if (!material.Has(Ids.OpaqueBlend))
                continue;
            Material seeThrough = SeeThrough(material);
            Add(seeThrough, skinned: false);
            Add(seeThrough, skinned: true);
        }
    }

    void Add(Material material, bool skinned)
    {
        kinds.Add(new DrawKind(kinds.Count, speck, 0, material, skinned));
        kinds.Add(new DrawKind(kinds.Count, speck, 0, material, skinned, mixed: true));
    }

    static IEnumerable<Material> Looks(Shader shader)
    {
        yield return new Material(shader);
        foreach (string keyword in shader.Keywords)
        {
            var material = new Material(shader);
            material.Keyword(keyword, true);
            yield return material;
        }
    }

    static Material SeeThrough(Material solid)
    {
        Material copy = solid.Copy();
        copy.Queue = Material.LastSolidQueue + 1;
        copy.Set(Ids.SourceBlend, (float)Blend.SourceAlpha);
        copy.Set(Ids.TargetBlend, (float)Blend.NotSourceAlpha);
        return copy;
    }
}
