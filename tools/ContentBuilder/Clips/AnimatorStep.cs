using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Builds the state machines of characters. An author lists layers and their states, each named like its clip or written "State: Clip"; the
/// builder finds the clips for all directions and for all that may be in the hands.
/// </summary>
sealed class AnimatorStep : ContentStep
{
    const string Ending = ".animator.json";

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below("assets/", Ending);

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        string path = Workbench.AssetPath(unit);
        var r = new Recipe(source);
        string folder = r.Text("clips", "Ani/C1/");
        var book = new ClipBook(bench, "assets/" + folder);
        var layers = new List<object>();
        foreach (SourceValue value in r.Items("layers"))
        {
            var layer = new Recipe(value);
            var states = new List<object>();
            foreach (SourceValue state in layer.Items("states"))
            {
                if (State(state, book, folder, path, bench) is { } made)
                    states.Add(made);
            }
            layers.Add(new
            {
                Name = layer.Text("name", ""),
                Speed = layer.Text("speed", ""),
                Additive = layer.Truth("additive"),
                Bones = layer.Items("bones").Select(static b => b.Text),
                Steady = layer.Text("steady", ""),
                ShortestFade = layer.Number("fade", 0),
                States = states,
            });
            layer.Close();
        }
        r.Close();
        var data = new { Layers = layers, Parameters = new Dictionary<string, float> { ["AniBaseSpeed"] = 1, ["AniUpSpeed"] = 1, ["AniAddSpeed"] = 1, ["PosY"] = 1 }, Bones = Body.Names, Kind = "WeaponType" };
        bench.Add(Target.Bundle, path + ".json", JsonSerializer.SerializeToUtf8Bytes(data), nameof(AnimatorData));
    }

    /// <summary>"State", "State: Clip", or a list of that and the seconds in which the state lets go after its end. A state without a clip is written "State:".</summary>
    static object? State(SourceValue value, ClipBook book, string folder, string from, Workbench bench)
    {
        float release = (float)(value.Items is [_, { Number: { } seconds }] ? seconds : 0);
        string text = value.Text ?? value.Items?[0].Text ?? "";
        string[] parts = text.Split(':', 2, StringSplitOptions.TrimEntries);
        string name = parts[0], clip = parts[^1];
        bench.Offers("Clip/" + name);
        if (clip == "")
            return new { Name = name };
        if (clip.StartsWith('='))
            return new { Name = name, Slot = clip[1..], Release = release };
        if (!book.Has(clip))
        {
            value.Complain($"there is no clip '{clip}'");
            return null;
        }

        string At(string variant)
        {
            bench.Needs(from, folder + variant, new Place(value.File, value.Line));
            return "@" + folder + variant;
        }
        if (!book.HasHolds(clip))
            return new { Name = name, Clip = At(clip), Release = release };
        var blend = new List<object>();
        foreach (Hold hold in Hold.All)
        {
            foreach (int direction in book.IsGait(clip) ? ClipBook.Directions : [0])
            {
                V3 way = SimMath.Euler(0, direction, 0) * V3.UnitZ;
                blend.Add(new { At = book.IsGait(clip) ? new[] { MathF.Round(way.X, 3), MathF.Round(way.Z, 3) } : [], For = hold.Kinds, Clip = At(ClipBook.NameOf(clip, direction, hold)) });
            }
        }
        return new { Name = name, By = book.IsGait(clip) ? new[] { "PosX", "PosY" } : [], Blend = blend, Release = release };
    }
}
