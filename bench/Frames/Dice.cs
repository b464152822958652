namespace LastCamp.Bench;

/// <summary>Random numbers that are the same in every run.</summary>
sealed class Dice(ulong seed)
{
    ulong state = seed * 0x9E3779B97F4A7C15 + 1;

    public uint Next()
    {
        state ^= state << 13;
        state ^= state >> 7;
        state ^= state << 17;
        return (uint)(state >> 32);
    }

    public float Range(float from, float to) => from + (to - from) * ((Next() >> 8) / 16777216f);

    public V3 Direction()
    {
        while (true)
        {
            V3 v = new(Range(-1, 1), Range(-1, 1), Range(-1, 1));
            if (SimMath.LengthSquared(v) is > 0.01f and < 1)
                return SimMath.Unit(v);
        }
    }
}
