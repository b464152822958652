using System.Diagnostics;
using LastCamp.Engine.Desktop;
using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.DevTools;
using LastCamp.Game.GameData;
using LastCamp.Game.Net;
using LastCamp.Game.Server;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>One program of a battle among several: the server, or a client with somebody who plays.</summary>
sealed partial class NetPeer : IDisposable
{
    public const int ServerPort = 6666;

    readonly Peer peer;
    readonly int rate;
    readonly bool neverStill, roams, hurries;
    readonly int seed;
    readonly LocalNet net;
    Hands? hands;
    Reactions? reactions;
    Deeds? deeds;
    DesktopProgram? window;
    BattleHash? hash;
    Refusals? refusals;
    int number, wanted;

    /// <summary>A client shows so many pictures a second. With a window it is the whole game, but for the drawing card.</summary>
    public NetPeer(LocalNet net, int rate, CommandLine options, bool windowed = false)
    {
        (this.net, this.rate, neverStill, roams, hurries) = (net, rate, options.Has("turning"), options.Has("roam"), options.Has("hasty"));
        seed = options.Number("seed", 1);
        Next = net.Now;
        peer = new Peer(new PeerSettings { Headless = !windowed });
        using Peer.Scope _ = peer.Enter();
        if (!options.Has("log"))
            BenchWindow.ShowOnlyProblems(peer.Get<LogSink>());
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        (Wires.Own.Listen, Wires.Own.Open) = (port => net.Open(port), _ => new Plug(net.Open(), () => Unplugged));
        Chance.Seed(seed);
    }

    /// <summary>Somebody here looks at deaths again.</summary>
    public Replays? Replays { get; init; }

    /// <summary>The last fingerprint of a server's battle.</summary>
    public ulong Hash => hash!.All[^1].Hash;

    public string Name { get; private set; } = "server";

    /// <summary>By which the battle knows a client's player.</summary>
    string Id => "person" + number;

    /// <summary>When the next picture is due, in milliseconds.</summary>
    public double Next { get; set; }

    public PeerNotes Notes { get; private set; } = new();

    /// <summary>What differs in anything that the rules keep; only when asked for.</summary>
    public Census? Census { get; private set; }

    /// <summary>What the pictures have cost since the last reset.</summary>
    public TimeSpan Spent { get; set; }

    /// <summary>Whether a client fights as whom he has chosen before the battle, if there was a choice and no mate was quicker.</summary>
    public bool IsAsChosen
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            string own = GameSettings.Instance.UID ?? "";
            return wanted == 0 || BattleData.Instance.GetPlayer(own)?.CharacterID == wanted || BattleData.Instance.GetTeamOtherPlayer(own).Exists(mate => mate.CharacterID == wanted);
        }
    }

    /// <summary>The rules and content that it asks callers for.</summary>
    public uint Version
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            return BattleVersion.Own();
        }
    }

    public BattlePhase Phase
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            return BattleManager.Instance?.BattlePhase ?? BattlePhase.None;
        }
    }

    /// <summary>Whether a server takes such a list of commands from a client.</summary>
    public bool LetsIn(CharBattleCmdList list)
    {
        using Peer.Scope _ = peer.Enter();
        return ClientCommands.IsHonest(list, 0);
    }

    /// <summary>What a server keeps for those who come late.</summary>
    public long KeptBytes { get; private set; }

    /// <summary>What a server has not believed, though nobody here cheats.</summary>
    public List<string> Refused
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            return [.. refusals?.Sum() ?? []];
        }
    }

    /// <summary>Where the server had the last word.</summary>
    public List<string> Corrected
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            return [.. refusals?.SumOfCorrections() ?? []];
        }
    }

    /// <summary>How near honest people have come to the server's limits.</summary>
    public IReadOnlyDictionary<string, (float Value, float Most)> Highest => refusals?.Highest ?? new Dictionary<string, (float, float)>();

    /// <summary>What a client's player has done, as this peer knows it.</summary>
    public (int Skills, int Rounds) DeedsOf(NetPeer client)
    {
        using Peer.Scope _ = peer.Enter();
        PlayerBattleInfo? player = BattleData.Instance.GetPlayer(client.Id);
        return (player?.useSkills.Values.Sum() ?? 0, player?.useBulletCount ?? 0);
    }

    /// <summary>The network is gone for this peer, and for nobody else.</summary>
    public bool Unplugged { get; set; }

    /// <summary>Milliseconds in which it ran after the others.</summary>
    public double CaughtUpIn { get; private set; }

    /// <summary>What that took of a core, whoever else works here.</summary>
    public TimeSpan CaughtUpWith { get; private set; }

    /// <summary>Opens a battle that begins when so many people have come.</summary>
    public void Host(CommandLine options, int people, Reactions? seen = null)
    {
        using Peer.Scope _ = peer.Enter();
        GameSettings settings = GameSettings.Instance;
        settings.serverPort = ServerPort;
        settings.MatchModeId = options.Number("mode", 10004);
        settings.SceneId = options.Number("map", 0);
        settings.sendsSnapshots = options.Has("snapshot");
        settings.PlayersExpected = people;
        // Bots that seldom hit leave people alive, who then have time to try everything.
        settings.BotLevel = options.Number("level", 0);
        new Node("Server").Add<ServerMain>().Bots = options.Number("bots", 8);
        hash = new BattleHash();
        hash.Start();
        Notes.Start();
        seen?.FollowServer();
        if (options.Has("census"))
            (Census = new Census(options.Number("census", 0))).Start();
        // It knows its battle before anybody can ask.
        LoadUntil(() => BattleManager.Instance is { BattlePhase: not BattlePhase.None });
    }

    public void Join(int number, NetPeer server, Reactions seen, NetPeer? like = null)
    {
        this.number = number;
        Name = $"client {number} at {rate}";
        Notes = new PeerNotes(server.Notes);
        reactions = seen;
        hands = new Hands((uint)(hurries ? 100 * seed + number : number), seen, neverStill, roams) { Hurries = hurries };
        using Peer.Scope _ = peer.Enter();
        if (peer.Headless)
            Load();
        else
            Launch();
        GameSettings settings = GameSettings.Instance;
        (settings.serverPort, settings.joinsAtStart) = (ServerPort, true);
        settings.connectId = settings.UID = settings.Nickname = Id;
        settings.battleKey = $"key of {number}";
        SyncDeadReplay.Wanted |= Replays is not null;
        if (peer.Headless)
        {
            int[] fighters = [.. ExcelHelper.instance.AllCharacterList];
            settings.MyCharId = fighters[(number - 1) % fighters.Length];
            Start(server);
        }
        Notes.Start();
        seen.FollowOwn();
        if ((like ?? server).Census is { } all)
            (Census = new Census(0, all)).Start();
        if (peer.Headless)
            LoadUntil(() => BattleManager.Instance!.LogicStarted);
    }

    /// <summary>
    /// How long files take to load must not decide what comes of a battle. So whole seconds pass meanwhile, and a little more, or rounding would now and
    /// then cut off a millisecond.
    /// </summary>
    void LoadUntil(Func<bool> isReady)
    {
        while (!isReady())
            peer.RunFrame(1);
        peer.RunFrame(0.000_001);
    }

    /// <summary>Counts in this client what everybody does.</summary>
    public void Count(Deeds all) => deeds = all;

    /// <summary>The network's time goes on with whoever is next.</summary>
    public void RunFrame()
    {
        using Peer.Scope _ = peer.Enter();
        refusals ??= SyncServerGameFrame.Instance?.Refusals;
        KeptBytes = SyncServerGameFrame.Instance?.KeptBytes ?? KeptBytes;
        net.Now = Next;
        // What loads meanwhile does so on threads of its own, and the link would not wait for it.
        if (!peer.Headless && BattleManager.Instance?.LogicStarted != true)
            Thread.Sleep(1000 / rate);
        Choose();
        hands?.Move(Next / 1000, 1f / rate);
        long began = Stopwatch.GetTimestamp();
        TimeSpan worked = Environment.CpuUsage.TotalTime, noted = Notes.Spent;
        peer.RunFrame(1.0 / rate);
        noted = Notes.Spent - noted;
        TimeSpan took = Stopwatch.GetElapsedTime(began) - noted;
        Spent += took;
        if (SyncClientGameFrame.CaughtUp < 1 && !Unplugged)
        {
            CaughtUpIn += Math.Max(took.TotalMilliseconds, 1000.0 / rate);
            CaughtUpWith += Environment.CpuUsage.TotalTime - worked - noted;
        }
        if (hurries)
            FollowCourses();
        reactions?.Look(Name, net.Now);
        deeds?.Look();
        Replays?.Look();
        Next += 1000.0 / rate;
    }

    /// <summary>Plays on after a break that was too long for the link.</summary>
    public void Return()
    {
        using Peer.Scope _ = peer.Enter();
        Unplugged = false;
        ClientMgr.Instance!.StartClient(10_000);
    }

    public void Dispose()
    {
        window?.Dispose();
        peer.Dispose();
    }

    /// <summary>Before a battle royale each takes another fighter than he came with.</summary>
    void Choose()
    {
        if (wanted != 0 || number == 0 || GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale || BattleManager.Instance?.BattlePhase != BattlePhase.Prepare
            || BattleData.Instance.GetPlayer(GameSettings.Instance.UID ?? "") is null)
        {
            return;
        }
        int[] fighters = [.. ExcelHelper.instance.AllCharacterList];
        wanted = fighters[number % fighters.Length];
        SyncClientGameFrame.Instance!.OnPlayerSelectChar(wanted);
    }

    void Load()
    {
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        LoadUntil(() => boot.Ready);
        GameSettings.Instance.FrameRate = rate;
        GameSettings.Instance.ResetFrame();
        // Keyboard and mouse, as the scripts choose where they run.
        LocalCache.AddIgnoreHeadKey("setting_1307");
        LocalCache.SetInt("setting_1307", 0);
    }

    /// <summary>With scripts, screens and a camera, which also watches others when its player has fallen.</summary>
    void Launch()
    {
        peer.Get<Drawing>().Paused = true;
        if (Replays is { Pictures: not "" })
        {
            window = DesktopProgram.Open(peer, new DesktopOptions { FixedRate = rate }, out _);
        }
        else
        {
            peer.Get<Drawing>().Gpu = new RecordingGpu { Writes = false };
            peer.Set<Glyphs>(new DesktopGlyphs());
        }
        GameMain.Launch();
    }

    void Start(NetPeer server)
    {
        GameSettings settings = GameSettings.Instance;
        BattleData data = BattleData.Instance;
        using (server.peer.Enter())
            (data.ModeID, data.SceneID) = (BattleData.Instance.ModeID, BattleData.Instance.SceneID);
        settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        settings.MyCamp = 0;
        settings.MapName = ExcelData.Map.Find(data.SceneID)!.Path;
        EventCenter.eventDispatcher.addListener(SystemEvent.BATTLE_ON_LOADING_END, BattleManager.Instance!.StartLogic);
        BattleManager.Instance.StartBattle(false, null);
    }
}
