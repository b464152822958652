/*
 * Carries out one effect of a recipe line on an array of samples. Apply picks the effect by its
 * first word and reads the others as numbers by position. Most effects change the array in place,
 * but a room returns a new one, so callers must go on with the result. A loop gets special care
 * throughout: what still rings at its end has to be heard at its start, or the seam would click.
 * The length stays the same, so a sound that doesn't loop needs room for its echoes beforehand.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace LastCamp.ContentBuilder;

/// <summary>What changes a layer or the whole sound: filters, drive, tremolo, echoes and rooms.</summary>
static class SoundEffects
{
    const int Rate = Synth.Rate;

    internal static float[] Apply(float[] x, string[] words, SoundDice dice, bool loop, double pitch)
    {
        double Value(int i, double fallback) => words.Length > i ? Glide.Number(words[i]) : fallback;
        switch (words[0])
        {
            case "lp" or "hp" or "bp":
                Filter(x, words[0], Glide.Read(words[1]), Value(2, 0.707), 0, loop);
                break;
            case "pk":
                // The gain is written before the width: "pk 800 6 2" means 6 dB with a q of 2. The
                // shelves below take a gain but no q.
                Filter(x, words[0], Glide.Read(words[1]), Value(3, 1), Value(2, 0), loop);
                break;
            case "ls" or "hs":
                Filter(x, words[0], Glide.Read(words[1]), 1, Value(2, 0), loop);
                break;
            case "drive":
                Drive(x, (float)Value(1, 2));
                break;
            case "trem":
                Tremble(x, Value(1, 4), Value(2, 0.5), Value(3, -1), dice, loop);
                break;
            case "comb":
                // The pitch shortens the delay, so the ring moves along with the sound. At least
                // one sample is needed, as the comb reads its own earlier output.
                Comb(x, Math.Max(1, (int)(Rate / (Value(1, 200) * pitch))), (float)Value(2, 0.5), loop);
                break;
            case "rev":
                Array.Reverse(x);
                break;
            case "swell":
                for (int i = 0; i < x.Length; i++)
                    x[i] *= (float)Math.Pow(i / (double)x.Length, Value(1, 2));
                break;
            case "space":
                // The level of the room is in decibels: -12 gives a factor of about 0.25.
                return InSpace(x, Space.Of(words[1]), (float)Math.Pow(10, Value(2, -12) / 20), Value(3, 1), dice, loop);
            default:
                throw new FormatException($"There is no effect '{words[0]}'");
        }
        return x;
    }

    static void Drive(float[] x, float gain)
    {
        Synth.ToPeakOne(x);
        // Brings a peak of 1 back to 1 after the curve has pressed it down.
        float back = 1 / MathF.Tanh(gain);
        for (int i = 0; i < x.Length; i++)
            x[i] = MathF.Tanh(x[i] * gain) * back;
    }

    static void Tremble(float[] x, double hz, double depth, double phase, SoundDice dice, bool loop)
    {
        // A loop needs whole swings, at least one: 4 Hz over 1.1 s would be 4.4 swings, so it
        // becomes 4, at about 3.64 Hz.
        double rate = loop ? Math.Max(1, Math.Round(hz * x.Length / Rate)) * Rate / x.Length : hz;
        // The phase is in turns, not radians; a negative one asks for a random start.
        double start = phase < 0 ? dice.Next() : phase;
        for (int i = 0; i < x.Length; i++)
            x[i] *= (float)(1 - depth * (0.5 + 0.5 * Math.Cos(2 * Math.PI * (rate * i / Rate + start))));
    }

    static void Comb(float[] x, int delay, float back, bool loop)
    {
        float[] before = loop ? (float[])x.Clone() : [];
        // Reads samples that already hold their echo, so each echo has echoes of its own.
        for (int i = delay; i < x.Length; i++)
            x[i] += x[i - delay] * back;
        if (!loop || delay >= x.Length)
            return;
        // Once more, with what rings at the end coming in at the start.
        float[] tail = x[^delay..];
        // Starts from the untouched copy, since x already holds the echoes of the first run and
        // would get them twice.
        for (int i = 0; i < x.Length; i++)
            x[i] = before[i] + (i < delay ? tail[i] : x[i - delay]) * back;
    }

    static void Filter(float[] x, string kind, Glide f, double q, double gain, bool loop)
    {
        Biquad b = default;
        // For a loop the first pass only fills the filter's memory with the end of the sound and
        // leaves x as it was; the second one writes.
        for (int pass = loop ? 0 : 1; pass < 2; pass++)
        {
            for (int i = 0; i < x.Length; i++)
            {
                // A gliding filter is tuned every 16 samples, a still one once per pass. The clamp
                // keeps the frequency within 10 to 21000 Hz whatever the glide says.
                if (i == 0 || (!f.Still && i % 16 == 0))
                    b.Tune(kind, Math.Clamp(f.At(i * 1000.0 / Rate), 10, 21000), q, gain);
                double y = b.Run(x[i]);
                if (pass == 1)
                    x[i] = (float)y;
            }
        }
    }

    /// <summary>A few echoes and a cloud of random ones that grows darker with time.</summary>
    static float[] InSpace(float[] x, Space space, float wet, double size, SoundDice dice, bool loop)
    {
        const int Stages = 7;
        int count = x.Length;
        var reflected = new float[count];
        var feed = (float[])x.Clone();
        double seconds = space.Seconds * size, energy = 0;
        List<(int Delay, float Gain)> echoes = [];

        void Reflect(int delay, double gain)
        {
            // The squares are summed to level the whole room at the end.
            energy += gain * gain;
            // In a loop an echo later than its length comes round again, and AddEchoes needs the
            // delay to be shorter than the feed.
            echoes.Add((loop ? delay % count : delay, (float)gain));
        }

        Filter(feed, "lp", new Glide(space.Bright, space.Bright, 1), 0.6, 0, loop);
        foreach ((double ms, double strength) in space.Echoes)
        {
            double gain = strength * Math.Sqrt(seconds * 58);
            Reflect(Synth.Samples(ms * size * dice.Between(0.93, 1.07)), gain);
        }
        double from = space.First;
        for (int stage = 0; stage < Stages; stage++)
        {
            // Stages grow longer: of 2 s, the first ends about 89 ms after the room's first echo
            // and the last at the full 2 s.
            double to = space.First + seconds * 1000 * Math.Pow((stage + 1.0) / Stages, 1.6);
            double hz = space.Bright * Math.Pow(space.Dark / space.Bright, (stage + 0.5) / Stages) * 1.6;
            // Must come before the filter: the echoes gathered so far belong to the feed as bright
            // as it still is. Each filter works on the last one's result, so the feed gets darker
            // from stage to stage.
            AddEchoes(reflected, feed, echoes, loop);
            Filter(feed, "lp", new Glide(hz, hz, 1), 0.6, 0, loop);
            double step = 1000 / space.Density * (1 + stage * 0.35);
            for (double t = from; t < to; t += step)
            {
                double at = t + dice.Next() * step;
                // Falls by 60 dB over the room's seconds. The root of the step makes up for the
                // thinner echoes of later stages, where fewer but stronger ones carry the same
                // energy.
                double gain = Math.Pow(10, -3 * (at - space.First) / 1000 / seconds) * Math.Sqrt(step);
                // Random signs keep the echoes from piling up in one direction.
                Reflect(Synth.Samples(at), dice.Next() < 0.5 ? gain : -gain);
            }
            from = to;
        }
        AddEchoes(reflected, feed, echoes, loop);

        // Makes "wet" mean the same however many echoes there are; the small addend avoids a
        // division by 0 when there are none.
        float level = wet / (float)Math.Sqrt(energy + 1e-9);
        for (int i = 0; i < count; i++)
            reflected[i] = x[i] + reflected[i] * level;
        return reflected;
    }

    /// <summary>Adds the echoes and empties their list. A room has thousands, so they go piece by piece, each small enough for the processor's cache.</summary>
    static void AddEchoes(float[] to, float[] feed, List<(int Delay, float Gain)> echoes, bool loop)
    {
        const int Piece = 2048;
        for (int start = 0; start < to.Length; start += Piece)
        {
            int end = Math.Min(start + Piece, to.Length);
            foreach ((int delay, float gain) in echoes)
            {
                // The place in this piece from which the echo reads the feed's start onwards. For
                // a delay beyond the piece it is the end, and nothing is added here.
                int arrives = Math.Clamp(delay, start, end);
                if (arrives < end)
                    AddTimes(to.AsSpan(arrives..end), feed.AsSpan(arrives - delay), gain);
                // What lies before the delay comes from the feed's end: with 10000 samples and a
                // delay of 500, samples 0 to 499 take 9500 to 9999.
                if (loop && arrives > start)
                    AddTimes(to.AsSpan(start..arrives), feed.AsSpan(start - delay + feed.Length), gain);
            }
        }
        // The next stage uses a darker feed and must not add these again.
        echoes.Clear();
    }

    static void AddTimes(Span<float> to, ReadOnlySpan<float> from, float gain)
    {
        Span<Vector<float>> wideTo = MemoryMarshal.Cast<float, Vector<float>>(to);
        ReadOnlySpan<Vector<float>> wideFrom = MemoryMarshal.Cast<float, Vector<float>>(from);
        // The source may be longer than the target but not shorter, as the loop for the rest runs
        // to the target's end.
        int wide = Math.Min(wideTo.Length, wideFrom.Length);
        for (int i = 0; i < wide; i++)
            wideTo[i] += wideFrom[i] * gain;
        for (int i = wide * Vector<float>.Count; i < to.Length; i++)
            to[i] += from[i] * gain;
    }
}
