using System.Security.Cryptography;
using System.Text;
using LastCamp.Engine;
using LastCamp.Engine.Tests;
using LastCamp.Game.App;
using LastCamp.Game.GameData;
using LastCamp.Game.Net;
using LastCamp.Game.Tests.App;
using LastCamp.Game.Tests.GameData;
using LastCamp.Game.Tests.Ui;

namespace LastCamp.Service.Tests;

/// <summary>A player whose game has other tables than the camp.</summary>
public sealed class OtherContentTests : IDisposable
{
    const string Old = "*Download^10^", New = "*Download^11^";

    readonly ECDsa makers = ECDsa.Create(ECCurve.NamedCurves.nistP256), strangers = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    readonly TestFolder content = new();

    public void Dispose()
    {
        makers.Dispose();
        strangers.Dispose();
        content.Dispose();
    }

    /// <summary>The camp may also be where this game has all its content from, and have published more since it started.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_game_gets_the_tables_of_the_camp_and_enters(bool isUsualSource)
    {
        Publish(makers);
        await using TestCamp camp = await TestCamp.OpenWith(content.Path);
        using var player = new Sitting(first: Trust, hasCompany: true);
        using Peer.Scope _ = player.Enter();
        if (isUsualSource)
            GameSettings.Instance.WebPath = $"http://127.0.0.1:{camp.Port}";
        Knock(player, camp);
        player.Click("Get it");
        player.WaitUntil(static () => Sitting.IsOpen("Lobby"));
        Assert.Contains(New, ExcelData.cacheData);
        Assert.Contains("Ada is here", camp.Log);
    }

    [Fact]
    public async Task What_strangers_have_signed_is_not_played()
    {
        Publish(strangers);
        await using TestCamp camp = await TestCamp.OpenWith(content.Path);
        using var player = new Sitting(first: Trust, hasCompany: true);
        using Peer.Scope _ = player.Enter();
        Knock(player, camp);
        player.Click("Get it");
        player.WaitUntil(static () => ShippedGame.Dialog.Length > 0);
        player.Press(Key.Escape);
        // The same question again would lead nowhere.
        string own = BattleVersion.Number(BattleVersion.Name), there = BattleVersion.Number(camp.Version);
        player.WaitUntil(() => Sitting.IsOpen("Connect") && Sitting.Says($"You have version {own}, this camp has {there}. Get the newest one. If you have it, the camp needs it, too."));
        Assert.Contains($"Ada can't come in: that game has version {own}, this camp {there}", camp.Log);
        Assert.Contains(Old, ExcelData.cacheData);
        Assert.False(Sitting.IsOpen("Dialog"));
    }

    void Trust()
    {
        ComponentTypes.Register(typeof(GameMain).Assembly);
        GameSettings.Instance.contentKey = makers.ExportSubjectPublicKeyInfoPem();
    }

    static void Knock(Sitting player, TestCamp camp)
    {
        player.Type("Ada");
        player.Click("Connect to a server");
        player.WaitFor("Connect");
        player.Type($"127.0.0.1:{camp.Port}");
        player.Press(Key.Enter);
        player.WaitFor("Dialog");
    }

    /// <summary>The shipped content with one changed table, signed by somebody, as a camp has and offers it.</summary>
    void Publish(ECDsa key)
    {
        string tables = Tables.Shipped.Replace(Old, New), signed = Path.Combine(Tables.Packaged, AssetBundleConst.platform);
        var files = new AssetBundleFileManifest(File.ReadAllBytes(Directory.GetFiles(signed, $"{AssetBundleConst.AssetBundleFiles}-*").Single())).fileInfoDict;
        using var web = new TestServer();
        Change("config.txt", Encoding.UTF8.GetBytes(tables));
        PackedContent.Offer(web, key, Encoding.UTF8.GetBytes(string.Concat(files.Values.Select(static file => $"{file}\n"))));
        foreach ((string path, byte[] bytes) in web.Files)
            content.Write(path.Replace("/web/", "Web/"), bytes);
        string info = $"{AssetBundleConst.platform}/{AssetBundleConst.AssetBundleBuildInfo}";
        content.Write($"Packaged/{info}", File.ReadAllBytes(Path.Combine(content.Path, "Web", info)));
        content.Write("Packaged/ServerOnly/config.txt", tables);

        void Change(string name, byte[] bytes)
        {
            files[name] = AssetBundleFileInfo.Of(name, bytes);
            web.Files[PackedContent.Root + files[name].signedFileName] = bytes;
        }
    }
}
