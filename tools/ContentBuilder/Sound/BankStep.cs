/*
 * Turns one table of banks into a JSON list of events per bank, and offers the bank and event
 * names to the rest of the build. Build first reads the recipes, then fills list names into banks
 * and their events, and writes the banks last, since several entries may add to the same one.
 * Events makes the sounds of an event through Sounds, which finds recipes by name, and has Tune
 * lay the tables "heard" and then "own" or "others" over them.
 */
using System.IO.Enumeration;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Makes the sound banks: which recipes an event plays, how they are heard, and what they stop. Every event is there a second time
/// with "_3P", for what others do. A word in angle brackets stands for each name of a list, or else for each state of a switch.
/// </summary>
sealed partial class BankStep : ContentStep
{
    internal const string Source = "sound/banks.json", Folder = "sound/";

    const string Others = "_3P";

    /// <summary>
    /// Writes fields as well as properties, and enum values by their names.
    /// </summary>
    static readonly JsonSerializerOptions Plain = new() { IncludeFields = true, Converters = { new JsonStringEnumConverter() } };

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Has(Source) ? [Source] : [];

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        // The bank table lies in the same folder and must be left out. Files that give no JSON
        // drop out at OfType, and an event may play recipes from any of the others.
        List<SoundRecipe> recipes = [.. bench.Below(Folder, ".json").Where(static f => f != Source).Select(bench.Json).OfType<SourceValue>().SelectMany(RecipeReader.Read)];
        var banks = new Dictionary<string, List<SoundEvent>>();
        foreach ((string written, SourceValue events) in source["banks"]?.Members ?? [])
        {
            foreach (Func<string, string> fill in Fillings(written, source))
            {
                // Two entries that come to the same name share one bank, hence TryAdd and
                // AddRange.
                banks.TryAdd(fill(written), []);
                banks[fill(written)].AddRange((events.Members ?? []).SelectMany(e => Events(fill(e.Key), e.Value, fill, source, recipes)));
            }
        }
        foreach ((string bank, List<SoundEvent> events) in banks)
        {
            bench.Offers($"Bank/{bank}");
            events.ForEach(e => bench.Offers($"Sound/{e.Name}"));
            bench.Add(Target.Listed, bank.ToLowerInvariant() + ".bnk", Encoding.UTF8.GetBytes(JsonSerializer.Serialize(new { Events = events }, Plain)));
        }
    }

    /// <summary>For each name of the list that a text mentions, what puts this name in.</summary>
    static IEnumerable<Func<string, string>> Fillings(string text, SourceValue source)
    {
        // Only the first bracket counts, but each place where it stands is filled. With a list
        // "gun" of A and B, "Fire_<gun>" gives two functions, for "Fire_A" and "Fire_B". If no
        // list is found the text stays as it is, so that Sounds can read the bracket as a switch.
        Match word = Bracket().Match(text);
        return source["lists"]?[word.Groups[1].Value]?.Items is { } names
            ? names.Select(name => (Func<string, string>)(t => t.Replace(word.Value, name.Text)))
            : [static t => t];
    }

    static IEnumerable<SoundEvent> Events(string name, SourceValue value, Func<string, string> fill, SourceValue source, List<SoundRecipe> recipes)
    {
        // An event is either just a text or an object with "play"; "a + b" plays both.
        string[] plays = fill(value.Text ?? value["play"]?.Text ?? "").Split('+', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        // The name chosen for the bank goes in first; a list still mentioned after that yields one
        // stop for each of its names.
        string[] stops = [.. (value["stops"]?.Items ?? []).Select(s => fill(s.Text ?? "")).SelectMany(s => Fillings(s, source).Select(each => each(s)))];
        foreach (string play in plays.Where(p => !Sounds(p, recipes).Any()))
            value.Complain($"there is no recipe '{play}'");
        foreach (string full in name.EndsWith(Others, StringComparison.Ordinal) ? [name] : (string[])[name, name + Others])
        {
            // Made anew for each of the two events, because Tune changes the sounds in place and
            // "own" values would otherwise reach the "_3P" event.
            Sound[] sounds = [.. plays.SelectMany(p => Sounds(p, recipes))];
            Tune(sounds, source["heard"]);
            Tune(sounds, source[full.EndsWith(Others, StringComparison.Ordinal) ? "others" : "own"]);
            // Both events stop both kinds: "Reload" becomes "Reload" and "Reload_3P". The "*" gets
            // no twin.
            yield return new SoundEvent
            {
                Name = full,
                Sounds = sounds,
                Stops = [.. stops, .. stops.Where(static s => s != "*").Select(static s => s + Others)],
                Everywhere = value["everywhere"]?.Truth ?? false,
            };
        }
    }

    static IEnumerable<Sound> Sounds(string play, List<SoundRecipe> recipes)
    {
        string[] switches = [.. Bracket().Matches(play).Select(static m => m.Groups[1].Value)];
        // Regex.Escape leaves angle brackets alone, so they can still be replaced. "step/<ground>"
        // becomes "^step/([^/]*)$", which fits "step/grass" with ground = grass, but not
        // "step/grass/wet". A switch may stand only once in a play, as ToDictionary throws on a
        // second key of the same name.
        string pattern = $"^{Bracket().Replace(Regex.Escape(play), "([^/]*)")}$";
        return from recipe in recipes
               let match = Regex.Match(recipe.Name, pattern)
               where match.Success
               select new Sound
               {
                   Play = recipe.Name,
                   Loop = recipe.Loop,
                   Shots = recipe is { Loop: true, Shots: > 1 } ? recipe.Shots : 0,
                   Level = (float)recipe.Level,
                   When = switches.Select((name, i) => (name, match.Groups[i + 1].Value)).ToDictionary(),
               };
    }

    /// <summary>Every line of a table whose patterns fit a sound sets its values; later lines win.</summary>
    static void Tune(Sound[] sounds, SourceValue? table)
    {
        foreach ((string patterns, SourceValue values) in table?.Members ?? [])
        {
            // One fitting pattern of the line is enough; they are parted by spaces, may hold * and
            // ?, and heed capitals.
            foreach (Sound sound in sounds.Where(s => patterns.Split(' ').Any(p => FileSystemName.MatchesSimpleExpression(p, s.Play, ignoreCase: false))))
                new ValueCompiler(near: null).Fill(sound, values);
        }
    }

    [GeneratedRegex("<([^>]+)>")]
    private static partial Regex Bracket();
}
