using System.Buffers;
using System.IO.Compression;

namespace LastCamp.Game.FrameSync;

/// <summary>Opens what other peers have packed.</summary>
static class Packing
{
    const int Smallest = 1 << 13;

    /// <summary>The bytes lie at the beginning of a buffer of the shared pool, which wants it back.</summary>
    /// <exception cref="InvalidDataException">It is damaged, or larger than is allowed.</exception>
    public static (byte[] Buffer, int Length) Open(ReadOnlySpan<byte> packed, int most)
    {
        byte[] bytes = ArrayPool<byte>.Shared.Rent(Math.Max(Smallest, 4 * packed.Length));
        int length;
        while (!BrotliDecoder.TryDecompress(packed, bytes, out length))
        {
            int more = 2 * bytes.Length;
            ArrayPool<byte>.Shared.Return(bytes);
            if (more > most)
                throw new InvalidDataException("What another peer has packed can't be opened.");
            bytes = ArrayPool<byte>.Shared.Rent(more);
        }
        return (bytes, length);
    }
}
