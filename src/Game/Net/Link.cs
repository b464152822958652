using System.Buffers.Binary;
using System.Net;

namespace LastCamp.Game.Net;

/// <summary>
/// A reliable, ordered way between two programs that keeps messages whole. It turns messages into packets and back; a <see cref="Port"/>
/// encrypts and moves them. All that is due leaves together, and while the network loses packets, each new one repeats what the other side
/// has not confirmed yet: a loss then costs one frame.
/// </summary>
public sealed class Link
{
    public const int LargestMessage = 149_224;

    internal const int LargestPacket = 1196, Header = 12, LargestPiece = LargestPacket - Header - PieceHeader;

    const int PieceHeader = 4, MostPieces = (LargestMessage + LargestPiece - 1) / LargestPiece;
    const ushort GoesOn = 0x8000;

    /// <summary>Pieces under way at once. More than these are never kept for a peer that sends them out of order.</summary>
    const int Flight = 256;

    // Powers of two, as piece numbers pick their places. What waits to be sent may grow.
    const int FirstQueue = 256, LongestQueue = 4096, ReceiveQueue = 512;

    /// <summary>Confirmations ride on the other side's next packet, which may be so many milliseconds away.</summary>
    const int Beat = 75;

    /// <summary>A confirmation travels alone when nothing has left for so long after what it confirms.</summary>
    const int ConfirmAfter = 25;

    const int KeepAlive = 1000;

    /// <summary>Where nothing was heard for so long, the network stood still. What it swallowed then leaves again as soon as it works.</summary>
    const int Gap = 250;

    // What is repeated, only when the network loses anything: the last few pieces that are a whole message, with the next new one or soon by themselves.
    const int RepeatedPieces = 4, MostSends = 3, RepeatAfter = 30;
    const double WorthRepeats = 0.004;

    struct Piece
    {
        public byte[]? Data;
        public int Length, Sends;
        public bool GoesOn;
        public long SentAt;
    }

    readonly Blocks blocks;
    readonly Piece[] got = new Piece[ReceiveQueue];
    Piece[] sent = new Piece[FirstQueue];

    uint first, next; // the oldest unconfirmed piece, and the next to be numbered
    uint newestConfirmed = uint.MaxValue;
    uint delivered, expected; // the first piece not handed on yet, and the first missing one
    long confirmsSince = -1, lastSent, gapEnd = long.MinValue;
    ushort echo;
    long echoAt = -1;
    double roundTrip = 60, spread = 20;
    double lossy; // rises with each loss and sinks slowly

    internal Link(Blocks blocks, int id, SocketAddress address, LinkKey key, long now)
    {
        this.blocks = blocks;
        Id = id;
        Address = address;
        Key = key;
        lastSent = LastHeard = now;
    }

    /// <summary>Counts up from 1 in its port; no two links ever share it.</summary>
    public int Id { get; }

    public SocketAddress Address { get; }

    /// <summary>What both ends call this link. Somebody between them would have other links with each.</summary>
    public string Mark => Key.Mark;

    /// <summary>Both sides have agreed on the link.</summary>
    public bool IsOpen => Token != 0;

    public bool HasEnded { get; internal set; }

    /// <summary>Its port's owner has let the other side in, who keeps his place from now on.</summary>
    public bool IsKnown { get; set; }

    /// <summary>The other side has no place yet.</summary>
    internal bool FoundFull { get; set; }

    /// <summary>Pieces that wait or are under way.</summary>
    public int Unconfirmed => (int)(next - first);

    internal LinkKey Key { get; }
    internal uint Token { get; set; }
    internal uint Nonce { get; set; }
    internal ulong Cookie { get; set; }
    internal long LastAsked { get; set; } = long.MinValue / 2;
    internal long LastHeard { get; set; }

    /// <summary>Takes a message of 1 to <see cref="LargestMessage"/> bytes; false while too much waits already.</summary>
    public bool Send(ReadOnlySpan<byte> message)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(message.Length, LargestMessage);
        if (!HasRoomFor(message.Length))
            return false;
        while (Unconfirmed + PiecesOf(message.Length) > sent.Length)
            Grow();
        while (message.Length > 0)
        {
            int length = Math.Min(LargestPiece, message.Length);
            byte[] data = blocks.Take();
            message[..length].CopyTo(data);
            message = message[length..];
            Sent(next++) = new Piece { Data = data, Length = length, GoesOn = message.Length > 0 };
        }
        return true;
    }

    /// <summary>So many bytes, in one message or several, can be sent now.</summary>
    public bool HasRoomFor(int bytes) => !HasEnded && Unconfirmed + PiecesOf(bytes) <= LongestQueue;

    /// <summary>Writes the next packet of a flush, which begins with a cursor of null; 0 when there is nothing more to say.</summary>
    internal int Write(Span<byte> packet, long now, ref uint? cursor)
    {
        uint at = cursor ?? first, end = first + (uint)Math.Min(Flight, Unconfirmed);
        bool hasNew = end != first && Sent(end - 1).Sends == 0;
        int length = Header;
        for (; at != end; at++)
        {
            ref Piece piece = ref Sent(at);
            bool isNew = piece.Sends == 0, isOverdue = !isNew && IsOverdue(at, piece, now);
            if (piece.Data is null || !(isNew || isOverdue || ((hasNew || now - piece.SentAt >= RepeatAfter) && IsWorthRepeating(piece, end - at))))
                continue;
            if (length + PieceHeader + piece.Length > LargestPacket)
                break;
            if (isOverdue && !IsOfGap(piece) && now - LastHeard <= Gap)
                lossy += (1 - lossy) * 0.02;
            else if (isNew)
                lossy *= 0.9995;
            BinaryPrimitives.WriteUInt16LittleEndian(packet[length..], (ushort)at);
            BinaryPrimitives.WriteUInt16LittleEndian(packet[(length + 2)..], (ushort)(piece.Length | (piece.GoesOn ? GoesOn : 0)));
            piece.Data.AsSpan(0, piece.Length).CopyTo(packet[(length + PieceHeader)..]);
            length += PieceHeader + piece.Length;
            piece.Sends++;
            piece.SentAt = now;
        }
        cursor = at;
        bool confirms = confirmsSince >= 0 && now - confirmsSince >= ConfirmAfter;
        if (length == Header && !confirms && now - lastSent < KeepAlive)
            return 0;
        WriteHeader(packet, now);
        (confirmsSince, lastSent) = (-1, now);
        return length;
    }

    /// <summary>Takes what came; false when it makes no sense. Whole messages can then be <see cref="Take"/>n.</summary>
    internal bool Read(ReadOnlySpan<byte> packet, long now)
    {
        if (now - LastHeard > Gap)
            gapEnd = now - (long)roundTrip / 2;
        LastHeard = now;
        if (packet.Length < Header || !ReadHeader(packet, now))
            return false;
        ReadOnlySpan<byte> rest = packet[Header..];
        while (rest.Length > 0)
        {
            if (rest.Length < PieceHeader)
                return false;
            short ahead = (short)(BinaryPrimitives.ReadUInt16LittleEndian(rest) - (ushort)expected);
            int word = BinaryPrimitives.ReadUInt16LittleEndian(rest[2..]), length = word & ~GoesOn;
            bool goesOn = (word & GoesOn) != 0;
            rest = rest[PieceHeader..];
            if (ahead >= Flight || length == 0 || length > Math.Min(LargestPiece, rest.Length) || (goesOn && length < LargestPiece))
                return false;
            ref Piece piece = ref got[(uint)(expected + ahead) % ReceiveQueue];
            if (ahead >= 0 && piece.Data is null)
            {
                piece = new Piece { Data = blocks.Take(), Length = length, GoesOn = goesOn };
                rest[..length].CopyTo(piece.Data);
            }
            rest = rest[length..];
            if (confirmsSince < 0)
                confirmsSince = now;
        }
        while (got[expected % ReceiveQueue].Data is not null)
            expected++;
        return true;
    }

    /// <summary>
    /// Copies the next whole message and gives its length; 0 when none is there, less when the other side sends one without end.
    /// </summary>
    internal int Take(Span<byte> message)
    {
        uint end = delivered;
        do
        {
            if (end - delivered == MostPieces)
                return -1;
            if (end == expected)
                return 0;
        }
        while (got[end++ % ReceiveQueue].GoesOn);

        int length = 0;
        for (; delivered != end; delivered++)
        {
            ref Piece piece = ref got[delivered % ReceiveQueue];
            if (length + piece.Length > LargestMessage)
                return -1;
            piece.Data.AsSpan(0, piece.Length).CopyTo(message[length..]);
            length += piece.Length;
            Free(ref piece);
        }
        return length;
    }

    /// <summary>Gives all memory back.</summary>
    internal void Clear()
    {
        Key.Dispose();
        for (int i = 0; i < sent.Length; i++)
            Free(ref sent[i]);
        for (int i = 0; i < ReceiveQueue; i++)
            Free(ref got[i]);
    }

    // A long frame goes in slices, each of which may end in a piece of its own.
    static int PiecesOf(int bytes) => (bytes + LargestPiece - 1) / LargestPiece + bytes / LargestMessage;

    ref Piece Sent(uint number) => ref sent[number & (uint)(sent.Length - 1)];

    void Grow()
    {
        Piece[] old = sent;
        sent = new Piece[old.Length * 2];
        for (uint number = first; number != next; number++)
            Sent(number) = old[number & (uint)(old.Length - 1)];
    }

    bool IsOfGap(in Piece piece) => piece.SentAt < gapEnd;

    /// <summary>Later ones are known to have come, or nothing was heard for too long.</summary>
    bool IsOverdue(uint number, in Piece piece, long now)
    {
        double age = now - piece.SentAt, patience = Math.Max(30, roundTrip + 4 * spread) + Beat;
        return IsOfGap(piece) || ((int)(newestConfirmed - number) > 1 && age > 0.5 * roundTrip) || age > patience * (1 << Math.Min(3, piece.Sends - 1));
    }

    bool IsWorthRepeating(in Piece piece, uint fromEnd) =>
        lossy > WorthRepeats && fromEnd <= RepeatedPieces && piece.Sends < MostSends && !piece.GoesOn;

    /// <summary>Next expected piece, 32 bits of what came beyond it, own time, and the other's as it stands now.</summary>
    void WriteHeader(Span<byte> packet, long now)
    {
        uint beyond = 0;
        for (uint i = 0; i < 32; i++)
        {
            if (got[(expected + 1 + i) % ReceiveQueue].Data is not null)
                beyond |= 1u << (int)i;
        }
        BinaryPrimitives.WriteUInt32LittleEndian(packet, expected);
        BinaryPrimitives.WriteUInt32LittleEndian(packet[4..], beyond);
        BinaryPrimitives.WriteUInt16LittleEndian(packet[8..], (ushort)now);
        // 0 stands for none yet.
        BinaryPrimitives.WriteUInt16LittleEndian(packet[10..], echoAt < 0 ? (ushort)0 : Math.Max((ushort)1, (ushort)(echo + now - echoAt)));
    }

    bool ReadHeader(ReadOnlySpan<byte> packet, long now)
    {
        uint theirs = BinaryPrimitives.ReadUInt32LittleEndian(packet), beyond = BinaryPrimitives.ReadUInt32LittleEndian(packet[4..]);
        // Confirmations in a packet that was overtaken are old; its pieces may be new all the same.
        if ((int)(theirs - first) >= 0)
        {
            if (theirs - first > next - first)
                return false;
            while (first != theirs)
                Confirm(first++);
            for (uint number = theirs + 1; beyond != 0; number++, beyond >>= 1)
            {
                if ((beyond & 1) == 0)
                    continue;
                if (number - first >= next - first)
                    return false;
                Confirm(number);
            }
        }

        ushort back = BinaryPrimitives.ReadUInt16LittleEndian(packet[10..]);
        int took = (ushort)((ushort)now - back);
        if (back != 0 && took < 5000)
        {
            spread += (Math.Abs(took - roundTrip) - spread) / 8;
            roundTrip += (took - roundTrip) / 8;
        }
        (echo, echoAt) = (BinaryPrimitives.ReadUInt16LittleEndian(packet[8..]), now);
        return true;
    }

    void Confirm(uint number)
    {
        ref Piece piece = ref Sent(number);
        if (piece.Data is null)
            return;
        if ((int)(number - newestConfirmed) > 0)
            newestConfirmed = number;
        Free(ref piece);
    }

    void Free(ref Piece piece)
    {
        if (piece.Data is { } data)
            blocks.Give(data);
        piece = default;
    }
}
