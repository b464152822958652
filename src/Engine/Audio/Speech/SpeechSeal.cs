using System.Buffers.Binary;
using System.Security.Cryptography;

namespace LastCamp.Engine;

/// <summary>
/// Encrypts speech between a player and his camp with the secret that he got at his login, so that nobody else reads, alters or repeats it. Each
/// end keeps one for as long as the secret counts: it numbers what it sends, and no number may be used twice.
/// </summary>
public sealed class SpeechSeal(ReadOnlySpan<byte> secret, bool isCamp)
{
    public const int SecretSize = TicketSize + KeySize;

    /// <summary>By so much a sealed packet is longer.</summary>
    public const int Added = NumberSize + TagSize;

    public const int TicketSize = sizeof(ulong);

    const int KeySize = 16, NumberSize = sizeof(ulong), TagSize = 16, NonceSize = 12, Remembered = 64;

    readonly Lock gate = new();
    readonly AesGcm cipher = new(secret[TicketSize..], TagSize);
    ulong sent, newest, seen;

    public ulong Ticket { get; } = TicketOf(secret);

    /// <summary>What a secret and all datagrams of its player begin with. Everybody may see it: it proves nothing.</summary>
    public static ulong TicketOf(ReadOnlySpan<byte> start) => BinaryPrimitives.ReadUInt64LittleEndian(start);

    /// <returns>The length of what it has written.</returns>
    public int Close(ReadOnlySpan<byte> packet, Span<byte> to)
    {
        lock (gate)
        {
            BinaryPrimitives.WriteUInt64LittleEndian(to, ++sent);
            cipher.Encrypt(Nonce(stackalloc byte[NonceSize], sent, isCamp), packet, to.Slice(NumberSize, packet.Length), to.Slice(NumberSize + packet.Length, TagSize));
        }
        return packet.Length + Added;
    }

    /// <returns>The length of the packet; 0 when it isn't from the other end, or has come before.</returns>
    public int Open(ReadOnlySpan<byte> came, Span<byte> to)
    {
        int length = came.Length - Added;
        if (length <= 0 || length > to.Length)
            return 0;
        ulong number = BinaryPrimitives.ReadUInt64LittleEndian(came);
        lock (gate)
        {
            if (!IsNew(number))
                return 0;
            try
            {
                cipher.Decrypt(Nonce(stackalloc byte[NonceSize], number, !isCamp), came.Slice(NumberSize, length), came[^TagSize..], to[..length]);
            }
            catch (AuthenticationTagMismatchException)
            {
                return 0;
            }
            Remember(number);
        }
        return length;
    }

    // Both ends use one key, so their numbers must differ.
    static ReadOnlySpan<byte> Nonce(Span<byte> nonce, ulong number, bool isCamp)
    {
        nonce.Clear();
        BinaryPrimitives.WriteUInt64LittleEndian(nonce, number);
        nonce[^1] = isCamp ? (byte)1 : (byte)0;
        return nonce;
    }

    // On their way datagrams overtake each other.
    bool IsNew(ulong number) => number > newest || newest - number < Remembered && (seen >> (int)(newest - number) & 1) == 0;

    void Remember(ulong number)
    {
        if (number > newest)
        {
            seen = number - newest < Remembered ? seen << (int)(number - newest) : 0;
            newest = number;
        }
        seen |= 1UL << (int)(newest - number);
    }
}
