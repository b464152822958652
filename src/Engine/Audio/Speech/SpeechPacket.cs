using System.Buffers.Binary;

namespace LastCamp.Engine;

/// <summary>
/// The head of each packet of speech: kind, flags, number and who it is from. On its way up a player shows the key that he got at his
/// login; on its way down his id stands in its place.
/// </summary>
public static class SpeechPacket
{
    public const int Head = 12, Most = 264;

    /// <summary>The numbers count time in these steps, also while nobody speaks.</summary>
    public const int StepMilliseconds = 20;

    public static void Write(Span<byte> to, SpeechKind kind, SpeechFlags flags, ushort number, ulong from)
    {
        (to[0], to[1]) = ((byte)kind, (byte)flags);
        BinaryPrimitives.WriteUInt16LittleEndian(to[2..], number);
        SetFrom(to, from);
    }

    public static void SetFrom(Span<byte> packet, ulong from) => BinaryPrimitives.WriteUInt64LittleEndian(packet[4..], from);

    public static bool IsWhole(ReadOnlySpan<byte> packet) => packet.Length is >= Head and <= Most;
    public static SpeechKind Kind(ReadOnlySpan<byte> packet) => (SpeechKind)packet[0];
    public static SpeechFlags Flags(ReadOnlySpan<byte> packet) => (SpeechFlags)packet[1];
    public static ushort Number(ReadOnlySpan<byte> packet) => BinaryPrimitives.ReadUInt16LittleEndian(packet[2..]);
    public static ulong From(ReadOnlySpan<byte> packet) => BinaryPrimitives.ReadUInt64LittleEndian(packet[4..]);
}
