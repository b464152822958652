namespace LastCamp.ContentBuilder;

/// <summary>A small random stream: the same seed makes the same sound on every machine.</summary>
sealed class SoundDice(ulong seed)
{
    ulong state = seed * 0x9E3779B97F4A7C15UL + 0x1234567;

    /// <summary>A number that a text always gives.</summary>
    internal static ulong Seed(string text)
    {
        ulong h = 14695981039346656037;
        foreach (char c in text)
            h = (h ^ c) * 1099511628211;
        return h;
    }

    internal double Next()
    {
        state ^= state >> 12;
        state ^= state << 25;
        state ^= state >> 27;
        return (state * 0x2545F4914F6CDD1DUL >> 11) / (double)(1UL << 53);
    }

    internal double Between(double a, double b) => a + (b - a) * Next();

    /// <summary>Between two values, each octave equally likely.</summary>
    internal double Octaves(double a, double b) => a * Math.Pow(b / a, Next());

    /// <summary>A factor around 1, at most so many octaves away.</summary>
    internal double Around(double octaves) => Math.Pow(2, Between(-octaves, octaves));
}
