/*
 * Turns the JSON of a recipe file into SoundRecipe objects with their numbers worked out. Read
 * lists the single sounds and each allowed pair of row and part, and hands Make their values in
 * order from general to special. Make gathers plain numbers first, then those written as texts,
 * and only then fills the layers and the bus, because Fill needs the numbers to be known. A name
 * or number that can't be resolved ends the reading with a FormatException.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Reads recipes: single sounds, and families that cross rows with parts, such as guns with the sounds that each gun makes. A part may be
/// "like" another one and change some of its numbers.
/// </summary>
static partial class RecipeReader
{
    internal static List<SoundRecipe> Read(SourceValue file)
    {
        List<SoundRecipe> all = [];
        foreach ((string name, SourceValue sound) in file["sounds"]?.Members ?? [])
            all.Add(Make(name, sound));
        foreach ((string family, SourceValue value) in file["families"]?.Members ?? [])
        {
            foreach ((string row, SourceValue rowValues) in value["rows"]?.Members ?? [])
            {
                foreach ((string part, SourceValue partValues) in value["parts"]?.Members ?? [])
                {
                    // A part with "only" exists just for the rows it lists.
                    if (partValues["only"]?.Items is { } only && only.All(v => v.Text != row))
                        continue;
                    string name = $"{family}/{row}{(part == "" ? "" : "/" + part)}";
                    // The values of the part that it is like go between the row and the part
                    // itself, so the part's own numbers win. This goes one step deep: a "like" in
                    // that other part is not followed.
                    all.Add(partValues["like"]?.Text is { } like
                        ? Make(name, rowValues, value["parts"]![like] ?? throw new FormatException($"{name}: there is no part '{like}'"), partValues)
                        : Make(name, rowValues, partValues));
                }
            }
        }
        return all;
    }

    /// <summary>
    /// For plain numbers a later source replaces an earlier one, but layers, bus and tracks add up:
    /// a part that is like another keeps that one's layers and puts its own after them.
    /// </summary>
    static SoundRecipe Make(string name, params SourceValue[] sources)
    {
        var numbers = new Dictionary<string, double>();
        List<string> layers = [], bus = [];
        List<Track> tracks = [];
        foreach (SourceValue source in sources)
        {
            foreach ((string key, SourceValue value) in source.Members ?? [])
            {
                if (value.Number is { } number)
                    numbers[key] = number;
                else if (key == "layers")
                    layers.AddRange(value.Items!.Select(static v => v.Text!));
                else if (key == "bus")
                    bus.AddRange(value.Items!.Select(static v => v.Text!));
                else if (key == "tracks")
                    tracks.AddRange(value.Items!.Select(static t => new Track(t["play"]!.Text!, t["notes"]!.Text!, t["gain"]!.Number!.Value, t["pan"]?.Number ?? 0)));
            }
        }
        // Numbers written as texts are worked out of the plain ones.
        foreach (SourceValue source in sources)
        {
            // Runs after the plain numbers of every source are in, so a row's text can use a
            // number of its part. A text can use another text's result only if that one came
            // earlier, and it replaces a plain number of the same key, even one from a later
            // source.
            foreach ((string key, SourceValue value) in source.Members ?? [])
            {
                if (value.Text is { } text && key != "like")
                    numbers[key] = Glide.Number(Fill(text, numbers, name));
            }
        }

        double Of(string key, double fallback) => numbers.GetValueOrDefault(key, fallback);
        // With loopShots the length follows from the shots, and "len" is not used: 4 shots with a
        // gap of 100 make 400 ms.
        double loopShots = Of("loopShots", 0), gap = Of("gap", 0);
        // "lift" is added to the level, so a part can be 3 dB louder than its row without knowing
        // the row's level: -18 and 3 give -15.
        return new SoundRecipe
        {
            Name = name,
            Length = loopShots > 0 ? loopShots * gap : Of("len", 500),
            Level = Of("level", -18) + Of("lift", 0),
            Peak = Of("peak", -1.5),
            Loop = Of("loop", 0) > 0,
            Channels = (int)Of("stereo", 0) + 1,
            Versions = (int)Of("vary", 1),
            Shots = (int)(loopShots > 0 ? loopShots : Of("shots", 1)),
            Gap = gap,
            Pitch = Of("pitch", 0.03),
            Layers = [.. layers.Select(l => Fill(l, numbers, name))],
            Bus = [.. bus.Select(b => Fill(b, numbers, name))],
            Tracks = [.. tracks],
            Beat = Of("beat", 500),
        };
    }

    /// <summary>Puts numbers in place of "{low*3}".</summary>
    static string Fill(string text, Dictionary<string, double> numbers, string name) => Opening().Replace(text, match =>
    {
        // A word counts as a name first and as a number only if no value has that name.
        double Value(string word) =>
            numbers.TryGetValue(word, out double known) || double.TryParse(word, CultureInfo.InvariantCulture, out known)
                ? known
                : throw new FormatException($"{name} has no value '{word}'");

        double v = Value(match.Groups[1].Value);
        // Goes from left to right, with no precedence: "{low+2*3}" with low = 10 gives 36, not 16.
        foreach (Match step in Step().Matches(match.Groups[2].Value))
        {
            double w = Value(step.Groups[2].Value);
            v = step.Groups[1].Value switch
            {
                "*" => v * w,
                "/" => v / w,
                "+" => v + w,
                _ => v - w,
            };
        }
        // Written with a point in any culture, as Glide.Number expects, and rounded to four
        // decimals.
        return v.ToString("0.####", CultureInfo.InvariantCulture);
    });

    /// <summary>
    /// A sign can't follow another, so "{low*-2}" doesn't match and would stay in the text as it
    /// is.
    /// </summary>
    [GeneratedRegex(@"\{([\w.]+)((?:[*+/-][\w.]+)*)\}")]
    private static partial Regex Opening();

    [GeneratedRegex(@"([*+/-])([\w.]+)")]
    private static partial Regex Step();
}
