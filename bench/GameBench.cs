using System.Diagnostics;
using System.Globalization;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Script;

namespace LastCamp.Bench;

/// <summary>Plays the real game, menus and all, along a written list of steps, and takes pictures.</summary>
sealed class GameBench : IBench
{
    public string Name => "game";
    public string About => "--steps file [--size 1280x720] [--rate 30]: lines of seconds and a script line, \"shot file.png\" or \"end\"";

    public void Run(string[] args)
    {
        string[] size = Args.Text(args, "size", "1280x720").Split('x');
        int rate = (int)Args.Number(args, "rate", 30);
        string home = Directory.CreateTempSubdirectory("lastcamp").FullName;
        using var peer = new Peer(new PeerSettings { Headless = false, Writable = home, Packaged = AppContext.GetData("LastCamp.Content") as string ?? "" });
        using DesktopProgram? program = DesktopProgram.Open(peer, new DesktopOptions { Width = int.Parse(size[0]), Height = int.Parse(size[1]), FixedRate = rate }, out string problem);
        if (program is null)
        {
            Console.Error.WriteLine(problem);
            return;
        }
        using Peer.Scope _ = peer.Enter();
        GameMain.Launch();
        int frame = 0;
        foreach (string line in File.ReadLines(Args.Text(args, "steps", "steps.txt")))
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            string[] step = line.Split(' ', 2);
            int until = (int)(float.Parse(step[0], CultureInfo.InvariantCulture) * rate);
            long began = Stopwatch.GetTimestamp();
            for (; frame < until; frame++)
                program.Step();
            Console.WriteLine($"{step[0]}s ({Stopwatch.GetElapsedTime(began).TotalSeconds:0.0}s): {step[1]}");
            if (step[1] == "end")
                break;
            if (step[1].StartsWith("shot ", StringComparison.Ordinal))
                File.WriteAllBytes(step[1][5..], peer.Get<Drawing>().Screenshot().Png());
            else
                LuaManager.Instance?.lua?.Run(step[1], "step");
        }
        Directory.Delete(home, recursive: true);
    }
}
