namespace LastCamp.Game.Net;

/// <summary>Memory for pieces of messages, shared by the links of one port.</summary>
sealed class Blocks
{
    readonly Stack<byte[]> free = new();

    internal byte[] Take() => free.TryPop(out byte[]? block) ? block : new byte[Link.LargestPiece];

    internal void Give(byte[] block) => free.Push(block);
}
