using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Net;

/// <summary>A battle server with bots, and people who only watch what happens to them, over a network that is made up.</summary>
sealed class SharedBattle : IDisposable
{
    const int Port = 6666, Pictures = 30;

    /// <summary>Some tests wait for the end of a whole battle, beside many others.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    readonly LocalNet net = new(1);
    readonly List<TestPeer> peers = [];
    readonly PeerNotes notes = new();
    readonly int mode;

    public SharedBattle(int bots, bool sendsSnapshots = false, int mode = 10004, int jitter = 0, int delay = 20, double lost = 0, int seed = 1)
    {
        this.mode = mode;
        (net.Delay, net.Jitter, net.Lost) = (delay, jitter, lost);
        Server = Add();
        using Peer.Scope _ = Server.Peer.Enter();
        Chance.Seed(seed);
        GameSettings settings = GameSettings.Instance;
        (settings.serverPort, settings.MatchModeId, settings.SceneId, settings.sendsSnapshots, settings.PlayersExpected) = (Port, mode, 0, sendsSnapshots, 1);
        new Node("Server").Add<ServerMain>().Bots = bots;
        notes.Start();
        RunUntil(static () => BattleManager.Instance?.BattlePhase is not (null or BattlePhase.None));
    }

    public TestPeer Server { get; }

    /// <summary>Nothing gets from the players to the server, or back.</summary>
    public bool IsCut { get; set; }

    /// <summary>Somebody takes part, and holds his battle against the server's.</summary>
    public (TestPeer Program, PeerNotes Notes) Join(string name, bool wantsReplays = false, int fighter = 0)
    {
        TestPeer program = Add();
        var seen = new PeerNotes(notes);
        int map;
        using (Server.Peer.Enter())
            map = BattleData.Instance.SceneID;
        using Peer.Scope _ = program.Peer.Enter();
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        program.RunUntil(() => boot.Ready);
        // Keyboard and mouse, as the scripts choose where they run.
        LocalCache.AddIgnoreHeadKey("setting_1307");
        LocalCache.SetInt("setting_1307", 0);
        GameSettings settings = GameSettings.Instance;
        (settings.serverPort, settings.joinsAtStart, settings.playMode) = (Port, true, GameEnum.PlayMode.MultiplayerMode);
        settings.connectId = settings.UID = settings.Nickname = name;
        settings.MyCharId = fighter > 0 ? fighter : settings.MyCharId;
        settings.MapName = ExcelData.Map[map].Path;
        (settings.FrameRate, BattleData.Instance.ModeID, BattleData.Instance.SceneID) = (Pictures, mode, map);
        settings.ResetFrame();
        SyncDeadReplay.Wanted = wantsReplays;
        EventCenter.eventDispatcher.addListener(SystemEvent.BATTLE_ON_LOADING_END, BattleManager.Instance!.StartLogic);
        BattleManager.Instance.StartBattle(false, null);
        // How long files take to load must not decide when the battle begins.
        program.RunUntil(static () => BattleManager.Instance!.LogicStarted);
        seen.Start();
        return (program, seen);
    }

    public void Run(double seconds)
    {
        for (int i = 0; i < seconds * Pictures; i++)
        {
            net.Now += 1000.0 / Pictures;
            foreach (TestPeer program in peers)
                program.Run(1, 1.0 / Pictures);
        }
    }

    /// <summary>Runs until something is so on the server.</summary>
    public void RunUntil(Func<bool> happened)
    {
        // What loads does so on threads of its own, so frames alone don't bring it nearer. Asked after each picture: whoever comes in then always
        // comes in the same logic frame.
        bool has = SpinWait.SpinUntil(() =>
        {
            Run(1.0 / Pictures);
            using Peer.Scope _ = Server.Peer.Enter();
            return happened();
        }, Patience);
        if (!has)
            throw new TimeoutException("It did not happen. " + string.Join('\n', Server.Problems));
    }

    public void Dispose()
    {
        foreach (TestPeer program in peers)
            program.Dispose();
    }

    TestPeer Add()
    {
        var program = new TestPeer(Tables.Packaged);
        using Peer.Scope _ = program.Peer.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        (Wires.Own.Listen, Wires.Own.Open) = (port => net.Open(port), _ => new Plug(net.Open(), () => IsCut));
        peers.Add(program);
        return program;
    }
}
