/*
 * Writes two JSON resources: the list of languages, and a short list of texts picked by fixed keys
 * from the English source. Each picked text is joined with its translations. Building ends before
 * the second one if the bench has failed.
 */
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Packs the texts that the program shows before its tables are there, and the list of languages.</summary>
sealed class TextStep : ContentStep
{
    const string Texts = Translations.English, Languages = Translations.Languages;

    static ReadOnlySpan<int> BootTexts => [22, 58, 59, 60, 61, 62, 63, 83, 84, 102, 108, 109, 110, 111, 112, 113, 114, 115, 116, 117, 118, 119, 120, 121, 122, 123, 124, 13001];

    internal override IEnumerable<string> Units(SourceTree tree) => ["texts"];

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Find(Languages) is { } languages)
            bench.Add(Target.Resources, "Localization/LanguageType.json", SourceWriter.Write(languages));
        else
            bench.Error(new Place(Languages, 1), "the list of languages is missing");

        SourceValue? all = bench.Find(Texts);
        if (bench.Failed)
            return;
        var translations = new Translations(bench);
        var boot = new List<Dictionary<string, object>>();
        foreach (int key in BootTexts)
        {
            // If the source or the key is absent, the text is reported and skipped, so one run
            // names all the missing ones.
            if (all?[$"{key}"]?.Members is not { } texts)
            {
                bench.Error(new Place(Texts, 1), $"the text {key} is missing; the program shows it while it starts");
                continue;
            }
            // A member that is not a text becomes an empty string.
            Dictionary<string, object> entry = texts.ToDictionary(t => t.Key, t => (object)(t.Value.Text ?? ""));
            translations.AddTo(entry);
            // Set last and as a number, so it replaces any "Key" that came from the texts or
            // translations.
            entry["Key"] = key;
            boot.Add(entry);
        }
        // This encoder leaves letters such as é as they are, where the default one would write an
        // escape.
        string json = JsonSerializer.Serialize(boot, new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        bench.Add(Target.Resources, "Localization/Localization.json", Encoding.UTF8.GetBytes(json));
    }
}
