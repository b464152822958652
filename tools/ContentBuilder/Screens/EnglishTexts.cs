using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>Screens and scripts name a text by its English words; this finds its key.</summary>
sealed class EnglishTexts
{
    const string File = "texts/texts.json";

    readonly Dictionary<string, int> keys = [];
    readonly Workbench bench;

    internal EnglishTexts(Workbench bench)
    {
        this.bench = bench;
        foreach ((string key, SourceValue value) in bench.Json(File)?.Members ?? [])
        {
            if (value["EN"]?.Text is { } english)
                keys.TryAdd(english, int.Parse(key, CultureInfo.InvariantCulture));
        }
    }

    /// <summary>A text that nobody wrote is an error at the place that asks for it.</summary>
    internal int KeyOf(string english, Place at)
    {
        if (!keys.TryGetValue(english, out int key))
            bench.Error(at, $"there is no text '{english}' in {File}");
        return key;
    }
}
