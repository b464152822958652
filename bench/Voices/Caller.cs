using System.Diagnostics;
using System.Globalization;

namespace LastCamp.Bench.Voices;

/// <summary>A whole game of somebody who talks with others: his microphone is a file, and what he hears becomes another.</summary>
sealed class Caller : IDisposable
{
    const string Marks = "phase ";
    readonly Process game;
    readonly Dictionary<string, double> phases = [];
    readonly string microphone;

    public Caller(Stopwatch clock, string folder, string name, IEnumerable<string> steps)
    {
        (Name, Tape, microphone) = (name, Path.Combine(folder, $"{name}.heard"), Path.Combine(folder, $"{name}.raw"));
        string list = Path.Combine(folder, $"{name}.steps");
        File.WriteAllLines(list, steps);
        game = new Process
        {
            StartInfo = new ProcessStartInfo("dotnet", [typeof(Caller).Assembly.Location, "game", "--live", "--log", "--tier", "0", "--size", "640x360", "--steps", list])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment = { ["SDL_AUDIO_DRIVER"] = "disk", ["SDL_AUDIO_DISK_INPUT_FILE"] = microphone, ["SDL_AUDIO_DISK_OUTPUT_FILE"] = Tape },
            },
        };
        game.OutputDataReceived += (_, line) => Hear(line.Data, clock);
        game.ErrorDataReceived += (_, line) => Hear(line.Data, clock);
        Heard = new Growth(clock, () => File.Exists(Tape) ? new FileInfo(Tape).Length : null);
        Said = new Growth(clock, ReadPosition);
        game.Start();
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
    }

    public string Name { get; }
    public string Phase { get; private set; } = "none";
    public string Tape { get; }

    /// <summary>Bytes of the microphone's file, and of the tape's sound.</summary>
    public Growth Said { get; }

    public Growth Heard { get; }
    public bool HasEnded => game.HasExited;

    /// <summary>When he came to a step "lua print('phase …')".</summary>
    public double? Reached(string phase)
    {
        lock (phases)
            return phases.TryGetValue(phase, out double time) ? time : null;
    }

    public void End()
    {
        game.Kill();
        game.WaitForExit();
    }

    public void Dispose()
    {
        End();
        game.Dispose();
    }

    void Hear(string? line, Stopwatch clock)
    {
        if (line is null)
            return;
        if (line.StartsWith("Error", StringComparison.Ordinal) || line.StartsWith("This step", StringComparison.Ordinal))
            Console.Error.WriteLine($"{Name}: {line}");
        int mark = line.IndexOf(Marks, StringComparison.Ordinal);
        if (mark < 0)
            return;
        Phase = line[(mark + Marks.Length)..].Split(' ')[0];
        lock (phases)
            phases[Phase] = clock.Elapsed.TotalSeconds;
    }

    /// <summary>How far the game has read its microphone, as the system tells it; null while that is closed.</summary>
    long? ReadPosition()
    {
        try
        {
            foreach (string open in Directory.EnumerateFiles($"/proc/{game.Id}/fd"))
            {
                if (File.ResolveLinkTarget(open, returnFinalTarget: false)?.FullName == microphone)
                    return long.Parse(File.ReadLines($"/proc/{game.Id}/fdinfo/{Path.GetFileName(open)}").First().Split('\t')[1], CultureInfo.InvariantCulture);
            }
        }
        catch (IOException)
        {
            // It was closed just now.
        }
        return null;
    }
}
