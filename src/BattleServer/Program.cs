using System.Diagnostics;
using System.Runtime.InteropServices;
using LastCamp.BattleServer;
using LastCamp.Game.App;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Server;

try
{
    var options = new ServerOptions(args);
    if (options.Line.Has("help"))
    {
        Console.WriteLine(ServerOptions.Help);
        return 0;
    }
    return Run(options, args);
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message} --help lists the options.");
    return 2;
}

static int Run(ServerOptions options, string[] args)
{
    using var peer = new Peer(new PeerSettings { Headless = true });
    using Peer.Scope _ = peer.Enter();
    LogSink log = peer.Get<LogSink>();
    log.ToConsole = options.Line.Has("log");
    log.Written += (level, line) =>
    {
        if (level != Level.Info && !log.ToConsole)
            Console.Error.WriteLine($"{level}: {Log.Plain(line)}");
    };
    ComponentTypes.Register(typeof(GameSettings).Assembly);
    GameSettings settings = GameSettings.Instance;
    settings.serverPort = options.Port;
    settings.MatchModeId = options.Line.Number("mode", 10004);
    settings.SceneId = options.Line.Number("map", 0);
    settings.PlayersExpected = options.Line.Number("players", 1);
    settings.BotLevel = options.Line.Number("level", 1);
    settings.WaitingSeconds = options.Line.Number("wait", 0);
    settings.RoundSeconds = options.Line.Number("seconds", 0);
    BattleOrder? order = BattleOrder.Read(args);
    if (order is not null)
        ServerMain.Obey(order);
    ServerMain server = new Node("Server").Add<ServerMain>();
    server.Bots = options.Line.Number("bots", 8);

    AppState app = peer.Get<AppState>();
    using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Interrupt), hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Interrupt),
        terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    RunFrames(peer, app);
    return server.Failed ? 1 : 0;

    // Ctrl+C and a closed terminal are for the camp that started this battle, and lets it end.
    void Interrupt(PosixSignalContext heard)
    {
        heard.Cancel = order is not null;
        if (order is null)
            End(heard);
    }

    void End(PosixSignalContext heard) => (heard.Cancel, app.IsQuitting) = (!app.IsQuitting, true);
}

static void RunFrames(Peer peer, AppState app)
{
    var clock = Stopwatch.StartNew();
    double last = 0;
    while (!app.IsQuitting)
    {
        // While the map loads there is nothing to wait for.
        double wait = SyncServerGameFrame.Instance is { isStart: true } frames ? frames.UntilNextFrame : 0;
        Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0.001, wait - (clock.Elapsed.TotalSeconds - last))));
        double now = clock.Elapsed.TotalSeconds;
        peer.RunFrame(now - last);
        last = now;
    }
}
