using LastCamp.Client;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Render;

var options = new StartOptions(args);

// Settings and downloads of this player; whoever only watches leaves none.
string home = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "LastCamp");
using var peer = new Peer(new PeerSettings { Headless = false, Writable = options.Watch ? null : home });
(int width, int height) = options.Size;
using DesktopProgram? program = DesktopProgram.Open(peer, new DesktopOptions { Width = width, Height = height, FixedRate = options.Rate }, out string problem);
if (program is null)
{
    Console.Error.WriteLine(problem);
    return 1;
}

using Peer.Scope scope = peer.Enter();
Quality.Level = options.Tier >= 0 ? options.Tier : program.Gpu.InSoftware ? 0 : 2;
if (options.Watch)
{
    RenderFeatures.Install();
    ComponentTypes.Register(typeof(GameSettings).Assembly);
    App.AtFirstScene(Boost.InitializeScene);
    new BattleWatch(peer, program, options).Run();
    return 0;
}
GameMain.Launch();
program.Run();
return 0;
