using System.Buffers.Binary;
using System.Net;
using LastCamp.Engine;
using LastCamp.Service.Links;

namespace LastCamp.Service.Voices;

/// <summary>Somebody who can speak and hear, where he was last reached, and what waits to be sent to him.</summary>
sealed class Member(Seat seat)
{
    public const int LargestDatagram = 1200;

    const int LengthSize = sizeof(ushort);
    const double PacketsASecond = 80, PacketsAtOnce = 50;

    readonly byte[] waiting = new byte[LargestDatagram - SpeechSeal.Added];
    int used;
    ushort list;
    HashSet<ulong>? wanted;

    public ulong Id { get; } = seat.Id;
    public SpeechSeal Seal { get; } = new(seat.Secret, isCamp: true);
    public Member[] Hearers { get; set; } = [];
    public SocketAddress? At { get; private set; }

    /// <summary>Speech needs 50 packets a second, and lists of hearers come between them; whoever sends more floods.</summary>
    public Rate Speaking { get; } = new(PacketsASecond, PacketsAtOnce);

    public ReadOnlySpan<byte> Waiting => waiting.AsSpan(0, used);

    public bool HasRoomFor(int length) => used + LengthSize + length <= waiting.Length;

    public void Add(ReadOnlySpan<byte> packet)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(waiting.AsSpan(used), (ushort)packet.Length);
        packet.CopyTo(waiting.AsSpan(used + LengthSize));
        used += LengthSize + packet.Length;
    }

    public void Clear() => used = 0;

    /// <summary>Takes his own list of hearers, unless a newer one came before it.</summary>
    public void Choose(ReadOnlySpan<byte> here)
    {
        ushort number = SpeechPacket.Number(here);
        if ((short)(number - list) > 0)
            (list, wanted) = (number, SpeechPacket.Kind(here) == SpeechKind.HereForSome ? SpeechPacket.Hearers(here) : null);
    }

    /// <summary>He may speak to fewer than the lobby lets him, never to others.</summary>
    public bool Wants(Member hearer) => wanted?.Contains(hearer.Id) != false;

    public bool SaidUnderLatestList(ReadOnlySpan<byte> speech) => SpeechPacket.IsUnder(speech, list);

    /// <summary>A router may give him another address at any time.</summary>
    public void MoveTo(SocketAddress from)
    {
        if (from.Equals(At))
            return;
        At = new SocketAddress(from.Family, from.Size);
        from.Buffer.Span[..from.Size].CopyTo(At.Buffer.Span);
    }
}
