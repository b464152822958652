using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Builds the things that stand about in maps, each from its recipe: a mesh for every level of detail, and a template that shows them.
/// What one runs into is part of the map.
/// </summary>
sealed class PropStep : ContentStep
{
    internal const string Ending = ".gen.json";
    const string Folder = "assets/Props/";

    /// <summary>The sizes on the screen at which the next level takes over; a thing smaller than the last is not drawn.</summary>
    static ReadOnlySpan<float> Heights => [0.2f, 0.07f, 0.008f];

    /// <summary>The same for trees and machines, which fill the screen from farther away.</summary>
    static ReadOnlySpan<float> LargeHeights => [0.45f, 0.17f, 0.012f];

    const float Large = 2.5f;

    internal override string[] Code => [.. Drawing, "tools/ContentBuilder/Models"];

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below(Folder, Ending);

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        string path = Workbench.AssetPath(unit), name = path[(path.LastIndexOf('/') + 1)..];
        var levels = new List<object>();
        bool isLarge = false;
        var children = new List<object>();
        for (int level = 0; level < Heights.Length; level++)
        {
            var recipe = new Recipe(source);
            if (ModelKinds.Draw(recipe, level) is not { } sketch)
                return;
            if (level == 0)
                recipe.Close();
            Mesh mesh = sketch.ToMesh(name);
            if (level == 0)
                isLarge = SimMath.Length(mesh.Bounds.Half) > Large;
            bench.Add(Target.Bundle, $"{path}_{level}.mesh", mesh.Write());
            foreach (string material in ModelMaterials.Of(mesh))
                bench.Needs(path, material, new Place(unit, 1));
            children.Add(new { name = $"L{level}", @static = true, components = new[] { new { type = nameof(MeshRenderer), set = new { Mesh = $"@{path}_{level}", Shared = ModelMaterials.Of(mesh).Select(m => "@" + m) } } } });
            levels.Add(new { Height = (isLarge ? LargeHeights : Heights)[level], Renderers = new[] { $"#L{level}" } });
        }
        var root = new { v = 1, name, @static = true, components = new[] { new { type = nameof(LodGroup), set = new { Levels = levels } } }, children };
        bench.Add(Target.Bundle, path + ".node", JsonSerializer.SerializeToUtf8Bytes(root), nameof(Template));
    }
}
