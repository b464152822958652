using System.Runtime.InteropServices;

namespace LastCamp.Engine.Desktop;

/// <summary>The samples of a sound, ready to be mixed.</summary>
sealed class Samples
{
    static readonly Samples Silence = new([], 1, 48000);

    Samples(short[] values, int channels, int rate)
    {
        Values = values;
        Channels = channels;
        Rate = rate;
    }

    internal short[] Values { get; }
    internal int Channels { get; }
    internal int Rate { get; }
    internal int Frames => Values.Length / Channels;

    /// <summary>Reads a wave file of 16 bits. Anything else is silent and reported.</summary>
    internal static Samples Read(SoundClip clip)
    {
        ReadOnlySpan<byte> file = clip.Bytes;
        int channels = 0, rate = 0;
        int at = 12;
        while (at + 8 <= file.Length && file.StartsWith("RIFF"u8))
        {
            ReadOnlySpan<byte> name = file.Slice(at, 4);
            int length = BitConverter.ToInt32(file[(at + 4)..]);
            at += 8;
            if (length < 0 || at + length > file.Length)
                break;
            ReadOnlySpan<byte> part = file.Slice(at, length);
            if (name.SequenceEqual("fmt "u8) && length >= 16 && BitConverter.ToInt16(part) == 1 && BitConverter.ToInt16(part[14..]) == 16)
                (channels, rate) = (BitConverter.ToInt16(part[2..]), BitConverter.ToInt32(part[4..]));
            else if (name.SequenceEqual("data"u8) && channels is 1 or 2 && rate > 0)
                return new Samples(MemoryMarshal.Cast<byte, short>(part).ToArray(), channels, rate);
            at += length + (length & 1);
        }
        if (file.Length > 0)
            Log.Write(Level.Error, $"{clip.Name} is no wave file of 16 bits");
        return Silence;
    }
}
