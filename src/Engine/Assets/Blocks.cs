using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Writes arrays of plain values one after the other: the form of terrains, meshes and navigation data.</summary>
sealed class BlockWriter
{
    readonly MemoryStream bytes = new();

    public BlockWriter Add<T>(params ReadOnlySpan<T> values) where T : unmanaged
    {
        bytes.Write(BitConverter.GetBytes(values.Length));
        bytes.Write(MemoryMarshal.AsBytes(values));
        return this;
    }

    public byte[] ToArray() => bytes.ToArray();
}

/// <summary>Reads what <see cref="BlockWriter"/> wrote. Too short data gives empty arrays, and <see cref="IsComplete"/> then tells.</summary>
ref struct BlockReader(ReadOnlySpan<byte> bytes)
{
    ReadOnlySpan<byte> rest = bytes;
    bool failed;

    /// <summary>All was there, and nothing is left.</summary>
    public readonly bool IsComplete => !failed && rest.IsEmpty;

    public T[] Next<T>() where T : unmanaged
    {
        long length = rest.Length < 4 ? long.MaxValue : BitConverter.ToUInt32(rest) * (long)Unsafe.SizeOf<T>();
        if (length > rest.Length - 4)
        {
            failed = true;
            return [];
        }
        T[] values = MemoryMarshal.Cast<byte, T>(rest.Slice(4, (int)length)).ToArray();
        rest = rest[(4 + (int)length)..];
        return values;
    }

    /// <summary>The next array when it has exactly this many values; else the data counts as damaged.</summary>
    public T[] Next<T>(long count) where T : unmanaged
    {
        T[] values = Next<T>();
        if (values.Length == count)
            return values;
        failed = true;
        return new T[Math.Clamp(count, 0, 16)];
    }
}
