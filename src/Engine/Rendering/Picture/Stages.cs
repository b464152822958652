using System.Diagnostics;

namespace LastCamp.Engine;

/// <summary>Measures how long each stage of drawing takes, when somebody wants to know.</summary>
public sealed class Stages
{
    readonly Dictionary<string, double> milliseconds = [];
    string? stage;
    long started;

    /// <summary>Waits for the device after each stage, which slows drawing down a little.</summary>
    public bool On { get; set; }

    internal IGpu? Gpu { get; set; }

    /// <summary>What each stage has taken since the last <see cref="Clear"/>, in milliseconds.</summary>
    public IReadOnlyDictionary<string, double> Taken => milliseconds;

    public void Clear() => milliseconds.Clear();

    internal void Begin(string next)
    {
        if (!On)
            return;
        End();
        stage = next;
    }

    internal void End()
    {
        if (!On)
            return;
        Gpu?.Finish();
        long now = Stopwatch.GetTimestamp();
        if (stage is not null)
            milliseconds[stage] = milliseconds.GetValueOrDefault(stage) + Stopwatch.GetElapsedTime(started, now).TotalMilliseconds;
        stage = null;
        started = now;
    }
}
