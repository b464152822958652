using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>
/// The shown texts in other languages than English. Each language has a file named like its column, which gives the translation by the
/// English words: so a changed text counts as untranslated, and stays English until somebody has looked at it.
/// </summary>
sealed partial class Translations
{
    internal const string English = Folder + "texts.json", Languages = Folder + "languages.json";

    const string Folder = "texts/", Ending = ".json";
    const int MostNamed = 5;

    readonly Dictionary<string, Dictionary<string, string>> all = [];

    internal Translations(Workbench bench)
    {
        foreach (string file in bench.Below(Folder, Ending).Where(IsTranslation))
            all[ColumnOf(file)] = Read(file, bench);
    }

    /// <summary>Adds the other languages to a text that has its English one.</summary>
    internal void AddTo(Dictionary<string, object> text)
    {
        if (!text.TryGetValue("EN", out object? english))
            return;
        foreach ((string language, Dictionary<string, string> known) in all)
            text.TryAdd(language, known.GetValueOrDefault((string)english, (string)english));
        // Languages without a column read this one.
        text.TryAdd("ZH_CN", english);
    }

    /// <summary>Says which texts each language still lacks, and which translations nobody needs any more. Neither stops a build.</summary>
    internal static void Report(string content, TextWriter news)
    {
        HashSet<string> english = [.. (ReadFile(content, English)?.Members ?? []).Select(static text => text.Value["EN"]?.Text).OfType<string>()];
        foreach (string file in Directory.EnumerateFiles(Path.Combine(content, Folder), "*" + Ending).Select(f => Folder + Path.GetFileName(f)).Where(IsTranslation).Order())
        {
            HashSet<string> known = [.. (ReadFile(content, file)?.Members ?? []).Select(static text => text.Key)];
            Tell(file, "has no translation for", [.. english.Except(known)]);
            Tell(file, "translates what the game no longer says:", [.. known.Except(english)]);
        }

        void Tell(string file, string what, string[] texts)
        {
            if (texts.Length > 0)
                news.WriteLine($"{file} {what} {string.Join(", ", texts.Take(MostNamed).Select(static t => $"\"{t}\""))}{(texts.Length > MostNamed ? $" and {texts.Length - MostNamed} more" : "")}");
        }
    }

    static Dictionary<string, string> Read(string file, Workbench bench)
    {
        if (!TableSchema.Of("Des").Exists(column => column.Name == ColumnOf(file) && column.Type == "string"))
            bench.Error(new Place(file, 1), $"there is no language '{ColumnOf(file)}'");
        var known = new Dictionary<string, string>();
        foreach ((string english, SourceValue translation) in bench.Json(file)?.Members ?? [])
        {
            var at = new Place(file, translation.Line);
            string text = translation.Text ?? "";
            if (TableValues.Read("string", text, out string problem) is null)
                bench.Error(at, problem);
            else if (!PlacesOf(english).SequenceEqual(PlacesOf(text)))
                bench.Error(at, $"'{text}' must have the same numbered places as '{english}'");
            known[english] = text;
        }
        return known;
    }

    static IEnumerable<string> PlacesOf(string text) => NumberedPlace().Matches(text).Select(static place => place.Value).Order(StringComparer.Ordinal);

    static SourceValue? ReadFile(string content, string file) => SourceReader.Read(File.ReadAllBytes(Path.Combine(content, file)), file);

    static bool IsTranslation(string file) => file is not English and not Languages;

    static string ColumnOf(string file) => Path.GetFileNameWithoutExtension(file);

    [GeneratedRegex(@"\{\d[^}]*\}")]
    private static partial Regex NumberedPlace();
}
