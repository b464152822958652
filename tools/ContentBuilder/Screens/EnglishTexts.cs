using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>Screens and scripts name a text by its English words; this finds its key.</summary>
sealed class EnglishTexts
{
    const string File = Translations.English;

    readonly Dictionary<string, int> keys = [];
    readonly Workbench bench;
    readonly bool isReadable;

    internal EnglishTexts(Workbench bench)
    {
        this.bench = bench;
        SourceValue? all = bench.Json(File);
        isReadable = all is not null;
        foreach ((string key, SourceValue value) in all?.Members ?? [])
        {
            if (value["EN"]?.Text is { } english)
                keys.TryAdd(english, int.Parse(key, CultureInfo.InvariantCulture));
        }
    }

    /// <summary>A text that nobody wrote is an error at the place that asks for it.</summary>
    internal int KeyOf(string english, Place at)
    {
        if (!keys.TryGetValue(english, out int key) && isReadable)
            bench.Error(at, $"there is no text '{english}' in {File}");
        return key;
    }
}
