using System.Numerics;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// Packs samples without loss, to about a third. Only what a <see cref="SamplePredictor"/> misses is stored, as a Rice code: the low
/// bits as they are, the rest as a run of zeros. Each block begins with the order and the number of low bits that suit each channel.
/// </summary>
public sealed class SamplePacker
{
    internal const int BlockFrames = 256, WidthBits = 5;

    /// <summary>A miss whose run would be this long follows in full instead.</summary>
    internal const int LongestRun = 24, FullBits = 20;

    readonly List<byte> bytes = [];
    ulong waiting;
    int waitingBits;

    SamplePacker() { }

    /// <summary>The bytes of a <see cref="SoundClip"/>; the samples of two channels stand in turn.</summary>
    public static byte[] Pack(ReadOnlySpan<short> samples, int channels, int rate)
    {
        var packer = new SamplePacker();
        int frames = samples.Length / channels;
        packer.bytes.AddRange(MemoryMarshal.AsBytes([rate, channels, frames]));
        Span<SamplePredictor> predictors = stackalloc SamplePredictor[channels];
        for (int from = 0; from < frames; from += BlockFrames)
            packer.PackBlock(samples.Slice(from * channels, Math.Min(BlockFrames, frames - from) * channels), predictors);
        packer.Write(0, 7);
        return [.. packer.bytes];
    }

    void PackBlock(ReadOnlySpan<short> block, Span<SamplePredictor> predictors)
    {
        int channels = predictors.Length;
        Span<int> widths = stackalloc int[channels];
        for (int c = 0; c < channels; c++)
        {
            widths[c] = Tune(ref predictors[c], block[c..], channels);
            Write((uint)predictors[c].Order, SamplePredictor.OrderBits);
            Write((uint)widths[c], WidthBits);
        }
        for (int i = 0; i < block.Length; i++)
        {
            int width = widths[i % channels];
            uint miss = Miss(ref predictors[i % channels], block[i]);
            int run = (int)Math.Min(miss >> width, LongestRun);
            Write(1u << run, run + 1);
            Write(miss, run == LongestRun ? FullBits : width);
        }
    }

    /// <summary>Chooses the order that misses least, and gives the width of its average miss.</summary>
    static int Tune(ref SamplePredictor predictor, ReadOnlySpan<short> samples, int stride)
    {
        long least = long.MaxValue;
        for (int order = 0; order < SamplePredictor.Orders; order++)
        {
            SamplePredictor trial = predictor with { Order = order };
            long missed = 0;
            for (int i = 0; i < samples.Length; i += stride)
                missed += Miss(ref trial, samples[i]);
            if (missed < least)
                (least, predictor.Order) = (missed, order);
        }
        return BitOperations.Log2((ulong)(least * stride / samples.Length));
    }

    /// <summary>0, -1, 1, -2 … counted as 0, 1, 2, 3 …</summary>
    static uint Miss(ref SamplePredictor predictor, int sample)
    {
        int miss = sample - predictor.Guess;
        predictor.Learn(sample);
        return (uint)(miss << 1 ^ miss >> 31);
    }

    void Write(uint value, int bits)
    {
        waiting |= (value & ((1ul << bits) - 1)) << waitingBits;
        for (waitingBits += bits; waitingBits >= 8; waitingBits -= 8, waiting >>= 8)
            bytes.Add((byte)waiting);
    }
}
