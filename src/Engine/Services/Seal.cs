using System.Buffers.Binary;
using System.Security.Cryptography;

namespace LastCamp.Engine;

/// <summary>
/// Encrypts datagrams between two ends that share a key, so that nobody else reads, alters or repeats them. Each end keeps one for as long as
/// the key counts: it numbers what it sends, and no number may be used twice.
/// </summary>
public class Seal(ReadOnlySpan<byte> key, bool isHost)
{
    /// <summary>By so much a sealed packet is longer.</summary>
    public const int Added = NumberSize + TagSize;

    const int NumberSize = sizeof(ulong), TagSize = 16, NonceSize = 12, WordBits = 64, Words = 16;

    /// <summary>On their way datagrams overtake each other. Whatever is older counts as repeated.</summary>
    const ulong Remembered = (Words - 1) * WordBits;

    readonly Lock gate = new();
    readonly AesGcm cipher = new(key, TagSize);
    readonly ulong[] seen = new ulong[Words];
    ulong sent, newest;

    /// <returns>The length of what it has written.</returns>
    public int Close(ReadOnlySpan<byte> packet, Span<byte> to)
    {
        lock (gate)
        {
            BinaryPrimitives.WriteUInt64LittleEndian(to, ++sent);
            cipher.Encrypt(Nonce(stackalloc byte[NonceSize], sent, isHost), packet, to.Slice(NumberSize, packet.Length), to.Slice(NumberSize + packet.Length, TagSize));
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
                cipher.Decrypt(Nonce(stackalloc byte[NonceSize], number, !isHost), came.Slice(NumberSize, length), came[^TagSize..], to[..length]);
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
    static ReadOnlySpan<byte> Nonce(Span<byte> nonce, ulong number, bool isHost)
    {
        nonce.Clear();
        BinaryPrimitives.WriteUInt64LittleEndian(nonce, number);
        nonce[^1] = isHost ? (byte)1 : (byte)0;
        return nonce;
    }

    bool IsNew(ulong number) => number > newest || (newest - number < Remembered && (Word(number) & Bit(number)) == 0);

    void Remember(ulong number)
    {
        if (number > newest)
        {
            for (ulong word = newest / WordBits, last = number / WordBits, i = 0; word < last && i < Words; i++)
                seen[++word % Words] = 0;
            newest = number;
        }
        Word(number) |= Bit(number);
    }

    ref ulong Word(ulong number) => ref seen[number / WordBits % Words];

    static ulong Bit(ulong number) => 1UL << (int)(number % WordBits);
}
