namespace LastCamp.Tests;

/// <summary>Something like speech for microphones, and how much of it is found again in what was heard.</summary>
static class Speech
{
    /// <summary>So many values of loudness make a second.</summary>
    public const int StepsASecond = 50;

    /// <summary>Syllables of a voice, with pauses between the sentences.</summary>
    public static short[] Say(int seconds, int seed, int rate)
    {
        var dice = new Random(seed);
        var said = new short[seconds * rate];
        double phase = 0;
        for (int from = 0; from < said.Length;)
        {
            int length = rate * dice.Next(90, 260) / 1000;
            double pitch = dice.Next(95, 170), loud = dice.Next(6) == 0 ? 0 : 0.2 + 0.8 * dice.NextDouble(), throat = dice.Next(400, 900);
            for (int i = from; i < Math.Min(from + length, said.Length); i++)
            {
                phase += pitch / rate;
                double sum = 0;
                for (int tone = 1; tone * pitch < 3500; tone++)
                    sum += Math.Sin(2 * Math.PI * tone * phase) / (1 + Math.Pow((tone * pitch - throat) / 300, 2));
                said[i] = (short)(5000 * loud * sum * Math.Sin(Math.PI * (i - from) / length) + dice.Next(-8, 9));
            }
            from += length;
        }
        return said;
    }

    /// <summary>How loud it is, step by step.</summary>
    public static double[] Envelope(IEnumerable<float> sound, int rate) =>
        [.. sound.Chunk(rate / StepsASecond).Select(static part => Math.Sqrt(part.Average(static v => (double)v * v)))];

    /// <summary>1 for the same course of loudness, about 0 for another.</summary>
    public static double Likeness(ReadOnlySpan<double> sent, ReadOnlySpan<double> got)
    {
        int count = Math.Min(sent.Length, got.Length);
        double a = 0, b = 0, ab = 0, aa = 0, bb = 0;
        for (int i = 0; i < count; i++)
            (a, b, ab, aa, bb) = (a + sent[i], b + got[i], ab + sent[i] * got[i], aa + sent[i] * sent[i], bb + got[i] * got[i]);
        double spread = (aa - a * a / count) * (bb - b * b / count);
        return spread > 0 ? (ab - a * b / count) / Math.Sqrt(spread) : 0;
    }
}
