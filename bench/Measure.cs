using System.Diagnostics;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>Times steps of repeated rounds, and prints one figure a line: name, value, unit.</summary>
sealed class Measure
{
    readonly Dictionary<string, List<double>> microseconds = [];

    /// <summary>A value that is no number was never seen.</summary>
    public static void Print(string name, double value, string unit)
    {
        if (!double.IsNaN(value))
            BattleSeries.Print(name, value, unit);
    }

    /// <summary>Says why there is no result, and lets the program end as a failure.</summary>
    public static void Fail(string why)
    {
        Console.Error.WriteLine(why);
        Environment.ExitCode = 1;
    }

    /// <summary>Runs a step and notes how long it took, divided by how many things it did.</summary>
    public void Time(string name, int count, Action step)
    {
        long start = Stopwatch.GetTimestamp();
        step();
        double taken = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        if (!microseconds.TryGetValue(name, out List<double>? all))
            microseconds[name] = all = new List<double>(4096);
        all.Add(taken / count);
    }

    public void Clear()
    {
        foreach (List<double> all in microseconds.Values)
            all.Clear();
    }

    /// <summary>The value below which a share of the rounds stayed.</summary>
    public double Share(string name, double share)
    {
        List<double> sorted = [.. microseconds[name]];
        sorted.Sort();
        return sorted[(int)((sorted.Count - 1) * share)];
    }

    public double Median(string name) => Share(name, 0.5);

    public IEnumerable<string> Names => microseconds.Keys;
}
