using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>A line of an authored screen with those that stand further right below it.</summary>
sealed partial class ScreenLine(Place at, int indent, List<string> words)
{
    internal Place At { get; } = at;
    internal int Indent { get; } = indent;

    /// <summary>Split at spaces; what stands in quotes stays whole, with its quotes.</summary>
    internal List<string> Words { get; } = words;

    internal List<ScreenLine> Below { get; } = [];

    /// <summary>Reads a text; "#" at the start of a line is a remark.</summary>
    internal static List<ScreenLine> Read(string text, string file)
    {
        var top = new List<ScreenLine>();
        var open = new Stack<ScreenLine>();
        string[] lines = text.ReplaceLineEndings("\n").Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            string words = line.TrimStart();
            if (words.Length == 0 || words[0] == '#')
                continue;
            var read = new ScreenLine(new Place(file, i + 1), line.Length - words.Length, Word().Matches(words).Select(m => m.Value).ToList());
            while (open.Count > 0 && open.Peek().Indent >= read.Indent)
                open.Pop();
            (open.Count > 0 ? open.Peek().Below : top).Add(read);
            open.Push(read);
        }
        return top;
    }

    [GeneratedRegex("""[^\s"']*"[^"]*"|[^\s"']*'[^']*'|\S+""")]
    private static partial Regex Word();
}
