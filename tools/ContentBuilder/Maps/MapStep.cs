using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Builds a map out of "map.json" and "terrain.json": the scenes for players and for the battle server, the colliders, the walkable
/// ground, the list of the ground's pictures and the mini-map.
/// </summary>
sealed class MapStep(MapLook? look = null) : ContentStep
{
    const string Folder = "maps/";

    internal override string[] Code =>
    [
        .. Drawing, "tools/ContentBuilder/Maps", "tools/ContentBuilder/Models", "tools/ContentBuilder/Steps/TemplateParts.cs",
        "src/Engine/Physics", "src/Engine/Navigation", "src/Engine/Assets", "src/Engine/Rendering/PackedMesh.cs",
        "src/Game/World/Objects", "src/Game/World/Markers", "src/Game/Bots/NavMeshSceneInstance.cs", "src/Game/Bots/PatrolPosDisplay.cs",
    ];

    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below(Folder, "/map.json").Select(f => f[..f.LastIndexOf('/')]);

    internal override void Build(string unit, Workbench bench)
    {
        string map = unit[Folder.Length..];
        ComponentTypes.Register(typeof(ExcelData).Assembly);
        if (Source($"{unit}/map.json", bench) is not { } source || MapReader.Read(source, name => Source($"{unit}/{name}.json", bench)) is not { } root)
            return;
        Ground? ground = bench.Find($"{unit}/terrain.json") is { } shape ? new Ground(shape, root.Children) : null;
        Terrain? terrain = ground?.ToTerrain();
        var build = new MapBuild(bench, map, terrain, ground);
        build.PlaceAll(root);
        if (build.IsWide)
            new PlaceRules(root, build.Loot, bench).Check();
        root.Children.AddRange(build.Loot.ToNodes(source));
        if (ground is not null)
            AddGround(ground, terrain!, build, root, map, bench);

        NavData ways = new MapTrial(root, build, terrain, ground).Run();
        root.Children.AddRange([.. build.Chunks(source, isLit: look is null), .. build.Effects, build.Occluders(source)]);
        // On wide maps cliffs would count as gaps; they have no holes in their ground.
        if (terrain is not null && !build.IsWide)
            new Leaks(terrain, ground!.Corner).Check(ways, build.Built, source);
        UniqueNames.Give(root);
        var colliders = new MapNode { At = source, Name = "Colliders", Children = build.Colliders };
        UniqueNames.Give(colliders);
        AddScene($"Scene/Battle/{map}", root, isServer: false, bench);
        AddScene($"Scene/Server/{map}", root, isServer: true, bench);
        AddTemplate($"{build.Folder}/Colliders", colliders, bench);

        bench.Add(Target.Bundle, $"{build.Folder}/{map}.nav", ways.Write());
        var walk = new MapNode { At = source, Name = $"{map}_NavMesh" };
        walk.Components.Add(walk.Component(nameof(NavMeshSceneInstance), (nameof(NavMeshSceneInstance.NavMeshData), $"@{build.Folder}/{map}")));
        AddTemplate($"{build.Folder}/{map}_NavMesh", walk, bench);
        if (map == "TrainingMap")
            AddTemplate($"SceneConfig/NavMesh/{map}_NavMesh", walk, bench);
        if (MiniMap.Find(map, bench) is not { } view)
            return;
        look?.Invoke(view, build, ways, ground, terrain);
        bench.Add(Target.Bundle, $"{view.Asset}.png", view.Draw(build, ground, terrain).Png());
    }

    static SourceValue? Source(string file, Workbench bench) =>
        bench.Find(file) is { } found ? SourceMerge.Resolve(found, path => bench.Find($"assets/{path}.node")) : null;

    static void AddGround(Ground ground, Terrain terrain, MapBuild build, MapNode root, string map, Workbench bench)
    {
        string own = $"{build.Folder}/{map}", material = $"{build.Folder}/Ground";
        bench.Add(Target.Bundle, own + ".terrain", terrain.Write());
        bench.Add(Target.Bundle, $"{own}_Control.png", ground.Cover.ToPicture().Png());
        bench.Add(Target.Bundle, material + ".material", """{"shader":"Project/Ground"}"""u8.ToArray());
        var list = new StringBuilder($"<Materials>\n  <Material name=\"Ground\">\n    <Texture name=\"_Control\" path=\"{own}_Control\"/>\n");
        string[] layers = ["Grass", "Sand_Track", "Stone", "Sand"];
        for (int i = 0; i < layers.Length; i++)
        {
            // Steps sound by the words in these names.
            string picture = $"{build.Folder}/Ground_{layers[i]}";
            list.Append($"    <Texture name=\"_Splat{i}\" path=\"{picture}\"/>\n");
            bench.Add(Target.Bundle, picture + ".png", Ground.Sample(i).Png());
        }
        bench.Add(Target.Bundle, $"{own}_Materials.xml", Encoding.UTF8.GetBytes(list.Append("  </Material>\n</Materials>\n").ToString()));
        var node = new MapNode { At = root.At, Name = "Ground", Tag = TagHelper.Terrain, Layer = (int)ELayer.Terrain, Static = true, Place = ground.Corner };
        node.Components.Add(node.Component(nameof(TerrainCollider), ("Terrain", "@" + own)));
        node.Components.Add(node.Component(nameof(TerrainRenderer), ("Terrain", "@" + own), ("Grass", ground.Grass), ("Water", ground.Water), ("Haze", ground.Haze), ("Shared", (string[])["@" + material])));
        build.Colliders.Add(node);
    }

    static void AddScene(string path, MapNode root, bool isServer, Workbench bench)
    {
        var roots = new List<SourceValue>();
        foreach (MapNode child in root.Children)
        {
            if (!isServer)
                roots.Add(child.ToSource());
            else if (ServerScene.Without(child) is { } bare)
                roots.Add(bare.ToSource());
        }
        var parts = new TemplateParts(bench, "assets/" + path);
        List<SourceValue> known = roots.ConvertAll(parts.Known);
        bench.Add(Target.Bundle, path + ".scene", SourceWriter.Write(new SourceValue(known, root.At.File, root.At.Line)), "Scene");
    }

    static void AddTemplate(string path, MapNode node, Workbench bench)
    {
        SourceValue known = new TemplateParts(bench, "assets/" + path).Known(node.ToSource());
        bench.Add(Target.Bundle, path + ".node", SourceWriter.Write(known), nameof(Template));
    }
}
