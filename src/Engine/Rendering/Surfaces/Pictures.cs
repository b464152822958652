/*
 * Turns picture files into points through StbImageSharp, and points into PNG files by its own
 * code. Both directions flip the rows. Read never passes a failure on: it logs the error and gives
 * one white point. Write puts the signature first, then three chunks, each framed by Chunk with
 * its length and checksum.
 */
using System.Runtime.InteropServices;
using System.Buffers.Binary;
using System.IO.Compression;
using StbImageSharp;

namespace LastCamp.Engine;

/// <summary>Reads and writes picture files. Rows in memory run from the bottom, in files from the top.</summary>
static class Pictures
{
    /// <summary>
    /// At this size the bytes of a picture, 16384 * 16384 * 4 = 2^30, still fit an int.
    /// </summary>
    const int Largest = 16384;

    internal static (int Width, int Height, Rgba[] Pixels) Read(byte[] file)
    {
        try
        {
            using var stream = new MemoryStream(file);
            // The size comes from the header alone, so a picture that is too large is turned away
            // before its points take up memory.
            if (ImageInfo.FromStream(stream) is { Width: <= Largest, Height: <= Largest })
            {
                ImageResult read = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
                var pixels = new Rgba[read.Width * read.Height];
                for (int y = 0; y < read.Height; y++)
                {
                    // With three rows, row 0 of the file lands in row 2 here.
                    MemoryMarshal.Cast<byte, Rgba>(read.Data.AsSpan(y * read.Width * 4, read.Width * 4))
                        .CopyTo(pixels.AsSpan((read.Height - 1 - y) * read.Width));
                }
                return (read.Width, read.Height, pixels);
            }
        }
        catch (Exception e)
        {
            Log.Write(Level.Error, $"A picture can't be read: {e.Message}");
            return (1, 1, [Rgba.White]);
        }
        Log.Write(Level.Error, "This is no picture");
        return (1, 1, [Rgba.White]);
    }

    internal static byte[] Write(int width, int height, ReadOnlySpan<Rgba> pixels)
    {
        using var file = new MemoryStream();
        file.Write([137, 80, 78, 71, 13, 10, 26, 10]);

        byte[] head = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(head, width);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), height);
        // Eight bits a channel, and colour type 6, which is RGBA; the three bytes left at 0 mean
        // the standard packing and filters, and no interlacing.
        head[8] = 8;
        head[9] = 6;
        Chunk(file, "IHDR", head);

        using var packed = new MemoryStream();
        // The packer must be closed before the chunk is written, as only then its last bytes are
        // in the stream.
        using (var pack = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true))
        {
            byte[] row = new byte[1 + width * 4];
            // Filter 1: each byte is stored as its difference from the same channel of the point
            // to the left, wrapping at 256. A 10 after a 250 becomes 16.
            row[0] = 1;
            for (int y = height - 1; y >= 0; y--)
            {
                ReadOnlySpan<byte> points = MemoryMarshal.AsBytes(pixels.Slice(y * width, width));
                for (int i = 0; i < points.Length; i++)
                    row[i + 1] = (byte)(points[i] - (i >= 4 ? points[i - 4] : 0));
                pack.Write(row);
            }
        }
        Chunk(file, "IDAT", packed.GetBuffer().AsSpan(0, (int)packed.Length));
        Chunk(file, "IEND", []);
        return file.ToArray();
    }

    static void Chunk(MemoryStream file, string name, ReadOnlySpan<byte> data)
    {
        Span<byte> four = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(four, data.Length);
        file.Write(four);
        long start = file.Position;
        file.Write(System.Text.Encoding.ASCII.GetBytes(name));
        file.Write(data);
        // The sum covers name and data but not the length. The buffer is fetched after the writes,
        // since these may have replaced it by a larger one.
        uint sum = Checksum(file.GetBuffer().AsSpan((int)start, (int)(file.Position - start)));
        BinaryPrimitives.WriteUInt32BigEndian(four, sum);
        file.Write(four);
    }

    /// <summary>
    /// The CRC-32 that PNG asks for, worked out bit by bit without a table.
    /// </summary>
    static uint Checksum(ReadOnlySpan<byte> data)
    {
        uint c = ~0u;
        foreach (byte b in data)
        {
            c ^= b;
            for (int k = 0; k < 8; k++)
                c = (c & 1) != 0 ? 0xEDB88320 ^ (c >> 1) : c >> 1;
        }
        return ~c;
    }
}
