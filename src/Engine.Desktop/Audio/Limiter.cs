namespace LastCamp.Engine.Desktop;

/// <summary>
/// Keeps the sum below -1 dB, also between its samples, where a device's filter overshoots. It holds the sound back by 1.5 ms and
/// turns down over that time, so it makes no click.
/// </summary>
sealed class Limiter
{
    /// <summary>A little below -1 dB, since peaks are looked for at only three places between two samples.</summary>
    const float Ceiling = 0.86f;

    const int Ramp = 64, Taps = 16, Places = 3, Late = Ramp + Taps / 2 - 1, Kept = 128;
    const float Recovery = 1 / (0.08f * Mixer.Rate);

    readonly V2[] past = new V2[Kept];
    readonly float[] allowed = [.. Enumerable.Repeat(1f, Ramp + 1)], gains = [.. Enumerable.Repeat(1f, Ramp)];
    readonly float[] weights = [.. Enumerable.Range(0, Places * Taps).Select(Weight)];
    long frame = Kept, lastTooLoud;
    double gain = 1, gainSum = Ramp;

    internal void Limit(Span<V2> block)
    {
        foreach (ref V2 sample in block)
        {
            past[++frame % Kept] = sample;
            gain = Math.Min(LeastAllowed(), gain + (1 - gain) * Recovery);
            gainSum += (float)gain - (double)gains[frame % Ramp];
            gains[frame % Ramp] = (float)gain;
            sample = Ago(Late) * (float)(gainSum / Ramp);
        }
    }

    /// <summary>The gain that all samples bear which are still held back.</summary>
    float LeastAllowed()
    {
        float least = allowed[frame % allowed.Length] = Ceiling / MathF.Max(Ceiling, Peak());
        if (least < 1)
            lastTooLoud = frame;
        for (int i = 0; i < allowed.Length && frame - lastTooLoud <= Ramp; i++)
            least = MathF.Min(least, allowed[i]);
        return least;
    }

    /// <summary>The highest point between the two samples in the middle of the last taps.</summary>
    float Peak()
    {
        V2 peak = V2.Max(V2.Abs(Ago(Taps / 2)), V2.Abs(Ago(Taps / 2 - 1)));
        for (int place = 0; place < Places && MathF.Max(peak.X, peak.Y) > Ceiling / 2; place++)
        {
            V2 value = default;
            for (int tap = 0; tap < Taps; tap++)
                value += Ago(tap) * weights[place * Taps + tap];
            peak = V2.Max(peak, V2.Abs(value));
        }
        return MathF.Max(peak.X, peak.Y);
    }

    V2 Ago(int frames) => past[(frame - frames) % Kept];

    /// <summary>A sinc under a raised cosine.</summary>
    static float Weight(int index)
    {
        float away = index % Taps - Taps / 2 + (index / Taps + 1f) / (Places + 1);
        return float.SinPi(away) / (MathF.PI * away) * (1 + float.CosPi(away / (Taps / 2))) / 2;
    }
}
