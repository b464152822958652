/*
 * Writes a content folder in which battles can be played on a small map. The constructor copies
 * the bundles listed in the shipped index except those of the Quarry, adds a scene bundle and a
 * map bundle made from the JSON below, and then has PackedContent write the whole with its index.
 * The navigation data is baked from the same colliders that the map bundle carries, so walls and
 * ways agree. Dispose removes nothing itself but hands over to PackedContent.
 */
using LastCamp.Game.Tests.App;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Battle;

/// <summary>
/// The shipped content with a small map in the place of the Quarry: a flat yard behind walls with spawn points for both camps, a block to
/// hide behind, a road, a rack with a gun, and places for a player and a dummy.
/// </summary>
public sealed class MapPack : IDisposable
{
    /// <summary>
    /// Used in asset paths and bundle names alike, so the game finds the yard where it looks for
    /// the Quarry.
    /// </summary>
    const string Map = "Quarry";

    readonly PackedContent content = new();

    public MapPack()
    {
        string shipped = Tables.Packaged;
        var names = new List<string>();
        // The bundle name stands before the first "|". Names with "quarry" in any case are left
        // out, so that the shipped map does not meet the one added below. Single makes the
        // constructor fail when there is not exactly one index.
        foreach (string line in File.ReadAllLines(Directory.GetFiles(Path.Combine(shipped, "Android"), "assetbundlefiles-*").Single()))
        {
            string[] parts = line.Split('|');
            // Sounds lie there as plain files.
            if (parts[0] is AssetBundleConst.AssetBundleFolder || parts[0].Contains('.') || parts[0].Contains("quarry", StringComparison.OrdinalIgnoreCase))
                continue;
            // Each bundle has to be noted here and added to the content; the index written at the
            // end is made from these names.
            names.Add(parts[0]);
            content.Add(parts[0], File.ReadAllBytes(Directory.GetFiles(Path.Combine(shipped, "Android"), parts[0] + "-*.dat").Single()));
        }
        Add(($"Scene/Server/{Map}.scene", "Scene", Bytes(Scene())));
        // All four assets go into one bundle, which is named after the first path, that of the
        // colliders.
        Add(($"SceneConfig/{Map}/Colliders.node", "Template", Bytes(Colliders)),
            ($"SceneConfig/{Map}/{Map}_NavMesh.node", "Template", Bytes($$$"""
                {"v":1,"name":"Ways","components":[{"type":"NavMeshSceneInstance","set":{"NavMeshData":"@SceneConfig/{{{Map}}}/{{{Map}}}_Ways"}}]}
                """)),
            ($"SceneConfig/{Map}/{Map}_Ways.nav", "NavData", Ways()),
            ($"SceneConfig/{Map}/{Map}_Materials.xml", "TextFile", Bytes("<Materials/>")));
        // Headless battles need no pictures, but the skeleton's state machine names its clips.
        content.Write([.. names.Select(n => (n, n == "navatar_c1" ? new[] { "ani_c1" } : []))]);
        Directory.CreateDirectory(Path.Combine(Folder, "ServerOnly"));
        File.Copy(Path.Combine(shipped, "ServerOnly/config.txt"), Path.Combine(Folder, "ServerOnly/config.txt"));
        File.Copy(Path.Combine(shipped, "Resources.pak"), Path.Combine(Folder, "Resources.pak"));

        // Packs the assets into one zip with an index.json that names each of them. The first
        // asset decides both the bundle's name and whether it is marked as a scene.
        void Add(params (string Path, string Type, byte[] Bytes)[] assets)
        {
            string name = GameAssetManager.GetBundleNameByPath(Path.ChangeExtension(assets[0].Path, null));
            string index = string.Join(",", assets.Select(a => $$"""{"path":"{{a.Path}}","type":"{{a.Type}}","entry":"{{a.Path}}"}"""));
            names.Add(name);
            content.Add(name, PackedContent.Zip([.. assets.Select(a => (a.Path, a.Bytes)),
                ("index.json", Bytes($$"""{"scene":{{(assets[0].Type == "Scene" ? "true" : "false")}},"assets":[{{index}}]}"""))]));
        }
    }

    public string Folder => content.Path;

    public void Dispose() => content.Dispose();

    /// <summary>
    /// Boxes are given by centre and size. The ground is 1 high around y -0.5, so its top lies at
    /// 0; the walls stand at 70 and 130 on both axes.
    /// </summary>
    static string Colliders { get; } = $$"""
        {"v":1,"name":"Colliders","children":[
          {{Box("Ground", 100, -0.5f, 100, 200, 1, 200)}},
          {{Box("West", 70, 2, 100, 1, 6, 60)}}, {{Box("East", 130, 2, 100, 1, 6, 60)}},
          {{Box("South", 100, 2, 70, 60, 6, 1)}}, {{Box("North", 100, 2, 130, 60, 6, 1)}},
          {{Box("Block", 111, 1, 100, 2, 3, 6)}}]}
        """;

    /// <summary>
    /// Formatted invariantly, because a culture with decimal commas would turn -0.5 into two JSON
    /// numbers.
    /// </summary>
    static string Box(string name, float x, float y, float z, float width, float height, float depth) => FormattableString.Invariant(
        $$$"""{"name":"{{{name}}}","layer":20,"static":true,"pos":[{{{x}}},{{{y}}},{{{z}}}],"components":[{"type":"BoxCollider","set":{"Size":[{{{width}}},{{{height}}},{{{depth}}}]}}]}""");

    static byte[] Bytes(string text) => System.Text.Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// Puts a copy of the colliders into a peer of its own and bakes them there. The copy must
    /// exist before Bake runs.
    /// </summary>
    static byte[] Ways()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Template.Read(Colliders, "Colliders")!.Copy();
        return NavBaker.Bake().Write();
    }

    static string Scene()
    {
        var roots = new List<string>();
        // Eight places for each camp, at z 93, 95 and so on up to 107. Blue stands at x 80 and red
        // at 120, turned opposite ways.
        for (int i = 0; i < 8; i++)
        {
            roots.Add(Marker($"BornPoint_Blue_{i + 1}", "BornPoint", 80, 93 + 2 * i, 90));
            roots.Add(Marker($"BornPoint_Red_{i + 1}", "BornPoint", 120, 93 + 2 * i, 270));
        }
        // The points are listed with "2" before "1", so the order in the file differs from the
        // order of their names.
        roots.Add("""{"name":"Road","tag":"Road","children":[{"name":"2","pos":[100,0,100],"components":[{"type":"PatrolPosDisplay"}]},{"name":"1","pos":[90,0,100],"components":[{"type":"PatrolPosDisplay"}]}]}""");
        roots.Add("""{"name":"Rack","pos":[100,1,90],"components":[{"type":"GunDisplay"}]}""");
        roots.Add("""{"name":"Me","pos":[90,0,110],"components":[{"type":"PlayerDisplay","set":{"isMyPlayer":true,"ctrlType":"keyBordCtrl"}}]}""");
        roots.Add("""{"name":"Dummy","pos":[100,0,110],"euler":[0,40,0],"components":[{"type":"PlayerDisplay","set":{"camp":2}}]}""");
        return $"[{string.Join(",\n", roots)}]";
    }

    static string Marker(string name, string tag, int x, int z, int yaw) =>
        $$"""{"name":"{{name}}","tag":"{{tag}}","pos":[{{x}},0,{{z}}],"euler":[0,{{yaw}},0]}""";
}
