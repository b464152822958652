namespace LastCamp.Engine;

/// <summary>Cheap numbers from 0 to 1 for what is only seen; the same ones for the same seed.</summary>
struct Dice(uint seed)
{
    uint state = seed | 1;

    internal float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (state & 0xFFFFFF) / 16777216f;
    }
}
