namespace LastCamp.Engine.Desktop;

/// <summary>Makes everybody about as loud as the game: -16 LUFS where he is heard, whatever his microphone gives.</summary>
sealed class SpeechLevel
{
    const float Wanted = 0.17f, UsualMicrophone = 0.04f, LeastGain = 0.25f, MostGain = 12, Loudest = 0.95f;

    /// <summary>The last seconds count; at first, the little that was heard. Pauses are left out, or the next word would be too loud.</summary>
    const float Pace = 0.005f, PaceInPauses = 0.0005f, PauseBelow = 0.1f;

    /// <summary>Syllables shall keep their own loudness, so it rises slowly. Only what would be too loud is taken back at once.</summary>
    const float Rise = 1.01f;

    float power = UsualMicrophone * UsualMicrophone, gain = Wanted / UsualMicrophone, heard = 10;

    internal void Even(ReadOnlySpan<short> said, Span<short> even)
    {
        float sum = 0, peak = 1;
        foreach (short sample in said)
        {
            float value = (float)sample / short.MaxValue;
            sum += value * value;
            peak = MathF.Max(peak, MathF.Abs((float)sample));
        }
        float now = sum / said.Length;
        power += (now - power) * (now < power * PauseBelow ? PaceInPauses : MathF.Max(Pace, 1 / ++heard));
        float next = MathF.Min(Math.Clamp(Wanted / MathF.Sqrt(power), LeastGain, MostGain), gain * Rise);
        next = MathF.Min(next, Loudest * short.MaxValue / peak);
        for (int i = 0; i < said.Length; i++)
            even[i] = (short)Math.Clamp(said[i] * (gain + (next - gain) * i / said.Length), short.MinValue, short.MaxValue);
        gain = next;
    }
}
