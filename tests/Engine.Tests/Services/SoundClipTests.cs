/*
 * Checks that packed sound unpacks to the very same samples, that wave files are read, and that
 * damaged data yields wrong sound but no exception. Samples go through SamplePacker or FromWave
 * into a SoundClip, and Unpack reads them back frame by frame for comparison.
 */
using System.Runtime.InteropServices;

namespace LastCamp.Engine.Tests;

public class SoundClipTests
{
    static short[] Unpack(SoundClip clip)
    {
        List<short> samples = [];
        for (var reader = new SampleReader(clip); !reader.Ended;)
        {
            // The reader gives fractions of full scale. Multiplying by 32768 restores a 16-bit
            // sample exactly, since a float holds such fractions without rounding.
            V2 frame = reader.Next() * 32768;
            samples.AddRange(clip.Channels == 1 ? [(short)frame.X] : [(short)frame.X, (short)frame.Y]);
        }
        return [.. samples];
    }

    /// <summary>
    /// The last number limits the packed size as a share of the raw 4000 bytes: a tone may take
    /// 1000, while noise may grow to 4400.
    /// </summary>
    [Theory]
    [InlineData("tone", 1, 0.25)]
    [InlineData("tone", 2, 0.35)]
    [InlineData("noise", 2, 1.1)]
    [InlineData("extremes", 1, 1.2)]
    [InlineData("click", 1, 0.6)]
    public void Packing_loses_nothing(string kind, int channels, double mostShare)
    {
        // The fixed seed gives the same noise on each run.
        var dice = new Random(1);
        short[] samples = [.. Enumerable.Range(0, 2000).Select(i => (short)(kind switch
        {
            "tone" => Math.Sin(i / 40.0) * 30000,
            "noise" => dice.Next(short.MinValue, short.MaxValue),
            "extremes" => i % 2 == 0 ? short.MinValue : short.MaxValue,
            _ => i % 700 == 0 ? short.MinValue : 0,
        }))];
        var clip = new SoundClip(SamplePacker.Pack(samples, channels, 44100));
        Assert.Equal(samples, Unpack(clip));
        Assert.InRange(clip.Bytes.Length, 0, samples.Length * sizeof(short) * mostShare);
    }

    [Fact]
    public void A_wave_file_is_read_and_damaged_bytes_only_sound_wrong()
    {
        short[] samples = [1, -2, 300, -400];
        // The integers pack two 16-bit fields where the format has them: 0x20001 is PCM with 2
        // channels, 0x100004 is 4 bytes per frame with 16 bits per sample. The byte rate is 22050
        // * 4 = 88200, and \b announces 8 bytes of data.
        byte[] wave = [.. "RIFF\0\0\0\0WAVEfmt "u8, .. MemoryMarshal.AsBytes([16, 0x20001, 22050, 88200, 0x100004]), .. "data\b\0\0\0"u8, .. MemoryMarshal.AsBytes(samples.AsSpan())];
        SoundClip clip = SoundClip.FromWave(wave)!;
        Assert.Equal((22050, 2), (clip.Rate, clip.Channels));
        Assert.Equal(samples, Unpack(clip));
        Assert.Null(SoundClip.FromWave(wave.AsSpan(..^1)));

        var noise = new byte[500];
        new Random(1).NextBytes(noise);
        Assert.Empty(Unpack(new SoundClip(noise)));
        // With a sound header the length comes from the header and not from the data: 10000 frames
        // of 2 channels give 20000 samples, even out of noise.
        Assert.Equal(20000, Unpack(new SoundClip([.. MemoryMarshal.AsBytes([48000, 2, 10000]), .. noise])).Length);
    }
}
