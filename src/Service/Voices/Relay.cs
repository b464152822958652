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
    readonly byte[] packet = new byte[SpeechPacket.Most];

    Dictionary<ulong, Member> byKey = [];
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
            foreach (Member member in byKey.Values)
                Flush(member);
        }
    }

    // Whoever keeps his key keeps his address.
    void Arrange(Seat[] all)
    {
        var now = all.ToDictionary(static seat => seat.Key, seat => byKey.GetValueOrDefault(seat.Key) ?? new Member(seat.Id));
        Dictionary<ulong, Member> byId = now.Values.ToDictionary(static member => member.Id);
        foreach (Seat seat in all)
            now[seat.Key].Hearers = [.. seat.Hearers.Where(byId.ContainsKey).Select(id => byId[id])];
        byKey = now;
    }

    void Take(SocketAddress from)
    {
        int length;
        try
        {
            length = socket.ReceiveFrom(packet, SocketFlags.None, from);
        }
        catch (SocketException)
        {
            // Too long for speech, or the news that somebody can't be reached any more.
            return;
        }
        Span<byte> came = packet.AsSpan(0, length);
        if (!SpeechPacket.IsWhole(came) || !byKey.TryGetValue(SpeechPacket.From(came), out Member? speaker) || !speaker.Speaking.Take())
            return;
        speaker.MoveTo(from);
        if (SpeechPacket.Kind(came) != SpeechKind.Speech)
        {
            speaker.Choose(came);
            return;
        }
        if (!speaker.SaidUnderLatestList(came))
            return;
        // The key is his secret; others know him by his id.
        SpeechPacket.SetFrom(came, speaker.Id);
        foreach (Member hearer in speaker.Hearers)
        {
            if (!speaker.Wants(hearer))
                continue;
            if (!hearer.HasRoomFor(length))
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
                socket.SendTo(hearer.Waiting, SocketFlags.None, at);
        }
        catch (SocketException)
        {
            // He can't be reached, or the network is full: speech that comes late is of no use.
        }
        hearer.Clear();
    }
}
