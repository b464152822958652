using System.Security.Cryptography;
using System.Text;
using LastCamp.Game.Tests.GameData;
using LastCamp.Game.Tests.Ui;

namespace LastCamp.Game.Tests.App;

/// <summary>The real game finds a newer build on its content server.</summary>
public sealed class NewBuildTests : IDisposable
{
    readonly ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    readonly TestServer server = new();
    readonly TestFolder home = new();
    readonly Dictionary<string, byte[]> changed = [];

    public void Dispose()
    {
        server.Dispose();
        home.Dispose();
        key.Dispose();
    }

    [Fact]
    public void A_changed_script_table_and_map_reach_the_running_game_by_a_restart()
    {
        using var game = new ShippedGame(home.Path);
        using Peer.Scope _ = game.Enter();
        Connect();
        Assert.True(GameMain.Launch());
        game.RunUntil(() => ShippedGame.IsOpen("Login"));
        Assert.Equal(["GET /web/Android__VersionList.json "], server.Requests);
        Assert.Equal(100, ExcelData.Character[101020000].HP);

        Change("gamelua64", zip => PackedContent.Edit(zip, "service/Match.lua", text => text + "\nMatchService.news = 'fresh'"));
        Change("config.txt", bytes => Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(bytes).Replace("*Download^10^", "*Download^11^")));
        Change("sceneconfig_trainingmap", zip => PackedContent.Edit(zip, "SceneConfig/TrainingMap/TrainingMap_Materials.xml", static text => text.Replace("<Materials", "<!-- new --><Materials")));
        Offer();
        GameMain.Instance!.Restart();
        game.RunUntil(() => GameMain.Instance.IsRunning && ShippedGame.IsOpen("Login"));

        Assert.Equal("fresh", ShippedGame.Lua!.Get("MatchService.news").Text);
        Assert.Contains("*Download^11^", ExcelData.cacheData);
        TextFile? materials = null;
        GameAssetManager.Instance!.LoadAsset<TextFile>("SceneConfig/TrainingMap/TrainingMap_Materials", all => materials = (TextFile?)all[0]);
        game.RunUntil(() => materials is not null);
        Assert.Contains("<!-- new -->", materials!.Text);
        string[] asked = [.. server.Requests.Select(static r => Path.GetFileName(r.Split(' ')[1]).Split('-')[0]).Distinct().Order(StringComparer.Ordinal)];
        Assert.Equal(["Android__VersionList.json", "assetbundlefiles", "config", "gamelua64", "sceneconfig_trainingmap"], asked);
    }

    [Fact]
    public void A_large_update_asks_first_and_a_broken_one_lets_the_player_go_on()
    {
        changed["news"] = new byte[60 << 20];
        Change(AssetBundleConst.AssetBundleDefaultLists, zip => PackedContent.Edit(zip, "Assets/DefaultDownloadList.asset", static text => text.Replace("\"abNameList\":[", "\"abNameList\":[\"news\",")));
        Offer();
        using var game = new ShippedGame(home.Path);
        using Peer.Scope _ = game.Enter();
        Connect();
        Assert.True(GameMain.Launch());
        game.RunUntil(() => ShippedGame.Dialog != "");
        string old = PatchManager.Instance!.Digest;
        Assert.Contains("60 MB", ShippedGame.Dialog);
        server.Fault = static path => path.Contains("news") ? ServerFault.Overloaded : ServerFault.None;
        game.Press(Key.Enter);
        game.RunUntil(() => ShippedGame.Dialog.Contains("broke off"));
        game.Press(Key.Escape);
        game.RunUntil(() => ShippedGame.IsOpen("Login"));
        Assert.Equal(old, PatchManager.Instance.Digest);
    }

    [Fact]
    public void The_card_of_a_missing_map_fetches_it_and_can_be_stopped()
    {
        using var packaged = new TestFolder();
        foreach (string file in Directory.GetFiles(Tables.Packaged, "*", SearchOption.AllDirectories).Where(static f => !f.Contains("maps_trainingmap")))
            packaged.Write(Path.GetRelativePath(Tables.Packaged, file), File.ReadAllBytes(file));
        Change("maps_trainingmap", static map => map);
        Offer();
        using var player = new Sitting(packaged.Path, Connect);
        using Peer.Scope _ = player.Enter();
        player.Press(Key.Enter, "Lobby");
        player.Press(Key.M, "Match");
        long size = new FileInfo(Shipped("maps_trainingmap")).Length;
        string whole = $"Get the map: {Megabytes(size)}", half = Megabytes(size - size / 2);
        Assert.True(Sitting.Says(whole));

        server.Fault = static path => path.Contains("maps_") ? ServerFault.Stalls : ServerFault.None;
        player.Click(whole);
        player.WaitUntil(() => Sitting.Says($"{half} left"));
        player.Click("Stop");
        Assert.True(Sitting.Says($"Get the map: {half}"));

        server.Fault = static _ => ServerFault.None;
        player.Click("Get it");
        player.WaitUntil(static () => Sitting.Says("Start"));
        player.Click("Start");
        player.WaitFor("HUD");
        Assert.Equal(2, server.Requests.Count(static r => r.Contains("maps_trainingmap")));
        Assert.EndsWith("-", server.Requests.Last(static r => r.Contains("maps_trainingmap")));
    }

    static string Megabytes(long bytes) => $"{(bytes + (1 << 20) - 1) >> 20} MB";

    void Connect()
    {
        ComponentTypes.Register(typeof(GameMain).Assembly);
        GameSettings settings = GameSettings.Instance;
        (settings.isLoadRemoteAsset, settings.WebPath, settings.contentKey) = (true, server.Url.TrimEnd('/'), key.ExportSubjectPublicKeyInfoPem());
    }

    static string Shipped(string name) => Directory.GetFiles(Path.Combine(Tables.Packaged, "Android"), $"{Path.GetFileNameWithoutExtension(name)}-*{Path.GetExtension(name)}.dat").Single();

    void Change(string name, Func<byte[], byte[]> change) => changed[name] = change(File.ReadAllBytes(Shipped(name)));

    /// <summary>Offers the shipped build with what was changed.</summary>
    void Offer()
    {
        var files = new AssetBundleFileManifest(File.ReadAllBytes(Shipped(AssetBundleConst.AssetBundleFiles))).fileInfoDict;
        foreach ((string name, byte[] bytes) in changed)
        {
            files[name] = AssetBundleFileInfo.Of(name, bytes);
            server.Files[PackedContent.Root + files[name].signedFileName] = bytes;
        }
        PackedContent.Offer(server, key, Encoding.UTF8.GetBytes(string.Concat(files.Values.Select(static f => $"{f}\n"))));
    }
}
