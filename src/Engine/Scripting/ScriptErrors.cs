using System.Text.RegularExpressions;

namespace LastCamp.Engine;

/// <summary>
/// Writes the errors of scripts to the log, each place once with its stack. One that fails again and again is counted, and the count is
/// written ever more rarely, so that it does not bury the rest.
/// </summary>
sealed partial class ScriptErrors
{
    const string StackTitle = "\nstack traceback:";

    const int MostPlaces = 200;

    readonly Dictionary<string, long> counts = [];

    /// <summary>Logs an error, with the game's own exception if one led to it; true when its place has not failed before.</summary>
    internal bool Add(string error, Exception? cause)
    {
        string place = PlaceOf(error);
        // Beyond all reason, everything counts as one place.
        if (counts.Count >= MostPlaces && !counts.ContainsKey(place))
            place = "";
        long count = counts[place] = counts.GetValueOrDefault(place) + 1;
        if (count == 1)
            Log.Write(Level.Error, cause is null ? error : $"{error}\n{cause}");
        else if (Recurring.IsRound(count))
            Log.Write(Level.Error, Recurring.Counted(count, error));
        return count == 1;
    }

    /// <summary>File, line and stack, without the words between them, which may differ each time.</summary>
    static string PlaceOf(string error) => Origin().Match(error).Value + error[Math.Max(error.IndexOf(StackTitle, StringComparison.Ordinal), 0)..];

    [GeneratedRegex(@"^[^\n:]+:\d+:")]
    private static partial Regex Origin();
}
