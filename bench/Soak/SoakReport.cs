using System.Text.RegularExpressions;

namespace LastCamp.Bench;

/// <summary>What happened in a soak: how often what was done, and each distinct fault with its count and where it came first.</summary>
sealed partial class SoakReport
{
    const string Battles = "battles";

    readonly SortedDictionary<string, int> counts = new(StringComparer.Ordinal);
    readonly Dictionary<string, (int Count, string First)> faults = [];

    /// <summary>There is something to tell: a battle was played, or there was a fault.</summary>
    public bool IsConclusive => counts.ContainsKey(Battles) || faults.Count > 0;

    public void Count(string what, int times = 1)
    {
        lock (counts)
            counts[what] = counts.GetValueOrDefault(what) + times;
    }

    public void CountBattle(int mode)
    {
        Count(Battles);
        Count($"{Battles}-of-{mode}");
    }

    /// <summary>Notes a fault, and tells at once of a new one. Those that differ only in numbers count as one. Other threads may call as well.</summary>
    public void Fault(string what, string where)
    {
        string kind = Numbers().Replace(what, "#");
        lock (faults)
        {
            if (!faults.TryGetValue(kind, out (int Count, string First) known))
            {
                known.First = $"{where}\n{what}";
                Console.WriteLine($"fault in {known.First}");
            }
            faults[kind] = (known.Count + 1, known.First);
        }
    }

    public void Print()
    {
        foreach ((string what, int times) in counts)
            Measure.Print(what, times, "");
        Measure.Print("faults", faults.Count, "");
        foreach ((int count, string first) in faults.Values.OrderByDescending(f => f.Count))
            Measure.Fail($"\n{count} x, first in {first}");
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Numbers();
}
