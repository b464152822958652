using System.Text;

namespace LastCamp.Game.Tests.App;

public sealed class AssetTests : IDisposable
{
    readonly PackedContent content = new();
    readonly TestFolder writable = new();
    readonly TestPeer test;
    GameAssetManager assets = null!;
    PatchManager patches = null!;

    public AssetTests() => test = new TestPeer(content.Path, writable.Path);

    public void Dispose()
    {
        test.Dispose();
        content.Dispose();
        writable.Dispose();
    }

    [Theory]
    [InlineData("View/DamageText/TextDamageManager_SCREENSPACE", "view_damagetext")]
    [InlineData("Gun/M4/M4_Model", "gun_m4_m4_model")]
    [InlineData("Avatar/Role/1001/Body/body01", "avatar_body")]
    [InlineData("Scenes/Models/Textures/rock_01", "scenes_models_textures_rock")]
    [InlineData("Scenes/Models/Textures/rock", "scenes_models_textures_rock")]
    [InlineData("SceneConfig/Map01/Server/cfg", "sceneconfig_map01")]
    [InlineData("SceneConfig/Map01/Client/cfg", "sceneconfig_map01")]
    [InlineData("Ani/ExpressionWave/Wave", "ani_expressionwave_wave")]
    [InlineData("Plain", "")]
    public void An_asset_path_tells_its_bundle(string path, string bundle) => Assert.Equal(bundle, GameAssetManager.GetBundleNameByPath(path));

    [Fact]
    public void Bundles_come_with_what_they_need_and_stay_until_their_last_user_left()
    {
        Pack("shared", "Shared/Stone.txt");
        Pack("view_bag", "View/Bag/Bag.txt", "View/Bag/Slot.txt");
        Pack("view_map", "View/Map/Map.txt");
        Start(("shared", []), ("view_bag", ["shared"]), ("view_map", ["shared"]));
        using Peer.Scope _ = test.Peer.Enter();

        string[] loaded = [];
        GameAssetRequest bag = assets.LoadAsset<TextFile>(["View/Bag/Bag", "View/Bag/Slot", "View/Bag/Bag"], all => loaded = [.. all.Select(a => ((TextFile)a!).Text)]);
        GameAssetRequest map = assets.LoadAsset<TextFile>("View/Map/Map");
        test.Run(10);
        Assert.Equal(["View/Bag/Bag.txt", "View/Bag/Slot.txt"], loaded);
        Assert.Equal([2, 2, 1], Users("view_bag", "shared", "view_map"));

        // Asked for again, it is there at once.
        bool atOnce = false;
        assets.LoadAsset<TextFile>("View/Bag/Bag", _ => atOnce = true).Unload();
        Assert.True(atOnce);

        bag.Unload();
        test.Run(95);
        Assert.Equal([2, 2, 1], Users("view_bag", "shared", "view_map"));
        test.Run(20);
        Assert.Equal([0, 1, 1], Users("view_bag", "shared", "view_map"));
        map.Unload();
        assets.UnloadUnusedAssets();
        Assert.Equal([0, 0, 0], Users("view_bag", "shared", "view_map"));
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void Ten_load_at_once_the_urgent_ones_first()
    {
        string[] names = [.. Enumerable.Range(0, 14).Select(i => $"Gun/G{i}")];
        foreach (string name in names)
            Pack(GameAssetManager.GetBundleNameByPath(name), name + ".txt");
        Start([.. names.Select(n => (GameAssetManager.GetBundleNameByPath(n), Array.Empty<string>()))]);
        using Peer.Scope _ = test.Peer.Enter();
        var order = new List<string>();
        GameAssetRequest Load(int i, LoadPriority priority) =>
            assets.LoadAsset<TextFile>(names[i], all => order.Add($"{i}{(all[0] is null ? " failed" : "")}"), priority);

        for (int i = 0; i < 12; i++)
            Load(i, LoadPriority.Normal);
        Load(12, LoadPriority.Low);
        Load(13, LoadPriority.High);
        Load(11, LoadPriority.High);
        Assert.Equal(4, assets.LoadingAssetsCount);
        GameAssetRequest given = Load(12, LoadPriority.Low);
        given.Unload();
        test.Run(30);
        // The first in the queue never loses its place.
        Assert.Equal(["10", "13", "11", "11", "12"], order[^5..]);
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void A_missing_or_broken_bundle_gives_none_and_says_so()
    {
        content.Add("view_broken", [1, 2, 3]);
        Pack("view_bag", "View/Bag/Bag.txt");
        Start(("view_broken", []), ("view_bag", []));
        using Peer.Scope _ = test.Peer.Enter();
        var answers = new List<bool>();
        assets.LoadAsset<TextFile>(["View/Bag/None", "View/Broken/X", "View/Nowhere/X", "Plain"], all => answers.AddRange(all.Select(a => a is null)));
        test.Run(20);
        Assert.Equal([true, true, true, true], answers);
        Assert.Contains(test.Problems, p => p.Contains("Load asset null:") && p.Contains("View/Bag/None"));
        Assert.Contains(test.Problems, p => p.Contains("BundleName: view_broken") && p.Contains("result: Data"));
        Assert.Contains(test.Problems, p => p.Contains("BundleName: view_nowhere"));
    }

    [Fact]
    public void A_restart_leaves_nothing_behind_and_loads_anew()
    {
        Pack("view_bag", "View/Bag/Bag.txt");
        Start(("view_bag", []));
        using Peer.Scope _ = test.Peer.Enter();
        assets.LoadAsset<TextFile>("View/Bag/Bag", _ => Assert.Fail("The old program is gone."));
        assets.OnRestartGame();
        test.Run(10);
        Assert.Equal((0, 0, 0), (assets.LoadedAssetsCount, assets.LoadingRequestCount, Users("view_bag")[0]));
        assets.StartRoutine(assets.LoadManifest());
        test.Run(3);
        bool there = false;
        assets.LoadAsset<TextFile>("View/Bag/Bag", all => there = all[0] is not null);
        test.Run(10);
        Assert.True(there);
    }

    [Fact]
    public void The_newest_copy_of_a_file_is_read()
    {
        content.Add("ui_main", [1]);
        content.Add("Voices.bnk", [2]);
        Start();
        using Peer.Scope _ = test.Peer.Enter();
        string signed = $"ui_main-{File_Utils.ShortMD5([1])}";
        Assert.EndsWith(Path.Combine("Android", signed + ".dat"), patches.GetSignedFileLocalURL("ui_main", false, true));
        Assert.EndsWith(Path.Combine("Android", $"Voices-{File_Utils.ShortMD5([2])}.bnk.dat"), patches.GetSignedFileLocalURL("Voices.bnk", false, true));
        writable.Write($"Android/{signed}", [1]);
        Assert.Equal(Path.Combine(writable.Path, "Android", signed), patches.GetSignedFileLocalURL("ui_main", false, true));
        Assert.EndsWith(".dat", patches.GetSignedFileLocalURL("ui_main", true, true));
        Assert.Equal("", patches.GetSignedFileLocalURL("unknown", false, true));
    }

    [Fact]
    public void After_a_patch_each_bundle_that_the_cache_lacks_is_fetched_once()
    {
        Pack("view_bag", "View/Bag/Bag.txt");
        Pack("view_map", "View/Map/Map.txt");
        Start(("view_bag", []), ("view_map", []));
        using Peer.Scope _ = test.Peer.Enter();
        string[] stored = [writable.Write("Bundles/view_map/view_map1", ""), writable.Write("Bundles/view_bag/view_bag0", ""), writable.Write("Bundles/gone/gone1", "")];
        string[] patched = ["Voices.bnk", "scenes_models_textures_rock", "view_map", "gamelua64", "view_bag"];
        List<string> told = [];
        RunToEnd(assets.PreLoadAB([.. patched.Select(name => new AssetBundleFileInfo(name, "", 0, ""))], (all, done, share, name) => told.Add($"{done}/{all} {share} {name}")));
        Assert.Equal(["0/2 0 ", "1/2 0.5 view_bag"], told);
        Assert.Equal([true, false, false], stored.Select(File.Exists));
        Assert.Equal([0], Users("view_bag"));
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void Bad_lines_of_the_file_list_are_reported_and_left_out()
    {
        using Peer.Scope _ = test.Peer.Enter();
        string digest = new('0', 64);
        byte[] text = Encoding.UTF8.GetBytes($" a|11|5|{digest} \r\n\n|22|1|{digest}\nb|33\n../x.bnk|44|1|{digest}\na-b|1|1|{digest}\nc|55|much|{digest}\nd|66|7\na|66|7|{digest}");
        var list = new AssetBundleFileManifest(text);
        Assert.Equal($"a|66|7|{digest}", Assert.Single(list.fileInfoDict.Values).ToString());
        Assert.Equal([3, 4, 5, 6, 7, 8], test.Problems.Select(p => int.Parse(p.Split('(', ')')[1])));
    }

    int[] Users(params string[] bundles) => [.. bundles.Select(b => assets.GetLoadedAssetBundle(b)?.referencedCount ?? 0)];

    void Pack(string bundle, params string[] paths) => content.Add(bundle, PackedContent.Bundle(paths));

    /// <summary>Writes the packaged content and starts what reads it.</summary>
    void Start(params (string Name, string[] Needs)[] bundles)
    {
        content.Write(bundles);
        using Peer.Scope _ = test.Peer.Enter();
        var boot = new Node("Boot");
        patches = boot.Add<PatchManager>();
        assets = boot.Add<GameAssetManager>();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
        GameSettings.Instance.ResetFrame();
        RunToEnd(patches.Initialize("http://127.0.0.1/web"));
        RunToEnd(assets.LoadManifest());
        test.Problems.Clear();
    }

    void RunToEnd(System.Collections.IEnumerator routine)
    {
        bool ended = false;
        assets.StartRoutine(Noted());
        test.RunUntil(() => ended);

        System.Collections.IEnumerator Noted()
        {
            yield return routine;
            ended = true;
        }
    }
}
