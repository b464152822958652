using System.Buffers;
using System.IO.Compression;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// A mesh that nobody but the graphics card reads, packed until it is drawn for the first time. Wide maps have hundreds of them, and a modest
/// tier never shows most of them from near by.
/// </summary>
sealed class PackedMesh
{
    /// <summary>"MSHP", read as a number.</summary>
    const int Mark = 0x5048534D;

    const string Damaged = "This packed mesh is damaged";
    const int Quality = 6, Window = 22, MostCorners = 1 << 22;

    int cornerCount;

    /// <summary>Where each part begins among the triangles' corners, and where the last one ends.</summary>
    int[] starts = [0];
    byte[] corners = [], triangles = [];

    internal static bool IsOne(ReadOnlySpan<byte> bytes) => bytes.Length > 8 && BitConverter.ToInt32(bytes[4..]) == Mark;

    /// <summary>The other form of ".mesh" files.</summary>
    internal static byte[] Write(Mesh mesh)
    {
        var packed = new ModelCorner[mesh.Vertices.Length];
        DrawnMesh.Pack(mesh, packed);
        int[] starts = new int[mesh.Parts + 1];
        var joined = new List<int>();
        for (int part = 0; part < mesh.Parts; part++)
        {
            joined.AddRange(mesh.Triangles(part));
            starts[part + 1] = joined.Count;
        }
        Box bounds = mesh.Bounds;
        return new BlockWriter().Add(Mark, packed.Length).Add<V3>(bounds.Min, bounds.Max).Add<int>(starts)
            .Add<byte>(Pack(MemoryMarshal.AsBytes<ModelCorner>(packed))).Add<byte>(Pack(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(joined)))).ToArray();
    }

    /// <summary>Reads what <see cref="Write"/> gave. Damaged data gives null and an error in the log.</summary>
    internal static Mesh? Read(ReadOnlySpan<byte> bytes)
    {
        BlockReader blocks = new(bytes);
        int[] head = blocks.Next<int>(2);
        V3[] box = blocks.Next<V3>(2);
        var packed = new PackedMesh { cornerCount = head[1], starts = blocks.Next<int>(), corners = blocks.Next<byte>(), triangles = blocks.Next<byte>() };
        if (blocks.IsComplete && packed.IsSound())
            return new Mesh(packed, Box.Between(box[0], box[1]));
        Log.Write(Level.Error, Damaged);
        return null;
    }

    internal int Parts => starts.Length - 1;

    /// <summary>Hands everything over to the graphics card, and gives the parts' starts.</summary>
    internal int[] Fill(IGpu gpu, GpuBuffer cornerBuffer, GpuBuffer triangleBuffer)
    {
        int cornerBytes = cornerCount * Marshal.SizeOf<ModelCorner>(), triangleBytes = starts[^1] * sizeof(int);
        byte[] unpacked = ArrayPool<byte>.Shared.Rent(cornerBytes), joined = ArrayPool<byte>.Shared.Rent(triangleBytes);
        bool whole = Unpack(corners, unpacked.AsSpan(0, cornerBytes)) && Unpack(triangles, joined.AsSpan(0, triangleBytes)) && PointsInside(MemoryMarshal.Cast<byte, int>(joined.AsSpan(0, triangleBytes)));
        if (whole)
        {
            gpu.Fill(cornerBuffer, unpacked.AsSpan(0, cornerBytes));
            gpu.Fill(triangleBuffer, joined.AsSpan(0, triangleBytes));
        }
        else
            Log.Write(Level.Error, Damaged);
        ArrayPool<byte>.Shared.Return(unpacked);
        ArrayPool<byte>.Shared.Return(joined);
        return whole ? starts : new int[starts.Length];
    }

    bool IsSound()
    {
        if (cornerCount is < 0 or > MostCorners || starts is not [0, ..] || starts.Length > 257 || starts[^1] > MostCorners * 6)
            return false;
        for (int part = 1; part < starts.Length; part++)
        {
            if (starts[part] < starts[part - 1] || starts[part] % 3 != 0)
                return false;
        }
        return true;
    }

    bool PointsInside(ReadOnlySpan<int> joined)
    {
        foreach (int corner in joined)
        {
            if ((uint)corner >= (uint)cornerCount)
                return false;
        }
        return true;
    }

    static byte[] Pack(ReadOnlySpan<byte> bytes)
    {
        byte[] packed = new byte[BrotliEncoder.GetMaxCompressedLength(bytes.Length)];
        return BrotliEncoder.TryCompress(bytes, packed, out int length, Quality, Window) ? packed[..length] : throw new InvalidOperationException("There is always enough room.");
    }

    static bool Unpack(ReadOnlySpan<byte> packed, Span<byte> into) => BrotliDecoder.TryDecompress(packed, into, out int length) && length == into.Length;
}
