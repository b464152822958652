using System.Net;
using System.Net.Sockets;
using LastCamp.Engine;

namespace LastCamp.Service.Voices;

/// <summary>
/// Passes speech on to those who may hear it, from a thread of its own. It gathers for a moment, so that a hearer gets one datagram with
/// all who speak. The lobby says who hears whom; a player's own list can only leave some of them out.
/// </summary>
sealed class Relay : IDisposable
{
    const int Gathering = 10, LooksForEndEvery = 100_000, SocketBuffer = 1 << 20, MostAtOnce = 4096;

    readonly Socket socket;
    readonly Thread thread;
    readonly byte[] datagram = new byte[Member.LargestDatagram], packet = new byte[SpeechPacket.Most];

    Dictionary<ulong, Member> byTicket = [];
    Seat[]? seats;
    volatile bool ended;

    /// <exception cref="IOException">The port is taken.</exception>
    public Relay(int port)
    {
        bool both = Socket.OSSupportsIPv6;
        socket = new Socket(both ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        try
        {
            if (both)
                socket.DualMode = true;
            (socket.Blocking, socket.ReceiveBufferSize, socket.SendBufferSize) = (false, SocketBuffer, SocketBuffer);
            socket.Bind(new IPEndPoint(both ? IPAddress.IPv6Any : IPAddress.Any, port));
        }
        catch (SocketException e)
        {
            socket.Dispose();
            throw new IOException($"UDP port {port}, for voices: {e.Message}", e);
        }
        thread = new Thread(Run) { Name = "Voices", IsBackground = true };
        thread.Start();
    }

    /// <summary>Tells who is here and who hears whom from now on; for the lobby's thread.</summary>
    public void Seat(Seat[] all) => Volatile.Write(ref seats, all);

    public void Dispose()
    {
        ended = true;
        thread.Join();
        socket.Dispose();
    }

    void Run()
    {
        var from = new SocketAddress(socket.AddressFamily);
        while (!ended)
        {
            if (!socket.Poll(LooksForEndEvery, SelectMode.SelectRead))
                continue;
            Thread.Sleep(Gathering);
            if (Interlocked.Exchange(ref seats, null) is { } changed)
                Arrange(changed);
            // What is available can't be asked for: an empty datagram counts as nothing, and would stay in front of all others.
            for (int taken = 0; taken < MostAtOnce && socket.Poll(0, SelectMode.SelectRead); taken++)
                Take(from);
            foreach (Member member in byTicket.Values)
                Flush(member);
        }
    }

    // Whoever keeps his secret keeps his address.
    void Arrange(Seat[] all)
    {
        var now = all.ToDictionary(static seat => SpeechSeal.TicketOf(seat.Secret), seat => byTicket.GetValueOrDefault(SpeechSeal.TicketOf(seat.Secret)) ?? new Member(seat));
        Dictionary<ulong, Member> byId = now.Values.ToDictionary(static member => member.Id);
        foreach (Seat seat in all)
            byId[seat.Id].Hearers = [.. seat.Hearers.Where(byId.ContainsKey).Select(id => byId[id])];
        byTicket = now;
    }

    void Take(SocketAddress from)
    {
        int length;
        try
        {
            length = socket.ReceiveFrom(datagram, SocketFlags.None, from);
        }
        catch (SocketException)
        {
            // Too long for speech, or the news that somebody can't be reached any more.
            return;
        }
        if (length < SpeechSeal.TicketSize || !byTicket.TryGetValue(SpeechSeal.TicketOf(datagram), out Member? speaker))
            return;
        Span<byte> came = packet.AsSpan(0, speaker.Seal.Open(datagram.AsSpan(SpeechSeal.TicketSize..length), packet));
        if (!SpeechPacket.IsWhole(came) || !speaker.Speaking.Take())
            return;
        speaker.MoveTo(from);
        if (SpeechPacket.Kind(came) != SpeechKind.Speech)
        {
            speaker.Choose(came);
            return;
        }
        if (!speaker.SaidUnderLatestList(came))
            return;
        SpeechPacket.SetFrom(came, speaker.Id);
        foreach (Member hearer in speaker.Hearers)
        {
            if (!speaker.Wants(hearer))
                continue;
            if (!hearer.HasRoomFor(came.Length))
                Flush(hearer);
            hearer.Add(came);
        }
    }

    void Flush(Member hearer)
    {
        if (hearer.Waiting.IsEmpty)
            return;
        try
        {
            if (hearer.At is { } at)
                socket.SendTo(datagram.AsSpan(0, hearer.Seal.Close(hearer.Waiting, datagram)), SocketFlags.None, at);
        }
        catch (SocketException)
        {
            // He can't be reached, or the network is full: speech that comes late is of no use.
        }
        hearer.Clear();
    }
}
