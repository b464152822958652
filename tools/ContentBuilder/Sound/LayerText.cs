namespace LastCamp.ContentBuilder;

/// <summary>One line of a recipe: "noise c=pink d=40 | lp 2000 | -3dB" is a source with its values, effects, and a level.</summary>
sealed class LayerText
{
    readonly Dictionary<string, string> values;

    internal LayerText(string line)
    {
        string[] parts = line.Split('|', StringSplitOptions.TrimEntries);
        string[] head = parts[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Source = head[0];
        values = head.Skip(1).Select(static w => w.Split('=')).ToDictionary(static w => w[0], static w => w[1]);
        List<string[]> effects = [];
        foreach (string part in parts.Skip(1))
        {
            string[] words = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words[0].EndsWith("dB", StringComparison.Ordinal))
                Decibels += Glide.Number(words[0][..^2]);
            else
                effects.Add(words);
        }
        Effects = effects;
    }

    internal string Source { get; }
    internal IReadOnlyList<string[]> Effects { get; }
    internal double Decibels { get; }

    /// <summary>How long effects ring on after the source has ended.</summary>
    internal double Ringing => Effects.Any(static e => e[0] == "space") ? 1500 : Effects.Any(static e => e[0] == "comb") ? 300 : 0;

    internal bool Has(string key) => values.ContainsKey(key);
    internal double this[string key, double fallback] => values.TryGetValue(key, out string? text) ? Glide.Number(text) : fallback;
    internal string Word(string key, string fallback) => values.GetValueOrDefault(key, fallback);
}
