using System.Buffers;
using System.IO.Compression;

namespace LastCamp.Game.FrameSync;

/// <summary>
/// All closed frames of a battle, as the bytes that clients get: whoever comes late runs them all. What is older than some seconds is
/// packed for good, as then only those who come late want it, and a whole battle stays small.
/// </summary>
sealed class ClosedFrames
{
    /// <summary>Frames in one pack.</summary>
    public const int PackSize = 150;

    /// <summary>No pack may hold more bytes than this when it is opened.</summary>
    const int LargestPack = 1 << 25;

    const int FirstBytes = 1 << 16, Quality = 1, Window = 22;

    /// <summary>A single frame is so small that better packing costs next to nothing.</summary>
    const int FrameQuality = 5;

    readonly List<ByteString> packs = [];
    readonly List<int> ends = new(2 * PackSize); // of the loose frames
    byte[] loose = new byte[FirstBytes], packed = [];
    ByteString? newest; // frame, packed for all who lack only that

    public int Count => FirstLoose + ends.Count;

    /// <summary>Bytes that the battle takes up to now.</summary>
    public long Size => packs.Sum(static pack => (long)pack.Length) + loose.Length + packed.Length;

    int FirstLoose => packs.Count * PackSize;

    public void Clear()
    {
        packs.Clear();
        ends.Clear();
        newest = null;
    }

    /// <summary>Keeps the lists of the next frame. Such messages can be joined: their lists then follow each other.</summary>
    public void Add(BattleCmdMsgList frame)
    {
        // The newest stay loose, for all who are hardly late.
        if (ends.Count == 2 * PackSize)
            Pack();
        int start = StartOf(ends.Count), size = frame.CalculateSize();
        while (start + size > loose.Length)
            Array.Resize(ref loose, loose.Length * 2);
        frame.WriteTo(loose.AsSpan(start, size));
        ends.Add(start + size);
        newest = null;
    }

    /// <summary>
    /// Puts the frames from the one that a message begins with into it, as many as go together: either as a pack, or as written fields,
    /// which are returned.
    /// </summary>
    public ReadOnlySpan<byte> Fill(BattleCmdMsgList message)
    {
        if (message.BeginFrame < FirstLoose)
        {
            int pack = message.BeginFrame / PackSize;
            // All of it comes, also what he has.
            (message.BeginFrame, message.EndFrame, message.Packed) = (pack * PackSize, (pack + 1) * PackSize - 1, packs[pack]);
            return default;
        }
        if (message.BeginFrame == Count - 1)
        {
            newest ??= Pack(loose.AsSpan(StartOf(ends.Count - 1)..ends[^1]), FrameQuality);
            (message.EndFrame, message.Packed) = (message.BeginFrame, newest);
            return default;
        }
        int first = message.BeginFrame - FirstLoose, last = Math.Min(first + PackSize, ends.Count) - 1;
        (message.EndFrame, message.Packed) = (FirstLoose + last, ByteString.Empty);
        return loose.AsSpan(StartOf(first)..ends[last]);
    }

    /// <summary>Opens a message's pack, so that its lists stand in the message.</summary>
    public static void Unpack(BattleCmdMsgList message)
    {
        if (message.Packed.IsEmpty)
            return;
        (byte[] lists, int length) = Packing.Open(message.Packed.Span, LargestPack);
        message.Packed = ByteString.Empty;
        message.MergeFrom(lists.AsSpan(0, length));
        ArrayPool<byte>.Shared.Return(lists);
    }

    void Pack()
    {
        int size = ends[PackSize - 1];
        packs.Add(Pack(loose.AsSpan(0, size), Quality));
        loose.AsSpan(size..ends[^1]).CopyTo(loose);
        ends.RemoveRange(0, PackSize);
        for (int i = 0; i < ends.Count; i++)
            ends[i] -= size;
    }

    ByteString Pack(ReadOnlySpan<byte> lists, int quality)
    {
        int most = BrotliEncoder.GetMaxCompressedLength(lists.Length);
        if (packed.Length < most)
            packed = new byte[most];
        if (!BrotliEncoder.TryCompress(lists, packed, out int length, quality, Window))
            throw new InvalidOperationException("Frames can't be packed.");
        return ByteString.CopyFrom(packed, 0, length);
    }

    int StartOf(int place) => place == 0 ? 0 : ends[place - 1];
}
