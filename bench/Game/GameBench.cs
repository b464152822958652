using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>Plays the real game, menus and all, along a written list of steps, and takes pictures.</summary>
sealed class GameBench : IBench
{
    public string Name => "game";
    public string About => "--steps file [--size 1280x720] [--fps 30] [--tier 0..3] [--sound file.wav] [--test map] [--log]: plays the game by a list of steps (docs/tests.md)";

    public void Run(string[] args)
    {
        string[] size = Args.Text(args, "size", "1280x720").Split('x');
        int rate = (int)Args.Number(args, "fps", 30);
        using var peer = new Peer(new PeerSettings { Headless = false });
        var options = new DesktopOptions { Width = int.Parse(size[0]), Height = int.Parse(size[1]), FixedRate = rate, SoundFile = Args.Text(args, "sound", "") };
        using DesktopProgram? program = DesktopProgram.Open(peer, options, out string problem);
        if (program is null)
        {
            Console.Error.WriteLine(problem);
            return;
        }
        using Peer.Scope _ = peer.Enter();
        if (!args.Contains("--log"))
            ShowOnlyProblems(peer.Get<LogSink>());
        LocalCache.SetInt("setting_2301", (int)Args.Number(args, "tier", 2) + 1);
        string map = Args.Text(args, "test", "");
        if (!(map.Length > 0 ? TestGameMain.Launch(map) : GameMain.Launch()))
            return;
        var rehearsal = new Rehearsal(peer, rate);
        foreach (string step in File.ReadLines(Args.Text(args, "steps", "steps.txt")))
        {
            if (step.Length == 0 || step[0] == '#' || rehearsal.Do(step))
                continue;
            Console.Error.WriteLine($"This step failed: {step}");
            Environment.ExitCode = 1;
            break;
        }
    }

    internal static void ShowOnlyProblems(LogSink log)
    {
        log.ToConsole = false;
        log.Written += static (level, line) =>
        {
            if (level != Level.Info)
                Console.Error.WriteLine($"{level}: {line}");
        };
    }
}
