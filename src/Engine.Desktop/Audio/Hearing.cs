namespace LastCamp.Engine.Desktop;

/// <summary>What the way from its place to the ears does to a sound.</summary>
/// <param name="Gain">Left and right.</param>
/// <param name="Cutoff">In Hz.</param>
readonly record struct Hearing(float Distance, V2 Gain, float Cutoff)
{
    const float Brightest = 18000, FallPerDecade = 16, FallAtEnd = 12, FadedShare = 0.05f;

    /// <summary>Between these distances the distant version of a shot or blast takes over.</summary>
    const float CrossFrom = 40, CrossTo = 140;

    /// <summary>No ear is ever left out wholly, and what is nearer than the own character has less and less of a side.</summary>
    const float Widest = 0.8f, SidedFrom = 3;

    /// <summary>For sounds that have no place.</summary>
    internal static Hearing Everywhere => new(0, V2.One, float.PositiveInfinity);

    internal static Hearing Of(Sound sound, V3 place, Node ears)
    {
        V3 way = place - ears.Position;
        float distance = way.Length();
        float side = V3.Dot(way, ears.Right) / MathF.Max(distance, SidedFrom) * Widest;
        V2 sides = V2.SquareRoot(new V2(1 - side, 1 + side));
        float cutoff = sound.Dulling > 0 ? Brightest / (1 + distance / sound.Dulling) : Brightest;
        return new Hearing(distance, sides * Fall(distance, sound.Near, sound.Far) * Share(sound.Reach, distance), cutoff);
    }

    internal static float GainOf(float decibels) => MathF.Pow(10, decibels / 20);

    static float Fall(float distance, float near, float far)
    {
        if (distance <= near)
            return 1;
        if (distance >= far)
            return 0;
        float share = distance / far;
        return GainOf(-FallPerDecade * MathF.Log10(distance / near) - FallAtEnd * MathF.Pow(share, 4)) * MathF.Min(1, (1 - share) / FadedShare);
    }

    static float Share(SoundReach reach, float distance)
    {
        float distant = Math.Clamp((distance - CrossFrom) / (CrossTo - CrossFrom), 0, 1);
        return reach switch
        {
            SoundReach.Close => MathF.Sqrt(1 - distant),
            SoundReach.Distant => MathF.Sqrt(distant),
            _ => 1,
        };
    }
}
