using System.Collections;
using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Tests.App;

/// <summary>Whatever happens to an update, the next start has the old content or the new one, whole.</summary>
public sealed class UpdateTests : IDisposable
{
    readonly ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    readonly PackedContent packaged = Build(1), next = Build(2);
    readonly TestFolder homes = new();
    TestServer server = new();
    TimeSpan patience = Patient;
    string home;

    static TimeSpan Patient => TimeSpan.FromSeconds(30);

    public UpdateTests()
    {
        packaged.Write();
        next.Offer(server, key);
        home = NewHome();
    }

    public void Dispose()
    {
        server.Dispose();
        packaged.Dispose();
        next.Dispose();
        homes.Dispose();
        key.Dispose();
    }

    [Fact]
    public void Only_what_changed_is_fetched_and_only_what_everybody_needs()
    {
        Assert.Equal(DownloadFault.None, Start().Fault);
        Assert.Equal(["defaultdownloadlist", "horn", "map", "news_2", "shop"], Fetched().Select(f => f.Name.Split('-')[0]).Order());
        Assert.Equal(next.Digest, Played());
        MendServer();
        Start();
        Assert.Empty(server.Requests);
    }

    [Fact]
    public void A_stopped_update_does_not_pass_for_a_whole_one()
    {
        server.Fault = static path => path.Contains("map-") ? ServerFault.Stalls : ServerFault.None;
        (DownloadFault told, _) = Run(StopHalfway, null, null, null);
        Assert.Equal(DownloadFault.Connection, told);
        Assert.Equal(packaged.Digest, Played());

        IEnumerator StopHalfway(PatchManager patches)
        {
            yield return patches.InitializePatch(new AssetBundleBuildInfo("", next.Digest));
            yield return patches.UpdatePatch(request =>
            {
                if (request.LoadedBytes > 50_000)
                    patches.StopAll();
            });
        }
    }

    [Fact]
    public void Whoever_waits_for_a_map_hears_that_a_broken_link_has_ended_its_download()
    {
        Start();
        server.Fault = static path => path.Contains("island-") ? ServerFault.Stalls : ServerFault.None;
        DownloadFault? told = null;
        Run(Island, null, null, null);
        Assert.Equal(DownloadFault.Connection, told);

        IEnumerator Island(PatchManager patches)
        {
            patches.Download(1, DownloadType.Scene, [PackedContent.OnDemand + "island"], null, ended => told = ended.Fault);
            yield return null;
            patches.BreakOff();
        }
    }

    [Fact]
    public void Developers_take_the_newest_build_unasked()
    {
        Run(static patches => patches.TakeNewest(), null, null, null);
        Assert.Equal(next.Digest, Played());
    }

    [Fact]
    public void Killed_before_any_change_of_the_disk_it_goes_on_with_every_byte_that_was_there()
    {
        int steps = 0;
        for (bool killed = true; killed; steps++)
        {
            home = NewHome();
            int left = steps, cuts = 2;
            killed = false;
            server.Fault = path => path.Contains("map-") && --cuts >= 0 ? ServerFault.Cuts : ServerFault.None;
            Start(patches => patches.Folder.Changing = path =>
            {
                if (Interlocked.Decrement(ref left) >= 0)
                    return;
                // Small files are written in one go: the program may end in the middle of that.
                if (!killed && path.EndsWith(".new"))
                    File.WriteAllBytes(path, [1, 2, 3]);
                killed = true;
                throw new InvalidOperationException("killed");
            }, until: () => killed);

            string played = Played();
            Assert.Contains(played, new[] { packaged.Digest, next.Digest });
            long there = Needed().Sum(file => Length("Android", file) + Length("assetbundlestemp", file));
            MendServer();
            Start();
            Assert.Equal(next.Digest, Played());
            // A last piece may have arrived after the count.
            Assert.InRange(Fetched().Sum(file => file.Bytes), 0, Needed().Sum(file => server.Files[PackedContent.Root + file].Length) - there);
            Assert.Equal(Needed().Length + 2, Directory.GetFiles(Path.Combine(home, "Android")).Length);
            Assert.Empty(Directory.GetFiles(Path.Combine(home, "assetbundlestemp")));
        }
        Assert.InRange(steps, 12, 40);
    }

    [Theory]
    [InlineData(ServerFault.Cuts, DownloadFault.Connection)]
    [InlineData(ServerFault.Stalls, DownloadFault.Connection)]
    [InlineData(ServerFault.Silent, DownloadFault.Connection)]
    [InlineData(ServerFault.Trickles, DownloadFault.Connection)]
    [InlineData(ServerFault.Overloaded, DownloadFault.Connection)]
    [InlineData(ServerFault.LoginPage, DownloadFault.Connection)]
    [InlineData(ServerFault.AltersBytes, DownloadFault.Forged)]
    [InlineData(ServerFault.NoRanges, DownloadFault.None)]
    [InlineData(ServerFault.FalseRanges, DownloadFault.None)]
    [InlineData(ServerFault.Endless, DownloadFault.None)]
    public void A_bad_server_costs_time_but_no_content(ServerFault fault, DownloadFault told)
    {
        // An earlier try had got half of the map.
        string map = Needed().Single(file => file.StartsWith("map-"));
        byte[] whole = server.Files[PackedContent.Root + map];
        Directory.CreateDirectory(Path.Combine(home, "assetbundlestemp"));
        File.WriteAllBytes(Path.Combine(home, "assetbundlestemp", map), whole[..(whole.Length / 2)]);

        server.Fault = path => path.Contains("assetbundlefiles") || path.Contains("defaultdownloadlist") ? ServerFault.None : fault;
        if (fault is ServerFault.Stalls or ServerFault.Silent or ServerFault.Trickles)
            patience = TimeSpan.FromMilliseconds(200);
        Assert.Equal(told, Start().Fault);
        patience = Patient;
        Assert.Equal(told == DownloadFault.None ? next.Digest : packaged.Digest, Played());
        long there = Length("assetbundlestemp", map);
        MendServer();
        Start();
        Assert.Equal(next.Digest, Played());
        if (told == DownloadFault.Connection)
            Assert.InRange(Fetched().Single(file => file.Name == map).Bytes, 1, whole.Length - there);
    }

    [Theory]
    [InlineData("Android", "map-", "cut")]
    [InlineData("Android", "map-", "altered")]
    [InlineData("Android", "defaultdownloadlist-", "deleted")]
    [InlineData("Android", "assetbundlefiles-", "altered")]
    [InlineData("Android", "assetbundlefiles-", "cut")]
    [InlineData("Android", ".sig", "altered")]
    [InlineData("Android", ".sig", "deleted")]
    public void Harmed_downloads_are_not_played_but_mended(string folder, string file, string harm)
    {
        Start();
        Assert.Equal(next.Digest, Played());
        string victim = Directory.GetFiles(Path.Combine(home, folder)).First(f => file == ".sig" ? f.EndsWith(file) : Path.GetFileName(f).StartsWith(file) && !f.EndsWith(".sig"));
        byte[] bytes = File.ReadAllBytes(victim);
        bytes[bytes.Length / 3] ^= 1;
        if (harm == "deleted")
            File.Delete(victim);
        else
            File.WriteAllBytes(victim, harm == "cut" ? bytes[..(bytes.Length / 2)] : bytes);

        Assert.Equal(packaged.Digest, Played());
        MendServer();
        Start();
        Assert.Equal(next.Digest, Played());
        Assert.Equal(file.EndsWith('-') && !file.StartsWith("asset") ? [Path.GetFileName(victim)] : [], Fetched().Select(f => f.Name));
    }

    [Theory]
    [InlineData("a foreign key")]
    [InlineData("a changed list")]
    [InlineData("no key in the settings")]
    public void Nothing_is_taken_that_the_project_has_not_signed(string fault)
    {
        using ECDsa foreign = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (fault == "a foreign key")
            next.Offer(server, foreign);
        if (fault == "a changed list")
            server.Files[PackedContent.Root + AssetBundleFileManifest.NameOf(next.Digest)][0] ^= 1;
        (DownloadFault told, List<string> problems) = Start(fault == "no key in the settings" ? _ => GameSettings.Instance.contentKey = "" : null);
        Assert.Equal(DownloadFault.Forged, told);
        Assert.Contains(problems, p => p.Contains("assetbundlefiles") && p.Contains("not signed"));
        Assert.Empty(Fetched());
        Assert.Equal(packaged.Digest, Played());
    }

    [LinuxFact]
    public void A_full_disk_leaves_the_old_content_until_there_is_room()
    {
        string map = Path.Combine(home, "assetbundlestemp", Needed().Single(file => file.StartsWith("map-")));
        Directory.CreateDirectory(Path.GetDirectoryName(map)!);
        File.CreateSymbolicLink(map, "/dev/full");
        Assert.Equal(DownloadFault.Disk, Start().Fault);
        Assert.Equal(packaged.Digest, Played());
        File.Delete(map);
        Start();
        Assert.Equal(next.Digest, Played());
    }

    [Fact]
    public void An_update_that_has_no_room_is_not_begun()
    {
        byte[] list = Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(server.Files[PackedContent.Root + AssetBundleFileManifest.NameOf(next.Digest)]).Replace("|100000|", "|999999999999999|"));
        PackedContent.Offer(server, key, list);
        Assert.Equal(DownloadFault.Disk, Start(wanted: File_Utils.ShortMD5(list)).Fault);
        Assert.DoesNotContain(Fetched(), f => f.Name.StartsWith("map"));
        Assert.Equal(packaged.Digest, Played());
    }

    [Fact]
    public void Two_programs_of_one_player_never_spoil_each_others_content()
    {
        string second = "";
        Start(_ => second = Played());
        Assert.Equal(packaged.Digest, second);
        Assert.Equal(next.Digest, Played());

        // While somebody plays, nothing changes.
        using PackedContent third = Build(3);
        third.Offer(server, key);
        Run(null, null, null, during: () => Start(wanted: third.Digest));
        Assert.Equal(next.Digest, Played());
        Start(wanted: third.Digest);
        Assert.Equal(third.Digest, Played());
    }

    /// <summary>A build in which some files differ from those of other builds.</summary>
    static PackedContent Build(int number)
    {
        var build = new PackedContent();
        build.Add("stone", Bytes(20_000, 0));
        build.Add("map", Bytes(100_000, number));
        build.Add("shop", Bytes(9_000 + number, number));
        build.Add($"news_{number}", Bytes(100, number));
        build.Add("horn.bnk", Bytes(5_000, number));
        build.Add(PackedContent.OnDemand + "island", Bytes(30_000, number));
        return build;
    }

    static byte[] Bytes(int count, int seed)
    {
        var bytes = new byte[count];
        new Random(seed).NextBytes(bytes);
        return bytes;
    }

    /// <summary>Offers the same in another place: what the old server is still asked doesn't count there.</summary>
    void MendServer()
    {
        server.Dispose();
        server = new TestServer { Files = server.Files };
    }

    string NewHome() => Directory.CreateDirectory(Path.Combine(homes.Path, Guid.NewGuid().ToString())).FullName;

    /// <summary>The names of the files that the new build brings to everybody.</summary>
    string[] Needed()
    {
        string[] old = [.. Directory.GetFiles(Path.Combine(packaged.Path, "Android")).Select(f => Path.GetFileNameWithoutExtension(f)!)];
        return [.. new AssetBundleFileManifest(server.Files[PackedContent.Root + AssetBundleFileManifest.NameOf(next.Digest)]).fileInfoDict.Values
            .Where(f => !f.fileName.StartsWith(PackedContent.OnDemand)).Select(f => f.signedFileName).Except(old)];
    }

    long Length(string folder, string file) => new FileInfo(Path.Combine(home, folder, file)) is { Exists: true } there ? there.Length : 0;

    /// <summary>The content files that were asked for, and how many bytes of each.</summary>
    List<(string Name, long Bytes)> Fetched() =>
        [.. from request in server.Requests
            let parts = request.Split(' ')
            let name = Path.GetFileName(parts[1])
            where !name.StartsWith("assetbundlefiles")
            select (name, server.Files[parts[1]].Length - (parts[2] == "" ? 0 : long.Parse(parts[2]["bytes=".Length..].TrimEnd('-'))))];

    /// <summary>A start that takes what the server offers; gives what went wrong.</summary>
    (DownloadFault Fault, List<string> Problems) Start(Action<PatchManager>? prepare = null, Func<bool>? until = null, string? wanted = null) =>
        Run(patches => Get(patches, wanted ?? next.Digest), prepare, until, null);

    static IEnumerator Get(PatchManager patches, string digest)
    {
        yield return patches.InitializePatch(new AssetBundleBuildInfo("", digest));
        if (patches.PatchFault == DownloadFault.None)
            yield return patches.UpdatePatch(null);
        patches.Settle();
    }

    /// <summary>What a start without a server plays, after a look at every file.</summary>
    string Played()
    {
        string digest = "";
        Run(null, null, null, during: () =>
        {
            PatchManager patches = PatchManager.Instance!;
            digest = patches.Digest;
            foreach (string name in (string[])["stone", "map", "shop", "horn.bnk", "defaultdownloadlist", "AndroidnoSign"])
                Assert.True(patches.IsGenuine(name, File.ReadAllBytes(patches.GetSignedFileLocalURL(name, false, true))), name);
        });
        return digest;
    }

    (DownloadFault, List<string>) Run(Func<PatchManager, IEnumerator>? update, Action<PatchManager>? prepare, Func<bool>? until, Action? during)
    {
        using var test = new TestPeer(packaged.Path, home);
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(GameMain).Assembly);
        GameSettings settings = GameSettings.Instance;
        (settings.isLoadRemoteAsset, settings.contentKey) = (update is not null, key.ExportSubjectPublicKeyInfoPem());
        var boot = new Node("Boot");
        PatchManager patches = boot.Add<PatchManager>();
        boot.Add<GameAssetManager>().setLocalUrlFun(patches.GetSignedFileLocalURL);
        patches.Patience = patience;
        bool ended = false;
        patches.StartRoutine(Boot());
        test.RunUntil(() => ended || until?.Invoke() == true);
        return (patches.PatchFault, test.Problems);

        IEnumerator Boot()
        {
            yield return patches.Initialize(server.Url + "web");
            prepare?.Invoke(patches);
            if (update is not null)
                yield return update(patches);
            during?.Invoke();
            ended = true;
        }
    }
}
