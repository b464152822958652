using System.Buffers.Binary;

namespace LastCamp.Engine;

/// <summary>
/// The head of each packet of speech: kind, flags, number and who it is from, which the camp writes in.
/// </summary>
public static class SpeechPacket
{
    public const int Head = 12, Most = 264;

    /// <summary>The numbers count time in these steps, also while nobody speaks.</summary>
    public const int StepMilliseconds = 20;

    /// <summary>How many people a list of hearers can name.</summary>
    public const int MostHearers = (Most - Head) / sizeof(ulong);

    const int FlagBits = 2, ListsTold = 64;

    /// <summary>"list" is the number of the list of hearers under which this was said; nothing is passed on under an older one.</summary>
    public static void Write(Span<byte> to, SpeechFlags flags, ushort number, ushort list = 0) =>
        WriteHead(to, SpeechKind.Speech, (byte)((int)flags | (list % ListsTold << FlagBits)), number);

    /// <summary>Tells where a player can be reached, and who may hear him; without a list everybody whom the service lets.</summary>
    /// <returns>Its length.</returns>
    public static int WriteHere(Span<byte> to, ushort list = 0, ReadOnlySpan<ulong> hearers = default, bool all = true)
    {
        WriteHead(to, all ? SpeechKind.Here : SpeechKind.HereForSome, 0, list);
        if (all)
            return Head;
        for (int i = 0; i < hearers.Length; i++)
            BinaryPrimitives.WriteUInt64LittleEndian(to[(Head + i * sizeof(ulong))..], hearers[i]);
        return Head + hearers.Length * sizeof(ulong);
    }

    public static void SetFrom(Span<byte> packet, ulong from) => BinaryPrimitives.WriteUInt64LittleEndian(packet[4..], from);

    public static bool IsWhole(ReadOnlySpan<byte> packet) => packet.Length is >= Head and <= Most;
    public static SpeechKind Kind(ReadOnlySpan<byte> packet) => (SpeechKind)packet[0];
    public static SpeechFlags Flags(ReadOnlySpan<byte> packet) => (SpeechFlags)(packet[1] % (1 << FlagBits));
    public static ushort Number(ReadOnlySpan<byte> packet) => BinaryPrimitives.ReadUInt16LittleEndian(packet[2..]);
    public static ulong From(ReadOnlySpan<byte> packet) => BinaryPrimitives.ReadUInt64LittleEndian(packet[4..]);

    public static bool IsUnder(ReadOnlySpan<byte> speech, ushort list) => speech[1] >> FlagBits == list % ListsTold;

    public static HashSet<ulong> Hearers(ReadOnlySpan<byte> here)
    {
        var hearers = new HashSet<ulong>();
        for (int at = Head; at + sizeof(ulong) <= here.Length; at += sizeof(ulong))
            hearers.Add(BinaryPrimitives.ReadUInt64LittleEndian(here[at..]));
        return hearers;
    }

    static void WriteHead(Span<byte> to, SpeechKind kind, byte flags, ushort number)
    {
        (to[0], to[1]) = ((byte)kind, flags);
        BinaryPrimitives.WriteUInt16LittleEndian(to[2..], number);
        SetFrom(to, 0);
    }
}
