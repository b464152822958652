/*
 * Measures a finished sound, scales it to its recipe's level and limits its peaks, all in the
 * caller's arrays. Finish is the way in: it fades the end of a sound that doesn't loop, then
 * repeats Scale and Limit. Loudest measures through AsHeard, and Limit takes its gain from
 * LowestAhead. The channels must be equally long, since the first one's length serves for the
 * rest.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Brings a sound to the loudness that its recipe names and keeps its peaks below the ceiling.</summary>
static class Mastering
{
    const int Rate = Synth.Rate;
    const int LookAhead = 48;

    internal static void Finish(float[][] channels, SoundRecipe recipe)
    {
        // A loop must keep its end, which runs on into its start.
        if (!recipe.Loop)
            FadeOut(channels, recipe.Length > 900 ? 120 : 25);
        // Limiting makes a sound quieter, so it is measured and raised again. Limit comes last in
        // each pass, so the ceiling holds even where the level isn't quite reached.
        for (int pass = 0; pass < 3; pass++)
        {
            Scale(channels, recipe.Level - Loudest(channels));
            Limit(channels, (float)Math.Pow(10, recipe.Peak / 20), recipe.Loop);
        }
    }

    static void FadeOut(float[][] channels, double ms)
    {
        foreach (float[] x in channels)
        {
            // At most an eighth of the sound. The last sample is multiplied by 0, and the factor
            // rises to nearly 1 towards the start of the fade.
            int count = Math.Min(x.Length / 8, Synth.Samples(ms));
            for (int i = 0; i < count; i++)
                x[^(i + 1)] *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / count));
        }
    }

    static void Scale(float[][] channels, double decibels)
    {
        float gain = (float)Math.Pow(10, decibels / 20);
        foreach (float[] x in channels)
        {
            for (int i = 0; i < x.Length; i++)
                x[i] *= gain;
        }
    }

    /// <summary>The loudness of the loudest 400 ms in LUFS; shorter sounds are padded with silence.</summary>
    internal static double Loudest(float[][] channels)
    {
        // Blocks of 400 ms that start 100 ms apart, so they overlap.
        const int Block = Rate * 2 / 5, Step = Rate / 10;
        double[][] heard = [.. channels.Select(AsHeard)];
        int length = Math.Max(Block, channels[0].Length);
        double most = 0;
        for (int from = 0; from + Block <= length || from == 0; from += Step)
        {
            double energy = 0;
            foreach (double[] x in heard)
            {
                for (int i = from; i < Math.Min(from + Block, x.Length); i++)
                    energy += x[i] * x[i];
            }
            // Divides by the full block even for a short sound: 200 ms of steady tone measure 3 dB
            // less than 400 ms of it.
            most = Math.Max(most, energy / Block);
        }
        // The tiny addend keeps silence at about -120.7 instead of minus infinity, so that the
        // gain worked out of it stays finite.
        return -0.691 + 10 * Math.Log10(most + 1e-12);
    }

    /// <summary>Weighs frequencies as ears do: a shelf for the head, and little below 40 Hz.</summary>
    static double[] AsHeard(float[] x)
    {
        var y = new double[x.Length];
        double p1 = 0, p2 = 0, q1 = 0, q2 = 0;
        for (int i = 0; i < x.Length; i++)
        {
            // These factors belong to 48000 samples a second; another rate needs others.
            double w = x[i] + 1.69065929318241 * p1 - 0.73248077421585 * p2;
            double v = 1.53512485958697 * w - 2.69169618940638 * p1 + 1.19839281085285 * p2;
            (p2, p1) = (p1, w);
            double z = v + 1.99004745483398 * q1 - 0.99007225036621 * q2;
            y[i] = z - 2 * q1 + q2;
            (q2, q1) = (q1, z);
        }
        return y;
    }

    /// <summary>Turns all channels down together, 1 ms before a peak comes, and up again within 40 ms.</summary>
    static void Limit(float[][] channels, float top, bool loop)
    {
        int count = channels[0].Length;
        var wanted = new float[count];
        for (int i = 0; i < count; i++)
        {
            float peak = 0;
            foreach (float[] x in channels)
                peak = Math.Max(peak, Math.Abs(x[i]));
            wanted[i] = peak > top ? top / peak : 1;
        }
        if (!wanted.AsSpan().ContainsAnyExcept(1))
            return;
        float[] lowest = LowestAhead(wanted, loop);
        float up = 1 - (float)Math.Exp(-1 / (0.04 * Rate)), gain = 1;
        // A loop runs twice, so that the gain at its start carries on from its end. The second run
        // overwrites the first, and neither reads "wanted", as "lowest" already holds what is
        // needed.
        for (int pass = loop ? 0 : 1; pass < 2; pass++)
        {
            for (int i = 0; i < count; i++)
            {
                // Falls in even steps and rises by a share of what is left. Down to 0.4 each step
                // is 0.6 / 48 * 1.5 = 0.01875, which takes 32 samples from 1 and so is done before
                // a peak 48 samples ahead.
                gain = lowest[i] < gain ? Math.Max(lowest[i], gain - (1 - lowest[i]) / LookAhead * 1.5f) : gain + (lowest[i] - gain) * up;
                wanted[i] = gain;
            }
        }
        foreach (float[] x in channels)
        {
            // The clamp catches what the gain is too late for, such as a peak in the very first
            // samples.
            for (int i = 0; i < count; i++)
                x[i] = Math.Clamp(x[i] * wanted[i], -top, top);
        }
    }

    static float[] LowestAhead(float[] wanted, bool loop)
    {
        var lowest = new float[wanted.Length];
        for (int i = 0; i < lowest.Length; i++)
        {
            lowest[i] = 1;
            // In a loop the view past the end goes on at the start; otherwise it stops at the last
            // sample.
            for (int at = i; at <= i + LookAhead && (loop || at < wanted.Length); at++)
                lowest[i] = Math.Min(lowest[i], wanted[at % wanted.Length]);
        }
        return lowest;
    }
}
