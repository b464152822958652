using System.Globalization;
using System.Text.RegularExpressions;

namespace LastCamp.Engine;

/// <summary>What was written behind a program's name: switches like "--watch" and values like "--fps 30".</summary>
public sealed partial class CommandLine(string[] words)
{
    const string Mark = "--";

    /// <summary>Accepts only the options that a program's help lists, so that the two can't part.</summary>
    /// <exception cref="FormatException">There is another one.</exception>
    public void Check(string help)
    {
        if (words.Where(static w => w.StartsWith(Mark, StringComparison.Ordinal)).Except(Option().Matches(help).Select(static m => m.Value)).FirstOrDefault() is { } unknown)
            throw new FormatException($"There is no option {unknown}.");
    }

    public bool Has(string name) => words.Contains(Mark + name);

    public string Text(string name, string usual = "")
    {
        int at = Array.IndexOf(words, Mark + name);
        if (at < 0)
            return usual;
        return at + 1 < words.Length ? words[at + 1] : throw new FormatException($"{Mark}{name} needs a value.");
    }

    public int Number(string name, int usual) => Has(name) ? Parse(name, Text(name)) : usual;

    /// <summary>Reads a number that may have a sign and a fraction.</summary>
    public float Real(string name, float usual)
    {
        if (!Has(name))
            return usual;
        return float.TryParse(Text(name), CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)
            ? value
            : throw new FormatException($"{Mark}{name} takes a number, not \"{Text(name)}\".");
    }

    public (int Width, int Height) Size(string name, int usualWidth, int usualHeight) => Numbers(name, 'x') switch
    {
        [] => (usualWidth, usualHeight),
        [> 0 and int width, > 0 and int height] => (width, height),
        _ => throw new FormatException($"{Mark}{name} takes a width and a height, like 1280x720."),
    };

    /// <summary>Reads a list like "20,45".</summary>
    public int[] Numbers(string name, char between) => Has(name) ? [.. Text(name).Split(between).Select(part => Parse(name, part))] : [];

    static int Parse(string name, string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int value)
        ? value
        : throw new FormatException($"{Mark}{name} takes whole numbers, not \"{text}\".");

    // One blank before it, and it only stands in a sentence.
    [GeneratedRegex(@"(?<=  )--\w+")]
    private static partial Regex Option();
}
