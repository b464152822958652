using System.Diagnostics;

namespace LastCamp.Bench;

/// <summary>Plays the real game, menus and all, along a written list of steps, and takes pictures.</summary>
sealed class GameBench : IBench
{
    public string Name => "game";
    public string About => "--steps file [--size 1280x720] [--fps 30] [--tier 0..3] [--sound file.wav] [--test map] [--log] [--live] [--on]: plays the game by a list of steps (docs/tests.md)";

    public void Run(CommandLine options)
    {
        int rate = options.Number("fps", 30);
        // Speakers keep up only with the clock.
        BenchWindow.Open(options.Size("size", 1280, 720), options.Has("live") ? 0 : rate, _ => Play(new Rehearsal(Peer.Current, rate) { Clock = options.Has("live") ? Stopwatch.StartNew() : null }, options), options.Text("sound"), options.Has("log"));
    }

    static void Play(Rehearsal rehearsal, CommandLine options)
    {
        if (!Rehearsal.Launch(options.Number("tier", 2), options.Text("test")))
        {
            Measure.Fail("The game did not start.");
            return;
        }
        foreach (string step in File.ReadLines(options.Text("steps", "steps.txt")))
        {
            if (step.Length == 0 || step[0] == '#' || rehearsal.Do(step))
                continue;
            Measure.Fail($"This step failed: {step}");
            if (!options.Has("on"))
                return;
        }
    }
}
