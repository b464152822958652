namespace LastCamp.Game.FrameSync;

/// <summary>All closed frames of a battle, as the bytes that clients get: whoever comes late runs them all.</summary>
sealed class ClosedFrames
{
    const int FirstBytes = 1 << 16;

    readonly List<int> ends = new(1 << 12);
    byte[] bytes = new byte[FirstBytes];

    public int Count => ends.Count;

    public void Clear() => ends.Clear();

    /// <summary>Keeps the lists of the next frame. Such messages can be joined: their lists then follow each other.</summary>
    public void Add(BattleCmdMsgList frame)
    {
        int start = StartOf(Count), size = frame.CalculateSize();
        while (start + size > bytes.Length)
            Array.Resize(ref bytes, bytes.Length * 2);
        frame.WriteTo(bytes.AsSpan(start, size));
        ends.Add(start + size);
    }

    /// <summary>The lists of a range of frames, both ends included.</summary>
    public ReadOnlySpan<byte> Of(int begin, int end) => bytes.AsSpan(StartOf(begin)..ends[end]);

    int StartOf(int frame) => frame == 0 ? 0 : ends[frame - 1];
}
