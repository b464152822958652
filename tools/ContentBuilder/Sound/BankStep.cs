using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Makes the sound banks: which recipes an event plays, where they are heard, and what they stop. Every event is there a second time
/// with "_3P", for what others do. Names in angle brackets stand for the states of a switch.
/// </summary>
sealed partial class BankStep : ContentStep
{
    const string Source = "sound/banks.json", Folder = "sound/";

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Has(Source) ? [Source] : [];

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        var recipes = new SortedDictionary<string, SoundRecipe>(StringComparer.Ordinal);
        foreach (string file in bench.Below(Folder, ".json"))
        {
            if (file != Source && bench.Json(file) is { } one)
                RecipeReader.Read(one).ForEach(r => recipes[r.Name] = r);
        }
        var places = new SoundPlaces(source["distance"]);
        foreach ((string bank, SourceValue events) in source["banks"]?.Members ?? [])
            Write(bank, Events(events), recipes, places, bench);
        if (source["gun"] is not { } gun)
            return;
        foreach (string row in recipes.Keys.Where(static n => n.StartsWith("Gun/", StringComparison.Ordinal)).Select(static n => n.Split('/')[1]).Distinct())
        {
            IEnumerable<(string, SourceValue)> events = Events(gun)
                .Where(e => !PlayOf(e.Value).Contains("Burst", StringComparison.Ordinal) || recipes.ContainsKey($"Gun/{row}/Burst"));
            Write(row, events, recipes, places, bench, row);
        }
    }

    static IEnumerable<(string Name, SourceValue Value)> Events(SourceValue events) => (events.Members ?? []).Select(static m => (m.Key, m.Value));

    static string PlayOf(SourceValue e) => e.Text ?? e["play"]?.Text ?? "";

    static void Write(string bank, IEnumerable<(string Name, SourceValue Value)> events, SortedDictionary<string, SoundRecipe> recipes, SoundPlaces places, Workbench bench, string gun = "")
    {
        List<SoundEvent> made = [];
        foreach ((string name, SourceValue value) in events)
        {
            string full = name.Replace("<gun>", gun);
            foreach (string suffix in (ReadOnlySpan<string>)["", "_3P"])
            {
                var sounds = new List<Sound>();
                foreach (string play in PlayOf(value).Replace("<gun>", gun).Split('+', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
                {
                    int before = sounds.Count;
                    AddSounds(play, suffix != "", recipes, places, sounds);
                    if (sounds.Count == before)
                        bench.Error(new Place(value.File, value.Line), $"there is no recipe '{play}'");
                }
                made.Add(new SoundEvent
                {
                    Name = full + suffix,
                    Sounds = [.. sounds],
                    Stops = [.. (value["stops"]?.Items ?? []).SelectMany(s => s.Text == "*" ? ["*"] : (string[])[s.Text!.Replace("<gun>", gun), s.Text.Replace("<gun>", gun) + "_3P"])],
                    Everywhere = value["everywhere"]?.Truth ?? false,
                });
                bench.Offers($"Sound/{full}{suffix}");
            }
        }
        bench.Offers($"Bank/{bank}");
        string text = JsonSerializer.Serialize(new { Events = made }, Plain);
        bench.Add(Target.Bank, bank.ToLowerInvariant() + ".bnk", Encoding.UTF8.GetBytes(text));
    }

    static void AddSounds(string play, bool others, SortedDictionary<string, SoundRecipe> recipes, SoundPlaces places, List<Sound> into)
    {
        string[] switches = [.. Bracket().Matches(play).Select(static m => m.Groups[1].Value)];
        var pattern = new Regex("^" + Bracket().Replace(Regex.Escape(play).Replace("\\<", "<"), "([^/]+)") + "$");
        foreach ((string name, SoundRecipe recipe) in recipes)
        {
            Match match = pattern.Match(name);
            if (!match.Success)
                continue;
            (float near, float far) = places.Of(name);
            into.Add(new Sound
            {
                Play = name,
                Loop = recipe.Loop,
                // Steps of others have to be heard over the wind; everything else of theirs stays a little behind the own sounds.
                Volume = !others || far == 0 ? 1 : name.StartsWith("Step/", StringComparison.Ordinal) ? 1.58f : 0.84f,
                Near = near,
                Far = far,
                Reach = name.Contains("/Far", StringComparison.Ordinal) || name.EndsWith("BlastFar", StringComparison.Ordinal) ? SoundReach.Distant
                    : recipes.ContainsKey(name.Replace("/Single", "/Far").Replace("/Burst", "/FarBurst").Replace("/Blast", "/BlastFar")) && !name.Contains("Sil") && Cross().IsMatch(name) ? SoundReach.Close
                    : SoundReach.All,
                Channel = name.Split('/')[0] switch
                {
                    "Music" => "music_vol",
                    "Ambience" => "amb_vol",
                    _ => "sfx_vol",
                },
                Sway = recipe.Loop || name.StartsWith("UI/", StringComparison.Ordinal) || name.StartsWith("Mark/", StringComparison.Ordinal) ? 0
                    : name.StartsWith("Gun/", StringComparison.Ordinal) ? 0.015f : 0.03f,
                Hushes = name.StartsWith("Gun/", StringComparison.Ordinal) && !name.Contains("Clip") || name == "Grenade/Blast",
                When = switches.Select((s, i) => (s, match.Groups[i + 1].Value)).ToDictionary(),
            });
        }
    }

    static readonly JsonSerializerOptions Plain = new() { IncludeFields = true, Converters = { new System.Text.Json.Serialization.JsonStringEnumConverter() } };

    [GeneratedRegex("<([^>]+)>")]
    private static partial Regex Bracket();

    [GeneratedRegex("/(Single|Burst|Blast)$")]
    private static partial Regex Cross();
}

/// <summary>How far sounds carry, by patterns of their names; the first that fits counts.</summary>
sealed class SoundPlaces
{
    readonly List<(Regex Pattern, float Near, float Far)> all = [];

    internal SoundPlaces(SourceValue? table)
    {
        foreach ((string pattern, SourceValue v) in table?.Members ?? [])
            all.Add((new Regex("^" + Regex.Escape(pattern).Replace("\\*", ".*") + "$"), (float)v.Items![0].Number!.Value, (float)v.Items[1].Number!.Value));
    }

    /// <summary>Without a distance a sound is heard everywhere.</summary>
    internal (float Near, float Far) Of(string name)
    {
        foreach ((Regex pattern, float near, float far) in all)
        {
            if (pattern.IsMatch(name))
                return (near, far);
        }
        return (1, 0);
    }
}
