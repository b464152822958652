using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Builds people: the skeleton that all share, and the parts they are put together from. Each part comes in three levels of detail, in its
/// own colours and in those of an opponent, with a text of the bones each level follows.
/// </summary>
sealed class BodyStep : ContentStep
{
    internal const string Folder = "assets/NAvatar/";

    const string Material = "Materials/Lit", Detailed = "_original";

    /// <summary>The shares of the screen's height at which the next level takes over.</summary>
    static ReadOnlySpan<float> Heights => [0.3f, 0.11f, 0.006f];

    /// <summary>The watched player keeps its finest level longer.</summary>
    static ReadOnlySpan<float> DetailedHeights => [0.12f, 0.05f, 0.006f];

    /// <summary>The code that decides how people look.</summary>
    internal static string[] Figures => [.. Drawing, "tools/ContentBuilder/Models/Bodies", "tools/ContentBuilder/Clips", "src/Engine/Animation"];

    internal override string[] Code => Figures;

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below(Folder, PropStep.Ending);

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        string path = Workbench.AssetPath(unit), name = path[(path.LastIndexOf('/') + 1)..];
        if (source["generator"]?.Text == "Skeleton")
        {
            bench.Add(Target.Bundle, path + ".node", JsonSerializer.SerializeToUtf8Bytes(SkeletonTemplate.Make(name, path)), nameof(Template));
            bench.Needs(path, path, new Place(unit, 1));
            return;
        }

        var levels = new List<object>();
        for (int level = 0; level < Heights.Length; level++)
        {
            var recipe = new Recipe(source);
            if (Mesh(recipe, level, enemy: false) is not { } own || Mesh(new Recipe(source), level, enemy: true) is not { } other)
                return;
            if (level == 0)
                recipe.Close();
            bench.Add(Target.Bundle, $"{path}/L{level}.mesh", own.Write());
            bench.Add(Target.Bundle, $"{path}/E{level}.mesh", other.Write());
            levels.Add(new { materials = new[] { Material[(Material.IndexOf('/') + 1)..] }, bones = own.BoneNames, rootbone = Body.Names[Body.Hips] });
        }
        foreach (string version in (ReadOnlySpan<string>)["", Detailed])
        {
            bench.Add(Target.Bundle, $"{path}{version}.node", JsonSerializer.SerializeToUtf8Bytes(Part(path, name + version, version == "" ? Heights : DetailedHeights)), nameof(Template));
            bench.Add(Target.Bundle, $"{path}{version}.txt", JsonSerializer.SerializeToUtf8Bytes(levels));
            bench.Needs(path + version, Material, new Place(unit, 1));
            bench.Needs(path + version, $"{path}/L0", new Place(unit, 1));
        }
    }

    static Mesh? Mesh(Recipe recipe, int level, bool enemy)
    {
        var sketch = new Sketch(recipe.Seed, level);
        if (!Figure.Draw(sketch, recipe, enemy))
            return null;
        Mesh mesh = sketch.ToMesh($"L{level}");
        // Only the bones that move something.
        int[] used = [.. mesh.Weights.SelectMany(static w => new int[] { w.First, w.Second }).Distinct().Order()];
        mesh.Weights = Array.ConvertAll(mesh.Weights, w => new BoneUse((byte)Array.IndexOf(used, w.First), (byte)Array.IndexOf(used, w.Second), w.Weight));
        mesh.BoneNames = Array.ConvertAll(used, HangingBones.Name);
        mesh.Binds = Array.ConvertAll(used, static b => HangingBones.World(b) is var at ? M4.Place(at.At, at.Turn, V3.One).Inverse() : default);
        return mesh;
    }

    static object Part(string path, string name, ReadOnlySpan<float> heights)
    {
        var levels = new List<object>();
        var children = new List<object>();
        for (int i = 0; i < heights.Length; i++)
        {
            children.Add(new { name = $"L{i}", layer = (int)ELayer.Player, components = new[] { new { type = nameof(SkinnedRenderer), set = new { Mesh = $"@{path}/L{i}", Shared = new[] { "@" + Material } } } } });
            levels.Add(new { Height = heights[i], Renderers = new[] { $"#L{i}" } });
        }
        string[] Meshes(string kind, int count) => [.. Enumerable.Range(0, count).Select(i => $"@{path}/{kind}{i}")];
        var team = new { Levels = Enumerable.Range(0, heights.Length).Select(i => $"#L{i}"), Own = Meshes("L", heights.Length), Enemy = Meshes("E", heights.Length) };
        return new
        {
            v = 1,
            name,
            layer = (int)ELayer.Player,
            components = new object[] { new { type = nameof(LodGroup), set = new { Levels = levels } }, new { type = nameof(TeamColors), set = team } },
            children,
        };
    }
}
