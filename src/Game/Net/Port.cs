using System.Buffers.Binary;
using System.Net;
using System.Security.Cryptography;

namespace LastCamp.Game.Net;

/// <summary>
/// A wire with the links that use it. Nothing runs by itself: whoever owns the port polls and flushes it. A stranger costs neither
/// memory nor time before he has proved, with a cookie, that he hears what is sent to his address.
/// </summary>
public sealed class Port : IDisposable
{
    /// <summary>Begins the datagrams of the handshake in place of a link's token.</summary>
    const uint NoToken = 0;

    const byte Ask = 1, Cookie = 2, Welcome = 3, Bye = 4;
    const int KindAt = 4, ReasonAt = 5, NonceAt = 8, ValueAt = 12, VersionAt = 20, AskedHalfAt = 24, AnsweredHalfAt = 20;
    const int AskLength = AskedHalfAt + LinkKey.HalfSize, AnswerLength = AnsweredHalfAt;

    /// <summary>Begins the datagrams of an open link; all the rest is encrypted.</summary>
    const int TokenLength = sizeof(uint);

    const int AskAgain = 200, Patience = 10_000, CookieLife = 16_384;

    /// <summary>Milliseconds. What lies longer between two polls is not the network's fault.</summary>
    const int Stall = 500;

    /// <summary>A flood must not keep the battle from its frames.</summary>
    const int MostAPoll = 5000;

    /// <summary>A long message leaves over several flushes, so that routers on the way can bear it.</summary>
    const int MostAFlush = 64;

    /// <summary>
    /// Links of those who aren't known yet; when one more comes, the oldest of them gives way. So whoever only holds places keeps nobody out who logs in
    /// at once.
    /// </summary>
    const int MostStrangers = 64;

    /// <summary>
    /// Links that may be agreed on in so many milliseconds, with one program, with one address and with all: each costs as much as a hundred datagrams. Others
    /// ask again.
    /// </summary>
    const int Spell = 5000, MostOfProgram = 8, MostOfAddress = 100, MostOfAll = 400;

    public delegate void MessageHandler(Link link, ReadOnlySpan<byte> message);

    readonly IWire wire;
    readonly uint version;
    readonly int places;
    readonly byte[] secret = RandomNumberGenerator.GetBytes(32);
    readonly byte[] datagram = new byte[2048], packet = new byte[2048], message = new byte[Link.LargestMessage];
    readonly SocketAddress from = new IPEndPoint(IPAddress.IPv6Any, 0).Serialize();
    readonly Blocks blocks = new();
    readonly Dictionary<uint, Link> byToken = [];
    readonly Dictionary<ulong, int> greeted = []; // in this spell, by address, and by program
    readonly HashSet<ulong> spent = []; // cookies
    readonly List<Link> links = [];
    long polledAt, spell, spentSince;
    int lastId, greetings;
    bool closed;

    /// <summary>A port takes up to <paramref name="places"/> links from others; 0 for one that only calls.</summary>
    public Port(IWire wire, uint version, int places)
    {
        this.wire = wire;
        this.version = version;
        this.places = places;
    }

    public Action<Link>? Opened { get; set; }
    public MessageHandler? Received { get; set; }
    public Action<Link, LinkEnd>? Ended { get; set; }

    public IReadOnlyList<Link> Links => links;

    /// <summary>All that has left, for measurements.</summary>
    public long SentDatagrams { get; private set; }

    public long SentBytes { get; private set; }

    /// <summary>Asks a port for a link. It opens, or ends, in a later poll.</summary>
    public Link Connect(SocketAddress address, long now)
    {
        Link link = Add(address, new LinkKey(isHost: false), now);
        polledAt = now;
        link.Nonce = NewNumber();
        return link;
    }

    /// <summary>Hands on all that has come.</summary>
    public void Poll(long now)
    {
        for (int i = 0; i < MostAPoll && !closed && wire.Receive(datagram, from) is >= 0 and var length; i++)
        {
            if (length < TokenLength)
                continue;
            ReadOnlySpan<byte> came = datagram.AsSpan(0, length);
            uint token = BinaryPrimitives.ReadUInt32LittleEndian(came);
            if (token == NoToken)
                ShakeHands(came, now);
            else if (byToken.TryGetValue(token, out Link? link) && IsFromSender(link))
                Read(link, packet.AsSpan(0, link.Key.Seal!.Open(came[TokenLength..], packet)), now);
            else if (places > 0 && length >= AnswerLength)
                // Only who listens may be that sure: to a caller, the first words can come before the welcome. Nobody gets more back than he sends, as the
                // sender's address may be false.
                Answer(Bye, token, 0, LinkEnd.Silence);
        }
        // While a program loads a map it hears nobody.
        long deaf = Math.Max(0, now - polledAt - Stall);
        polledAt = now;
        for (int i = links.Count - 1; i >= 0; i--)
        {
            links[i].LastHeard = Math.Min(now, links[i].LastHeard + deaf);
            if (now - links[i].LastHeard > Patience)
                End(links[i], links[i].FoundFull ? LinkEnd.Full : LinkEnd.Silence);
        }
    }

    /// <summary>Sends all that is due.</summary>
    public void Flush(long now)
    {
        for (int i = 0; i < links.Count; i++)
            Flush(links[i], now);
    }

    public void Flush(Link link, long now)
    {
        if (link.HasEnded)
            return;
        if (!link.IsOpen)
        {
            if (now - link.LastAsked >= AskAgain)
                AskFor(link, now);
            return;
        }
        uint? cursor = null;
        for (int i = 0; i < MostAFlush && link.Write(packet, now, ref cursor) is > 0 and var length; i++)
        {
            BinaryPrimitives.WriteUInt32LittleEndian(datagram, link.Token);
            Send(datagram.AsSpan(0, TokenLength + link.Key.Seal!.Close(packet.AsSpan(0, length), datagram.AsSpan(TokenLength))), link.Address);
        }
    }

    /// <summary>Ends a link and tells the other side. What was not flushed is lost.</summary>
    public void Close(Link link, LinkEnd why = LinkEnd.Closed)
    {
        if (!link.HasEnded)
            End(link, why);
    }

    /// <summary>Closes all links and gives the wire back.</summary>
    public void Dispose()
    {
        closed = true;
        while (links.Count > 0)
            End(links[^1], LinkEnd.Closed);
        wire.Dispose();
    }

    Link Add(SocketAddress address, LinkKey key, long now)
    {
        var own = new SocketAddress(address.Family, address.Size);
        address.Buffer[..address.Size].CopyTo(own.Buffer);
        var link = new Link(blocks, ++lastId, own, key, now);
        links.Add(link);
        return link;
    }

    void Read(Link link, ReadOnlySpan<byte> came, long now)
    {
        // Forged, or repeated on the way.
        if (came.Length == 0)
            return;
        if (!link.Read(came, now))
        {
            End(link, LinkEnd.Nonsense);
            return;
        }
        while (!link.HasEnded)
        {
            int length = link.Take(message);
            if (length < 0)
                End(link, LinkEnd.Nonsense);
            if (length <= 0)
                return;
            Received?.Invoke(link, message.AsSpan(0, length));
        }
    }

    void End(Link link, LinkEnd why)
    {
        link.HasEnded = true;
        links.Remove(link);
        if (link.IsOpen)
        {
            byToken.Remove(link.Token);
            if (why != LinkEnd.Silence)
                Tell(link.Address, Bye, link.Token, 0, why);
        }
        link.Clear();
        Ended?.Invoke(link, why);
    }

    void ShakeHands(ReadOnlySpan<byte> came, long now)
    {
        if (came.Length < AnswerLength)
            return;
        uint nonce = BinaryPrimitives.ReadUInt32LittleEndian(came[NonceAt..]);
        if (came[KindAt] == Ask && places > 0 && came.Length >= AskedHalfAt)
        {
            Meet(nonce, came, now);
            return;
        }
        ulong value = BinaryPrimitives.ReadUInt64LittleEndian(came[ValueAt..]);
        if (came[KindAt] == Bye)
        {
            // To a link that stands it names the token, to one that was refused the nonce.
            Link? left = byToken.TryGetValue(nonce, out Link? open) && IsFromSender(open) ? open : Find(nonce, isOpen: false);
            // A place may become free while he still asks.
            if (left is { IsOpen: false } && came[ReasonAt] == (byte)LinkEnd.Full)
                left.FoundFull = true;
            else if (left is not null)
                End(left, (LinkEnd)came[ReasonAt]);
        }
        else if (Find(nonce, isOpen: false) is { } asking)
        {
            asking.LastHeard = now;
            if (came[KindAt] == Cookie)
            {
                asking.Cookie = value;
                AskFor(asking, now);
            }
            else if (came[KindAt] == Welcome && (uint)value != NoToken && !byToken.ContainsKey((uint)value) && asking.Key.Agree(came[AnsweredHalfAt..]))
            {
                Open(asking, (uint)value);
            }
        }
    }

    /// <summary>Somebody asks for a link.</summary>
    void Meet(uint nonce, ReadOnlySpan<byte> came, long now)
    {
        ulong cookie = BinaryPrimitives.ReadUInt64LittleEndian(came[ValueAt..]);
        long period = now / CookieLife;
        if (cookie != CookieFor(nonce, period) && cookie != CookieFor(nonce, period - 1))
        {
            Answer(Cookie, nonce, CookieFor(nonce, period));
            return;
        }
        if (Find(nonce, isOpen: true) is { } known)
        {
            // The first welcome was lost.
            Answer(Welcome, nonce, known.Token, half: known.Key.Half);
            return;
        }
        Link? stranger = links.Count >= Math.Min(places, MostStrangers) ? links.Find(static l => !l.IsKnown) : null;
        bool isFull = links.Count >= places && stranger is null;
        if (isFull || BinaryPrimitives.ReadUInt32LittleEndian(came[VersionAt..]) != version)
        {
            Answer(Bye, nonce, 0, isFull ? LinkEnd.Full : LinkEnd.OtherVersion);
            return;
        }
        if (!MayAgree(cookie, now))
            return;
        if (stranger is not null && (links.Count >= places || links.Count(static l => !l.IsKnown) >= MostStrangers))
            End(stranger, LinkEnd.Full);
        var key = new LinkKey(isHost: true);
        if (!key.Agree(came[AskedHalfAt..]))
        {
            key.Dispose();
            Answer(Bye, nonce, 0, LinkEnd.Nonsense);
            return;
        }
        Link link = Add(from, key, now);
        link.Nonce = nonce;
        uint token = NewNumber();
        while (byToken.ContainsKey(token))
            token = NewNumber();
        Answer(Welcome, nonce, token, half: key.Half);
        Open(link, token);
    }

    /// <summary>A cookie is good for one link.</summary>
    bool MayAgree(ulong cookie, long now)
    {
        if (now - spell >= Spell)
        {
            (spell, greetings) = (now, 0);
            greeted.Clear();
        }
        if (now - spentSince >= 2 * CookieLife)
        {
            spentSince = now;
            spent.Clear();
        }
        ulong address = Sender, program = address ^ (BinaryPrimitives.ReadUInt16LittleEndian(from.Buffer.Span[2..]) + 1UL) << 40;
        (int ofAddress, int ofProgram) = (greeted.GetValueOrDefault(address), greeted.GetValueOrDefault(program));
        if (ofProgram >= MostOfProgram || ofAddress >= MostOfAddress || greetings >= MostOfAll || !spent.Add(cookie))
            return false;
        (greeted[address], greeted[program]) = (ofAddress + 1, ofProgram + 1);
        greetings++;
        return true;
    }

    /// <summary>Whose address the datagram at hand came from. Of the long ones everybody has billions, which begin alike.</summary>
    ulong Sender
    {
        get
        {
            const int Short = 4, Long = 8, Half = 8;
            ReadOnlySpan<byte> address = from.Buffer.Span[..from.Size];
            if (address.Length < Long + 2 * Half)
                return BinaryPrimitives.ReadUInt32LittleEndian(address[Short..]);
            // A short one within a long one begins with nothing.
            return BinaryPrimitives.ReadUInt64LittleEndian(address[Long..]) is not 0 and var line ? line : BinaryPrimitives.ReadUInt64LittleEndian(address[(Long + Half)..]);
        }
    }

    void Open(Link link, uint token)
    {
        link.Token = token;
        byToken[token] = link;
        Opened?.Invoke(link);
    }

    /// <summary>The datagram at hand came from the link's other side.</summary>
    bool IsFromSender(Link link) => link.Address.Size == from.Size && link.Address.Buffer.Span[..from.Size].SequenceEqual(from.Buffer.Span[..from.Size]);

    /// <summary>The link that this or the other side has asked for under a number.</summary>
    Link? Find(uint nonce, bool isOpen)
    {
        for (int i = 0; i < links.Count; i++)
        {
            if (links[i].IsOpen == isOpen && links[i].Nonce == nonce && IsFromSender(links[i]))
                return links[i];
        }
        return null;
    }

    void AskFor(Link link, long now)
    {
        Span<byte> ask = stackalloc byte[AskLength];
        ask.Clear();
        ask[KindAt] = Ask;
        BinaryPrimitives.WriteUInt32LittleEndian(ask[NonceAt..], link.Nonce);
        BinaryPrimitives.WriteUInt64LittleEndian(ask[ValueAt..], link.Cookie);
        BinaryPrimitives.WriteUInt32LittleEndian(ask[VersionAt..], version);
        link.Key.Half.CopyTo(ask[AskedHalfAt..]);
        Send(ask, link.Address);
        link.LastAsked = now;
    }

    void Answer(byte kind, uint nonce, ulong value, LinkEnd why = 0, byte[]? half = null) => Tell(from, kind, nonce, value, why, half);

    void Tell(SocketAddress address, byte kind, uint nonce, ulong value, LinkEnd why, byte[]? half = null)
    {
        Span<byte> answer = stackalloc byte[AnswerLength + (half?.Length ?? 0)];
        answer.Clear();
        answer[KindAt] = kind;
        answer[ReasonAt] = (byte)why;
        BinaryPrimitives.WriteUInt32LittleEndian(answer[NonceAt..], nonce);
        BinaryPrimitives.WriteUInt64LittleEndian(answer[ValueAt..], value);
        half.CopyTo(answer[AnsweredHalfAt..]);
        Send(answer, address);
    }

    void Send(ReadOnlySpan<byte> bytes, SocketAddress address)
    {
        wire.Send(bytes, address);
        SentDatagrams++;
        SentBytes += bytes.Length;
    }

    /// <summary>Known only to this port, and good for one address, one asker and some seconds.</summary>
    ulong CookieFor(uint nonce, long period)
    {
        int length = from.Size;
        Span<byte> text = stackalloc byte[length + 12], code = stackalloc byte[HMACSHA256.HashSizeInBytes];
        from.Buffer.Span[..length].CopyTo(text);
        BinaryPrimitives.WriteUInt32LittleEndian(text[length..], nonce);
        BinaryPrimitives.WriteInt64LittleEndian(text[(length + 4)..], period);
        HMACSHA256.HashData(secret, text, code);
        return BinaryPrimitives.ReadUInt64LittleEndian(code);
    }

    static uint NewNumber() => (uint)RandomNumberGenerator.GetInt32(1, int.MaxValue);
}
