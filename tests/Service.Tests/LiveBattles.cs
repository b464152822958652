using LastCamp.Engine;
using LastCamp.Game.App;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Server;
using LastCamp.Service.Battles;

namespace LastCamp.Service.Tests;

/// <summary>Real battle servers, each on a thread of the test. While a battle runs their clock is as fast as it can be.</summary>
sealed class LiveBattles : IBattleServers
{
    const double Frame = 1 / 15.0;

    public Action Start(IReadOnlyList<string> options, Action<string> ended)
    {
        new Thread(() => Play(options, ended)).Start();
        return static () => { };
    }

    static void Play(IReadOnlyList<string> options, Action<string> ended)
    {
        using (var peer = new Peer())
        using (peer.Enter())
        {
            peer.Get<LogSink>().ToConsole = false;
            ComponentTypes.Register(typeof(GameSettings).Assembly);
            ServerMain.Obey(BattleOrder.Read(options)!);
            new Node("Server").Add<ServerMain>();
            // The camp doesn't answer faster because time flies here.
            ServerMsgHandler.Instance.LongestSilence = double.MaxValue;
            AppState app = peer.Get<AppState>();
            while (!app.IsQuitting)
            {
                peer.RunFrame(Frame);
                if (SyncServerGameFrame.Instance is not { isStart: true })
                    Thread.Sleep(1);
            }
        }
        ended("");
    }
}
