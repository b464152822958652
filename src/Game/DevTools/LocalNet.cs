using System.Net;

namespace LastCamp.Game.DevTools;

/// <summary>
/// A network inside one process, as bad as it is told to be, and the same in every run. Its owner moves its time; with it, a server and
/// its players live in one test.
/// </summary>
public sealed class LocalNet(int seed)
{
    const int Headers = 28;

    readonly Random dice = new(seed);
    readonly Dictionary<int, Wire> wires = [];
    readonly Dictionary<int, long> sentBy = [];
    long sent;
    int lastPort = 50_000;

    /// <summary>Milliseconds that each datagram takes at least, and up to how many more.</summary>
    public double Delay { get; set; }

    public double Jitter { get; set; }

    /// <summary>Shares of all datagrams.</summary>
    public double Lost { get; set; }

    public double Doubled { get; set; }

    /// <summary>Somebody who listens to all that passes.</summary>
    public Action<byte[]>? Heard { get; set; }

    /// <summary>Milliseconds since the network began.</summary>
    public double Now { get; set; }

    /// <summary>Bytes that have left a port, with what their headers cost on a real network.</summary>
    public long SentBy(int port) => sentBy.GetValueOrDefault(port);

    /// <summary>Joins the network, under any free port for 0.</summary>
    public IWire Open(int port = 0)
    {
        if (port == 0)
            port = ++lastPort;
        return wires[port] = new Wire(this, port);
    }

    public static SocketAddress Address(int port) => new IPEndPoint(IPAddress.Loopback, port).Serialize();

    void Carry(ReadOnlySpan<byte> datagram, SocketAddress sender, SocketAddress to)
    {
        Heard?.Invoke(datagram.ToArray());
        int copies = dice.NextDouble() < Doubled ? 2 : 1;
        for (int i = 0; i < copies; i++)
        {
            double arrival = Now + Delay + Jitter * dice.NextDouble();
            // Port and family stand where every system has them.
            if (dice.NextDouble() >= Lost && wires.TryGetValue(to[2] << 8 | to[3], out Wire? wire))
                wire.Under.Enqueue((datagram.ToArray(), sender), (arrival, sent++));
        }
    }

    sealed class Wire(LocalNet net, int port) : IWire
    {
        readonly SocketAddress address = Address(port);

        internal PriorityQueue<(byte[] Datagram, SocketAddress Sender), (double, long)> Under { get; } = new();

        public int Receive(Span<byte> datagram, SocketAddress from)
        {
            if (!Under.TryPeek(out _, out (double Arrival, long) due) || due.Arrival > net.Now)
                return -1;
            (byte[] came, SocketAddress sender) = Under.Dequeue();
            from.Size = sender.Size;
            sender.Buffer[..sender.Size].CopyTo(from.Buffer);
            came.CopyTo(datagram);
            return came.Length;
        }

        public void Send(ReadOnlySpan<byte> datagram, SocketAddress to)
        {
            net.sentBy[port] = net.SentBy(port) + datagram.Length + Headers;
            net.Carry(datagram, address, to);
        }

        public void Dispose() => net.wires.Remove(port);
    }
}
