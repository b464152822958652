namespace LastCamp.Engine.Desktop;

/// <summary>Adds up all voices into blocks for the sound device, on a thread of its own, and keeps the sum below the ceiling.</summary>
sealed class Mixer
{
    internal const int Rate = 48000;
    internal const int Block = Rate / 100;

    const float Ceiling = 0.89f; // -1 dB
    const float StopSeconds = 0.04f;

    readonly Lock gate = new();
    readonly List<MixedVoice> voices = [];
    readonly float[] sum = new float[Block * 2];
    float gain = 1;

    internal void Add(MixedVoice voice)
    {
        lock (gate)
            voices.Add(voice);
    }

    /// <summary>The next block, left and right in turn.</summary>
    internal ReadOnlySpan<float> Next()
    {
        Array.Clear(sum);
        lock (gate)
        {
            foreach (MixedVoice v in voices)
                Mix(v);
            voices.RemoveAll(static v => v.Done);
        }
        Limit();
        return sum;
    }

    void Mix(MixedVoice v)
    {
        short[] from = v.Samples.Values;
        int frames = v.Samples.Frames, channels = v.Samples.Channels;
        if (frames == 0)
        {
            v.Done = true;
            return;
        }
        double step = v.Pitch * v.Samples.Rate / Rate;
        float left = v.Left, right = v.Right;
        if (v.LeftNow < 0)
            (v.LeftNow, v.RightNow) = (left, right);
        float leftStep = (left - v.LeftNow) / Block, rightStep = (right - v.RightNow) / Block;
        float open = 1 - MathF.Exp(-MathF.Tau * MathF.Min(v.Cutoff, Rate * 0.45f) / Rate);
        float fadeStep = v.Stopping ? 1 / (StopSeconds * Rate) : 0;
        for (int i = 0; i < Block; i++)
        {
            v.LeftNow += leftStep;
            v.RightNow += rightStep;
            if (v.Delay > 0)
            {
                v.Delay--;
                continue;
            }
            int at = (int)v.At;
            if (at >= frames)
            {
                if (!v.Loop)
                {
                    v.Done = true;
                    return;
                }
                v.At -= frames;
                at = (int)v.At;
            }
            int next = at + 1 < frames ? at + 1 : v.Loop ? 0 : at;
            float part = (float)(v.At - at);
            float l = from[at * channels] + (from[next * channels] - from[at * channels]) * part;
            float r = channels == 1 ? l : from[at * 2 + 1] + (from[next * 2 + 1] - from[at * 2 + 1]) * part;
            v.LowLeft += (l - v.LowLeft) * open;
            v.LowRight += (r - v.LowRight) * open;
            sum[i * 2] += v.LowLeft * v.LeftNow * v.Fade / 32768;
            sum[i * 2 + 1] += v.LowRight * v.RightNow * v.Fade / 32768;
            v.At += step;
            v.Fade -= fadeStep;
            if (v.Fade <= 0)
            {
                v.Done = true;
                return;
            }
        }
    }

    /// <summary>Turns the whole down at once when it would clip, and up again slowly.</summary>
    void Limit()
    {
        float peak = 0;
        foreach (float s in sum)
            peak = MathF.Max(peak, MathF.Abs(s));
        float wanted = peak > Ceiling ? Ceiling / peak : 1;
        float to = wanted < gain ? wanted : MathF.Min(wanted, gain + 0.02f);
        float from = wanted < gain ? wanted : gain;
        for (int i = 0; i < Block; i++)
        {
            float g = from + (to - from) * i / Block;
            sum[i * 2] *= g;
            sum[i * 2 + 1] *= g;
        }
        gain = to;
    }
}
