namespace LastCamp.ContentBuilder;

/// <summary>Chance that falls the same way in every build.</summary>
sealed class Dice(int seed)
{
    uint state = Scramble((uint)seed * 0x9E3779B9 + 0x7F4A7C15);

    /// <summary>0 up to 1.</summary>
    internal float Next()
    {
        state = Scramble(state + 0x9E3779B9);
        return (state >> 8) * (1f / (1 << 24));
    }

    internal float Range(float from, float to) => from + (to - from) * Next();

    internal int Below(int end) => Math.Min(end - 1, (int)(Next() * end));

    internal bool Chance(float share) => Next() < share;

    internal T Of<T>(ReadOnlySpan<T> these) => these[Below(these.Length)];

    /// <summary>Anywhere on the unit sphere.</summary>
    internal V3 Direction()
    {
        while (true)
        {
            V3 d = new(Range(-1, 1), Range(-1, 1), Range(-1, 1));
            float l = SimMath.LengthSquared(d);
            if (l is > 0.01f and <= 1)
                return SimMath.Normalize(d);
        }
    }

    internal static uint Scramble(uint x)
    {
        x = (x ^ x >> 16) * 0x7FEB352D;
        x = (x ^ x >> 15) * 0x846CA68B;
        return x ^ x >> 16;
    }
}
