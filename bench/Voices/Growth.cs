using System.Diagnostics;

namespace LastCamp.Bench.Voices;

/// <summary>How far a file has been read or written at each moment: so it tells when any of its sounds was there.</summary>
sealed class Growth(Stopwatch clock, Func<long?> position)
{
    readonly List<(double Time, long At)> known = [];

    public void Look()
    {
        if (position() is { } at && (known.Count == 0 || known[^1].At != at))
            known.Add((clock.Elapsed.TotalSeconds, at));
    }

    /// <summary>When the file was as long as this, after a moment; null before its start and after its end.</summary>
    public double? TimeOf(double at, double after)
    {
        int next = known.FindIndex(one => one.At >= at && one.Time > after);
        return next > 0 && known[next - 1].At <= at ? Between(at, known[next - 1].At, known[next].At, known[next - 1].Time, known[next].Time) : null;
    }

    /// <summary>How long the file was then.</summary>
    public double? LengthAt(double time)
    {
        int next = known.FindIndex(one => one.Time >= time);
        return next > 0 ? Between(time, known[next - 1].Time, known[next].Time, known[next - 1].At, known[next].At) : null;
    }

    static double Between(double x, double x0, double x1, double y0, double y1) => y0 + (x - x0) / (x1 - x0) * (y1 - y0);
}
