using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// A sound of 16 bits, packed without loss (<see cref="SamplePacker"/>). It stays packed: a <see cref="SampleReader"/> unpacks it
/// while it plays, so nobody ever waits for a sound.
/// </summary>
public sealed class SoundClip : Asset
{
    /// <summary>Rate, channels and frames.</summary>
    internal const int HeadSize = 3 * sizeof(int);

    const int FastestRate = 192000;

    /// <summary>Bytes that hold no sound give a clip without frames.</summary>
    public SoundClip(byte[] packed)
    {
        Bytes = packed;
        if (packed.Length >= HeadSize && MemoryMarshal.Cast<byte, int>(packed.AsSpan(0, HeadSize)) is [> 0 and <= FastestRate and var rate, (1 or 2) and var channels, > 0 and var frames])
            (Rate, Channels, Frames) = (rate, channels, frames);
    }

    public byte[] Bytes { get; }
    public int Rate { get; }
    public int Channels { get; }
    public int Frames { get; }

    /// <summary>Null for anything but a wave file of 16 bits with one or two channels.</summary>
    public static SoundClip? FromWave(ReadOnlySpan<byte> file)
    {
        const int FileHead = 12, PartHead = 8, FormatSize = 16, Plain = 1, Bits = 16;
        int channels = 0, rate = 0;
        for (int at = FileHead; file.StartsWith("RIFF"u8) && at + PartHead <= file.Length;)
        {
            ReadOnlySpan<byte> part = file[at..];
            int length = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
            if (length < 0 || length > part.Length - PartHead)
                break;
            ReadOnlySpan<byte> body = part.Slice(PartHead, length);
            ReadOnlySpan<short> words = MemoryMarshal.Cast<byte, short>(body);
            if (part.StartsWith("fmt "u8) && length >= FormatSize && words[0] == Plain && words[7] == Bits)
                (channels, rate) = (words[1], BinaryPrimitives.ReadInt32LittleEndian(body[4..]));
            else if (part.StartsWith("data"u8) && channels is 1 or 2 && rate is > 0 and <= FastestRate)
                return new SoundClip(SamplePacker.Pack(words, channels, rate));
            at += PartHead + length + (length & 1);
        }
        return null;
    }
}
