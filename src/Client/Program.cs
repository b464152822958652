using LastCamp.Engine.Desktop;
using LastCamp.Game.App;

// Settings and downloads of this player.
string home = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "LastCamp");
using var peer = new Peer(new PeerSettings { Headless = false, Writable = home });
using DesktopProgram? program = DesktopProgram.Open(peer, new DesktopOptions(), out string problem);
if (program is null)
{
    Console.Error.WriteLine(problem);
    return 1;
}
using (peer.Enter())
    GameMain.Launch();
program.Run();
return 0;
