using LastCamp.Client;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.DevTools;
using LastCamp.Game.Net;

try
{
    var options = new StartOptions(args);
    if (!options.WantsHelp)
        return Run(options);
    Console.WriteLine(StartOptions.Help);
    return 0;
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message} --help lists the options.");
    return 2;
}

static void Join(string host, ushort port, string name)
{
    GameSettings settings = GameSettings.Instance;
    (settings.serverAddress, settings.serverPort, settings.joinsAtStart) = (host, port, true);
    settings.Nickname = name;
    BattlePass.Show($"{host}:{port}");
}

static int Run(StartOptions options)
{
    // Whoever only watches leaves nothing behind.
    string? home = options.Watch ? null : options.Home;
    var peer = new Peer(new PeerSettings { Headless = false, Writable = home });
    using var log = new ClientLog(peer.Get<LogSink>(), home);
    using (peer)
    using (peer.Enter())
    {
        using DesktopProgram? program = DesktopProgram.Open(peer, new DesktopOptions { Width = options.Width, Height = options.Height, FixedRate = options.Rate, SoundFile = options.Line.Text("sound") }, out string problem);
        if (program is null)
        {
            Log.Write(Level.Error, problem);
            return 1;
        }
        Precompiler.Start(typeof(Peer).Assembly, typeof(DesktopProgram).Assembly, typeof(GameMain).Assembly);
        Log.Write(Level.Info, $"Drawing with {program.Gpu.Device}");
        if (options.Watch)
        {
            new BattleWatch(program, options).Run();
            return 0;
        }
        if (!(options.TestMap.Length > 0 ? TestGameMain.Launch(options.TestMap) : GameMain.Launch()))
            return 1;
        if (options.Server is { } server)
            Join(server.Host, server.Port, options.Line.Text("name"));
        program.Run();
        return TestGameMain.Instance is { Failed: true } ? 1 : 0;
    }
}
