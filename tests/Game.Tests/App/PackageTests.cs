using System.Collections;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.App;

/// <summary>What players can fetch together, out of the shipped tables and bundles.</summary>
public class PackageTests
{
    const int Kestrel = 201101000, Wasp = 201501000, RookOutfit = 101010001;

    [Fact]
    public void Packages_hold_what_the_player_has_and_what_the_tables_put_into_them()
    {
        using TestPeer test = Start();
        using Peer.Scope _ = test.Peer.Enter();
        GameAssetManager assets = GameAssetManager.Instance!;
        PlayerDataManager player = PlayerDataManager.Instance;
        player.SetWeaponData(Kestrel, [Kestrel, Wasp]);
        player.SetCharacterData1(101010000, RookOutfit);
        player.AddCharacterData2(101010000, [RookOutfit]);
        DownloadManager packages = DownloadManager.Instance!;
        packages.Init();

        string[] worn = assets.GetTotalDependencies(1, DownloadType.Package)!, owned = assets.GetTotalDependencies(2, DownloadType.Package)!;
        Assert.Contains("gun_ar_kestrel_kestrel", worn);
        Assert.Equal(worn.Length, worn.Distinct().Count());
        Assert.Equal(["gun_smg_wasp_wasp"], owned.Except(worn));
        Assert.Equal([], assets.GetTotalDependencies(5, DownloadType.Package)!);
        Assert.Contains("maps_island", assets.GetTotalDependencies(11, DownloadType.Package)!);
        Assert.False(assets.NeedDownload(11, DownloadType.Package));
        Assert.Equal(assets.GetTotalSize(1, DownloadType.Scene), assets.GetFileSize(1, DownloadType.Scene));
        Assert.True(assets.GetTotalSize(1, DownloadType.Scene) > 1_000_000);

        player.SetWeaponData(Wasp, [Wasp]);
        player.UpdateEquipData();
        Assert.Contains("gun_smg_wasp_wasp", assets.GetTotalDependencies(1, DownloadType.Package)!);
        Assert.Empty(test.Problems);
        Assert.Null(assets.GetTotalDependencies(99, DownloadType.Package));
        Assert.Contains("99", Assert.Single(test.Problems));
    }

    [Fact]
    public void Parts_of_outfits_load_ahead_and_are_let_go_together()
    {
        using TestPeer test = Start();
        using Peer.Scope _ = test.Peer.Enter();
        PreLoadManager ahead = PreLoadManager.Instance;
        ahead.addAvatar("C1", isNewAvatar: true);
        ahead.addAvatar("C1_hair_1", isNewAvatar: true);
        RunToEnd(test, ahead.ReLoadAllData(0.4f));
        Assert.Equal(1, ahead.loadProgress);
        Assert.Same(ahead, PreLoadManager.Instance);
        GameAssetManager.Instance!.UnloadUnusedAssets();
        Assert.Equal(0, GameAssetManager.Instance.LoadedAssetsCount);
    }

    static TestPeer Start()
    {
        TestPeer test = Tables.From(Tables.Shipped);
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(GameMain).Assembly);
        var boot = new Node("Boot");
        PatchManager patches = boot.Add<PatchManager>();
        GameAssetManager assets = boot.Add<GameAssetManager>();
        boot.Add<DownloadManager>();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
        RunToEnd(test, patches.Initialize(""));
        RunToEnd(test, assets.LoadManifest());
        RunToEnd(test, assets.LoadDownloadConfigData());
        return test;
    }

    static void RunToEnd(TestPeer test, IEnumerator routine)
    {
        Routine running = PatchManager.Instance!.StartRoutine(routine);
        test.RunUntil(() => running.Done);
    }
}
