/*
 * Renders a recipe channel by channel: every shot adds its layers to the mix, then the tracks are
 * added, the bus effects run over the sum, and mastering finishes all channels together. AddLayer
 * makes, shapes and scales one layer, and AddTrack uses it again for each note. Chance comes only
 * from seeds built from names, versions and positions, so the same recipe always draws the same
 * numbers. Changing a seed or the order of draws changes the sounds.
 */
using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>Turns a recipe into samples: adds up its layers and tracks, and brings the sum to its level.</summary>
static class Synth
{
    internal const int Rate = 48000;

    /// <summary>
    /// Milliseconds to samples: 400 ms are 19200.
    /// </summary>
    internal static int Samples(double ms) => (int)Math.Round(ms * Rate / 1000);

    /// <summary>One array for each channel.</summary>
    internal static float[][] Render(SoundRecipe recipe, int version)
    {
        var channels = new float[recipe.Channels][];
        ulong name = SoundDice.Seed(recipe.Name);
        for (int c = 0; c < channels.Length; c++)
        {
            var mix = new float[Samples(recipe.Length)];
            // A recipe without shots still sounds once.
            for (int shot = 0; shot < Math.Max(1, recipe.Shots); shot++)
            {
                // The channel is left out of this seed, so both ears agree on the pitch of a shot.
                ulong seed = name + (ulong)(version * 131 + shot * 17 + 1);
                double pitch = new SoundDice(seed).Around(recipe.Pitch);
                for (int l = 0; l < recipe.Layers.Length; l++)
                {
                    // What both ears share and what each hears for itself come from two streams.
                    var shared = new SoundDice(seed + (ulong)l * 7919);
                    var own = new SoundDice(seed + (ulong)(l * 7919 + c * 104729 + 5));
                    AddLayer(mix, recipe.Layers[l], shared, own, pitch, shot * recipe.Gap, recipe.Loop, c, recipe.Channels);
                }
            }
            foreach (Track t in recipe.Tracks)
                AddTrack(mix, t, recipe, c);
            // One stream serves the whole bus, so the order of effects also decides which numbers
            // each of them gets.
            var bus = new SoundDice(name + (ulong)(version * 131 + c * 977));
            foreach (string effect in recipe.Bus)
                mix = SoundEffects.Apply(mix, effect.Split(' ', StringSplitOptions.RemoveEmptyEntries), bus, recipe.Loop, 1);
            channels[c] = SoundEffects.Apply(mix, ["hp", "24"], bus, recipe.Loop, 1);
        }
        Mastering.Finish(channels, recipe);
        return channels;
    }

    /// <summary>
    /// Makes the loudest sample 1 or -1, so that a layer's decibels mean the same for every source.
    /// The tiny floor keeps silence from being divided by zero.
    /// </summary>
    internal static void ToPeakOne(float[] x)
    {
        float top = 1e-9f;
        foreach (float v in x)
            top = Math.Max(top, Math.Abs(v));
        for (int i = 0; i < x.Length; i++)
            x[i] /= top;
    }

    static void AddLayer(float[] mix, string line, SoundDice shared, SoundDice own, double pitch, double late, bool loop, int channel, int channels)
    {
        var layer = new LayerText(line);
        // The start moves by up to a tenth, equally in both ears: 100 ms becomes 90 to 110, while
        // 0 stays 0.
        double at = layer["at", 0] * shared.Between(0.9, 1.1) + late;
        // In a loop, a layer with neither decay nor length fills the whole loop, without envelope
        // or offset.
        bool endless = loop && !layer.Has("d") && !layer.Has("len");
        // Without "len" a layer lasts for attack, hold and seven decays: d = 50 gives 0.3 + 350 =
        // 350.3 ms, when it is down to a thousandth.
        double life = layer["len", layer.Has("d") ? layer["a", 0.3] + layer["h", 0] + layer["d", 50] * 7 : double.PositiveInfinity];
        // In a loop a layer may outlast the mix, as Add wraps it round, but for no more than 30 s.
        // Otherwise it gets what is left after its start, and nothing if it starts past the end.
        int room = loop ? Rate * 30 : mix.Length - Math.Min(mix.Length, Samples(at));
        int count = endless ? mix.Length : Math.Min(room, double.IsInfinity(life) ? mix.Length : Samples(life + layer.Ringing));
        if (count <= 0)
            return;

        float[] x = SoundSources.Make(layer, count, shared, own, pitch, endless);
        // Shaping comes before the effects, so that their tails can ring on in the samples kept
        // for layer.Ringing.
        if (!endless)
            Shape(x, layer, Math.Min(life, count * 1000.0 / Rate));
        foreach (string[] effect in layer.Effects)
            x = SoundEffects.Apply(x, effect, own, endless, pitch);
        ToPeakOne(x);

        double level = layer.Decibels + (endless ? 0 : shared.Between(-1, 1));
        // The squares of both sides add up to 2, so the power stays equal: a pan of 0.5 gives
        // 0.707 left and 1.225 right. Pan has to stay within -1 and 1 for the root to exist.
        double side = channels == 1 ? 1 : Math.Sqrt(1 + (channel == 0 ? -layer["pan", 0] : layer["pan", 0]));
        Add(mix, x, endless ? 0 : Samples(at), (float)(Math.Pow(10, level / 20) * side), loop);
    }

    /// <summary>Attack, hold and decay; the end is rounded off so that it never clicks.</summary>
    static void Shape(float[] x, LayerText layer, double length)
    {
        double attack = layer["a", 0.3], hold = layer["h", 0], decay = layer["d", 0], release = layer["r", 5];
        int end = Samples(length);
        for (int i = 0; i < x.Length; i++)
        {
            double t = i * 1000.0 / Rate;
            // An attack of 0 never enters the first case, so nothing is divided by it; a decay of
            // 0 holds full level until the release.
            double e = t < attack ? 0.5 - 0.5 * Math.Cos(Math.PI * t / attack)
                : t < attack + hold || decay == 0 ? 1
                : Math.Exp(-(t - attack - hold) / decay);
            if (i >= end)
                e = 0;
            else if (length - t < release)
                e *= (length - t) / release;
            x[i] *= (float)e;
        }
    }

    /// <summary>Adds samples from a place on; in a loop, what runs over the end comes in again at the start.</summary>
    static void Add(float[] mix, float[] x, int from, float gain, bool loop)
    {
        for (int i = 0; i < x.Length; i++)
        {
            int k = from + i;
            if (k >= mix.Length)
            {
                if (!loop)
                    return;
                k %= mix.Length;
            }
            mix[k] += x[i] * gain;
        }
    }

    /// <summary>Plays notes such as "D3+A3:4 -:2": names joined by +, then beats; "-" rests, "x" strikes. The line repeats to the end.</summary>
    static void AddTrack(float[] mix, Track track, SoundRecipe recipe, int channel)
    {
        var part = new float[mix.Length];
        // Notes rendered so far, by their finished layer text; a repeated note of equal length is
        // made once and added again.
        var known = new Dictionary<string, float[]>();
        string[] notes = track.Notes.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        double at = 0;
        // The margin of 1 ms keeps rounding in the summed lengths from starting one more note at
        // the very end. Only the lengths move the time on, so a line needs beats above zero.
        for (int i = 0; at < recipe.Length - 1; i++)
        {
            string[] note = notes[i % notes.Length].Split(':');
            double length = Glide.Number(note[1]) * recipe.Beat;
            foreach (string one in note[0] == "-" ? [] : note[0].Split('+'))
            {
                string line = track.Play
                    .Replace("{f}", Pitch(one == "x" ? "C3" : one).ToString("0.###", CultureInfo.InvariantCulture))
                    .Replace("{len}", length.ToString("0.###", CultureInfo.InvariantCulture));
                if (!known.TryGetValue(line, out float[]? x))
                {
                    known[line] = x = new float[Math.Min(mix.Length, Samples(length + 3000))];
                    // Seeded by the text alone, so a note sounds the same in every version. It is
                    // made as a single channel outside any loop; panning and wrapping follow
                    // below, for the part.
                    AddLayer(x, line, new SoundDice(SoundDice.Seed(line)), new SoundDice(SoundDice.Seed(line) + (ulong)channel * 31), 1, 0, loop: false, 0, 1);
                }
                Add(part, x, Samples(at), 1, recipe.Loop);
            }
            at += length;
        }
        double side = Math.Sqrt(1 + (channel == 0 ? -track.Pan : track.Pan));
        Add(mix, part, 0, (float)(Math.Pow(10, track.Gain / 20) * side), loop: false);
    }

    /// <summary>The frequency of a note's name, such as "C#4".</summary>
    static double Pitch(string note)
    {
        ReadOnlySpan<int> steps = [9, 11, 0, 2, 4, 5, 7]; // A to G
        int at = 1, step = steps[char.ToUpperInvariant(note[0]) - 'A'];
        if (note[at] is '#' or 'b')
            step += note[at++] == '#' ? 1 : -1;
        int octave = int.Parse(note.AsSpan(at), CultureInfo.InvariantCulture);
        // Semitones are counted from A4: "C#4" has step 1, so 1 + 0 - 9 = -8, which gives 277.18
        // Hz.
        return 440 * Math.Pow(2, (step + 12 * (octave - 4) - 9) / 12.0);
    }
}
