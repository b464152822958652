/*
 * Writes a header of 44 bytes and then the samples, interleaved frame by frame; all channels must
 * be at least as long as the first, which sets the number of frames.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Writes samples as a wave file of 16 bits.</summary>
static class Wave
{
    internal static byte[] Write(float[][] channels)
    {
        int frames = channels[0].Length, frameSize = 2 * channels.Length;
        using var memory = new MemoryStream(44 + frames * frameSize);
        using var to = new BinaryWriter(memory);
        to.Write("RIFF"u8);
        // The size leaves out the first 8 bytes: 44 - 8 = 36, plus the samples.
        to.Write(36 + frames * frameSize);
        to.Write("WAVEfmt "u8);
        to.Write(16);
        to.Write((short)1);
        to.Write((short)channels.Length);
        to.Write(Synth.Rate);
        to.Write(Synth.Rate * frameSize);
        to.Write((short)frameSize);
        to.Write((short)16);
        to.Write("data"u8);
        to.Write(frames * frameSize);
        for (int i = 0; i < frames; i++)
        {
            foreach (float[] x in channels)
                to.Write((short)Math.Clamp(MathF.Round(x[i] * 32767), short.MinValue, short.MaxValue));
        }
        return memory.ToArray();
    }
}
