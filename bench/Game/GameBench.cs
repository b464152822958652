using System.Collections.Concurrent;
using System.Diagnostics;

namespace LastCamp.Bench;

/// <summary>Plays the real game, menus and all, along a written list of steps, and takes pictures.</summary>
sealed class GameBench : IBench
{
    public string Name => "game";
    public string About => "--steps file [--size 1280x720] [--fps 30] [--tier 0..3] [--sound file.wav] [--test map] [--log] [--live] [--home folder] [--patience 600] [--on]: plays the game by a list of steps (docs/tests.md)";

    public void Run(CommandLine options)
    {
        int rate = options.Number("fps", 30);
        // Speakers keep up only with the clock.
        BenchWindow.Open(options.Size("size", 1280, 720), options.Has("live") ? 0 : rate, _ => Play(new Rehearsal(Peer.Current, rate)
        {
            Clock = options.Has("live") ? Stopwatch.StartNew() : null,
            Patience = options.Number("patience", 600),
        }, options), options.Text("sound"), options.Has("log"), options.Has("home") ? options.Text("home") : null);
    }

    static void Play(Rehearsal rehearsal, CommandLine options)
    {
        if (!Rehearsal.Launch(options.Number("tier", 2), options.Text("test")))
        {
            Measure.Fail("The game did not start.");
            return;
        }
        string file = options.Text("steps", "steps.txt");
        bool areTyped = file == "-";
        foreach (string step in areTyped ? Typed() : File.ReadLines(file))
        {
            if (App.IsQuitting)
            {
                // Its last picture lies under the widgets of all frames since.
                Measure.Fail($"The game had ended before this step: {step}");
                return;
            }
            if (step.Length == 0 || step[0] == '#' || rehearsal.Do(step))
                continue;
            Measure.Fail($"This step failed: {step}");
            if (!areTyped && !options.Has("on"))
                return;
        }
    }

    /// <summary>Steps from the terminal, or another program. The game goes on between them.</summary>
    static IEnumerable<string> Typed()
    {
        const string Word = "meanwhile ";
        string meanwhile = "wait 0.1";
        ConcurrentQueue<string> typed = new();
        Task reading = Task.Run(() =>
        {
            while (Console.ReadLine() is { } line)
                typed.Enqueue(line);
        });
        while (!App.IsQuitting && (!reading.IsCompleted || !typed.IsEmpty))
        {
            if (!typed.TryDequeue(out string? step))
                yield return meanwhile;
            else if (step.StartsWith(Word, StringComparison.Ordinal))
                meanwhile = step[Word.Length..];
            else
                yield return step;
        }
    }
}
