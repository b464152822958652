using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Net;
using Md;
using ProtoNet;

namespace LastCamp.Bench.Camp;

/// <summary>Takes a player's place in a battle, and does nothing there.</summary>
static class Recruit
{
    const double Frame = 0.02;
    const int Patience = 5000;

    /// <summary>What battle servers want to hear: the version of rules and content.</summary>
    public static uint Version()
    {
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        BenchWindow.ShowOnlyProblems(peer.Get<LogSink>());
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(Frame);
        return BattleVersion.Own();
    }

    public static Task Enter(string uid, BattleAddrPush where, uint version) => Task.Factory.StartNew(() =>
    {
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        // Whoever does nothing understands nothing of the battle, either.
        peer.Get<LogSink>().ToConsole = false;
        GameLooper.InstallFrameHooks();
        bool isIn = false;
        var link = new ClientTransporter("127.0.0.1", ushort.Parse(where.Addr.AsSpan(1)), version) { ConnectMillionsecondsTimeout = Patience };
        link.Register<BattleLoginInBack>((_, answer) => isIn = answer.PvpId > 0);
        link.Register<BattleQueryRsp>((server, told) =>
        {
            if (told.IsReady)
                link.Send(new BattleLoginIn { ConnectId = uid, BattleKey = BattlePass.Prove(where.BattleKey, server.Link) });
        });
        while (!isIn)
        {
            if (!link.Connected && !link.Connecting)
                link.Start();
            peer.RunFrame(Frame);
            Thread.Sleep(TimeSpan.FromSeconds(Frame));
        }
        link.Stop();
    }, TaskCreationOptions.LongRunning);
}
