using System.Buffers.Binary;

namespace LastCamp.Engine;

/// <summary>Encrypts speech between a player and his camp with the secret that he got at his login.</summary>
public sealed class SpeechSeal(ReadOnlySpan<byte> secret, bool isCamp) : Seal(secret[TicketSize..], isCamp)
{
    public const int SecretSize = TicketSize + KeySize;
    public const int TicketSize = sizeof(ulong);

    const int KeySize = 16;

    public ulong Ticket { get; } = TicketOf(secret);

    /// <summary>What a secret and all datagrams of its player begin with. Everybody may see it: it proves nothing.</summary>
    public static ulong TicketOf(ReadOnlySpan<byte> start) => BinaryPrimitives.ReadUInt64LittleEndian(start);
}
