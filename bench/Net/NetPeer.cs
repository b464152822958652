using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.FrameSync;
using LastCamp.Game.GameData;
using LastCamp.Game.Net;
using LastCamp.Game.Server;

namespace LastCamp.Bench;

/// <summary>One program of a battle among several: the server, or a client with somebody who plays.</summary>
sealed class NetPeer : IDisposable
{
    readonly Peer peer = new();
    readonly int rate;
    Hands? hands;

    public NetPeer(LocalNet net, int rate, CommandLine options)
    {
        this.rate = rate;
        Next = net.Now;
        using Peer.Scope _ = peer.Enter();
        if (!options.Has("log"))
            BenchWindow.ShowOnlyProblems(peer.Get<LogSink>());
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        (Wires.Own.Listen, Wires.Own.Open) = (port => net.Open(port), _ => net.Open());
        Chance.Seed(options.Number("seed", 1));
        GameSettings settings = GameSettings.Instance;
        settings.MatchModeId = options.Number("mode", 10004);
        settings.SceneId = 0;
        settings.PlayersExpected = options.Number("clients", 2);
    }

    public string Name { get; private set; } = "server";

    /// <summary>When the next picture is due, in milliseconds.</summary>
    public double Next { get; private set; }

    public PeerNotes Notes { get; private set; } = new();

    public BattlePhase Phase
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            return BattleManager.Instance?.BattlePhase ?? BattlePhase.None;
        }
    }

    public void Host(CommandLine options)
    {
        using Peer.Scope _ = peer.Enter();
        new Node("Server").Add<ServerMain>().Bots = options.Number("bots", 8);
        Notes.Start();
    }

    public void Join(int number, PeerNotes server)
    {
        Name = $"client {number} at {rate}";
        Notes = new PeerNotes(server);
        hands = new Hands((uint)number);
        using Peer.Scope _ = peer.Enter();
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = rate;
        settings.ResetFrame();
        settings.connectId = settings.UID = settings.Nickname = "person" + number;
        settings.MyCamp = 0;
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(1.0 / rate);
        settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        BattleData data = BattleData.Instance;
        (data.ModeID, data.SceneID) = (settings.MatchModeId, ExcelData.Match.Find(settings.MatchModeId)!.Map[0]);
        settings.MapName = ExcelData.Map.Find(data.SceneID)!.Path;
        EventCenter.eventDispatcher.addListener(SystemEvent.BATTLE_ON_LOADING_END, BattleManager.Instance!.StartLogic);
        BattleManager.Instance.StartBattle(false, null);
        Notes.Start();
    }

    public void RunFrame()
    {
        if (hands is not null)
        {
            using Peer.Scope _ = peer.Enter();
            hands.Move(Next / 1000, 1f / rate);
        }
        peer.RunFrame(1.0 / rate);
        Next += 1000.0 / rate;
    }

    public void Dispose() => peer.Dispose();
}
