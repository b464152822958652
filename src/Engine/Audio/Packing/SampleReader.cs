using System.Numerics;

namespace LastCamp.Engine;

/// <summary>Unpacks a clip frame by frame. Damaged bytes give wrong samples, never an exception.</summary>
public struct SampleReader(SoundClip clip)
{
    const float FullScale = 32768;

    readonly byte[] bytes = clip.Bytes;
    readonly int frames = clip.Frames;
    readonly bool stereo = clip.Channels == 2;
    SamplePredictor left, right;
    int leftWidth, rightWidth;
    int frame, at = SoundClip.HeadSize;
    ulong waiting;
    int waitingBits;

    public readonly bool Ended => frame >= frames;

    /// <summary>Left and right, from -1 to 1.</summary>
    public V2 Next()
    {
        if (frame++ % SamplePacker.BlockFrames == 0)
        {
            leftWidth = Tune(ref left);
            if (stereo)
                rightWidth = Tune(ref right);
        }
        int first = Unpack(ref left, leftWidth);
        return new V2(first, stereo ? Unpack(ref right, rightWidth) : first) / FullScale;
    }

    int Tune(ref SamplePredictor predictor)
    {
        Fill();
        predictor.Order = (int)Take(SamplePredictor.OrderBits);
        return (int)Take(SamplePacker.WidthBits);
    }

    int Unpack(ref SamplePredictor predictor, int width)
    {
        Fill();
        int run = Math.Min(BitOperations.TrailingZeroCount(waiting), SamplePacker.LongestRun);
        Take(run + 1);
        uint miss = run == SamplePacker.LongestRun ? Take(SamplePacker.FullBits) : (uint)run << width | Take(width);
        short sample = (short)(predictor.Guess + ((int)(miss >> 1) ^ -(int)(miss & 1)));
        predictor.Learn(sample);
        return sample;
    }

    void Fill()
    {
        for (; waitingBits <= 56; waitingBits += 8)
            waiting |= (ulong)(at < bytes.Length ? bytes[at++] : 0) << waitingBits;
    }

    uint Take(int bits)
    {
        uint value = (uint)(waiting & ((1ul << bits) - 1));
        waiting >>= bits;
        waitingBits -= bits;
        return value;
    }
}
