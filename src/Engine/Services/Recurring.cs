using System.Text.RegularExpressions;

namespace LastCamp.Engine;

/// <summary>
/// Keeps a problem that comes back frame after frame from burying the rest of the log: it is told as it stands where it begins, and after
/// that counted, ever more rarely. One that has stayed away for a while counts as new.
/// </summary>
sealed partial class Recurring
{
    const int FramesApart = 60, MostProblems = 200, Rarer = 10;

    readonly Dictionary<string, Course> courses = [];

    readonly record struct Course(int FirstFrame, int LastFrame, long Count);

    /// <summary>What to write about a problem this time; null for nothing.</summary>
    internal string? Tell(string problem, int frame)
    {
        // Places and times change from frame to frame, while whole numbers say who or what it is.
        string kind = Measures().Replace(problem, "");
        if (!courses.TryGetValue(kind, out Course known) || frame - known.LastFrame > FramesApart)
            known = new Course(frame, frame, 0);
        if (courses.Count >= MostProblems)
            courses.Clear();
        long count = known.Count + 1;
        courses[kind] = known with { LastFrame = frame, Count = count };
        return frame == known.FirstFrame ? problem : IsRound(count) ? Counted(count, problem) : null;
    }

    internal static string Counted(long count, string problem) => $"{count} times now: {Headline(problem)}";

    internal static string Headline(string problem) => problem.Split('\n', 2)[0];

    /// <summary>1, 10, 100 and so on.</summary>
    internal static bool IsRound(long count) => count == 1 || (count % Rarer == 0 && IsRound(count / Rarer));

    [GeneratedRegex(@"\d+\.\d+")]
    private static partial Regex Measures();
}
