/*
 * Stands between players and a camp on the loopback interface, with TCP and UDP under one port
 * number. Accept pairs each player's connection with a new one to the camp, and two Carry tasks
 * copy both ways until either side ends. CarrySpeech gives each sender a socket of his own towards
 * the camp, CarryBack returns what arrives there, and Pass loses or delays datagrams in both
 * directions. Cut ends TCP connections only, and the listener goes on accepting.
 */
using System.Net;
using System.Net.Sockets;

namespace LastCamp.Client.Tests;

/// <summary>A wire to a camp that can be cut. A share of what is spoken gets lost, the rest comes more or less late.</summary>
sealed class Relay : IDisposable
{
    const int LargestDatagram = 1500, MostMillisecondsLate = 30;

    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Socket speech = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly List<TcpClient> ends = [];
    readonly int to;
    readonly double loss;

    public Relay(int to, double loss = 0)
    {
        (this.to, this.loss) = (to, loss);
        // Port 0 lets the system choose. The number is known only after Start, so the speech
        // socket binds after it.
        listener.Start();
        speech.Bind(listener.LocalEndpoint);
        _ = Accept();
        _ = CarrySpeech();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public void Cut()
    {
        lock (ends)
        {
            ends.ForEach(static end => end.Dispose());
            ends.Clear();
        }
    }

    public void Dispose()
    {
        listener.Dispose();
        speech.Dispose();
        Cut();
    }

    async Task Accept()
    {
        while (true)
        {
            TcpClient player = await listener.AcceptTcpClientAsync(), camp = new();
            try
            {
                await camp.ConnectAsync(IPAddress.Loopback, to);
            }
            catch (SocketException)
            {
                // The camp is closed right now.
                player.Dispose();
                continue;
            }
            lock (ends)
                ends.AddRange([player, camp]);
            _ = Carry(player, camp);
            _ = Carry(camp, player);
        }
    }

    static async Task Carry(TcpClient from, TcpClient to)
    {
        try
        {
            await from.GetStream().CopyToAsync(to.GetStream());
        }
        finally
        {
            // Also when a side hangs up without ceremony.
            to.Close();
        }
    }

    async Task CarrySpeech()
    {
        Dictionary<EndPoint, Socket> ways = [];
        var datagram = new byte[LargestDatagram];
        while (true)
        {
            SocketReceiveFromResult came = await speech.ReceiveFromAsync(datagram, new IPEndPoint(IPAddress.Any, 0));
            if (!ways.TryGetValue(came.RemoteEndPoint, out Socket? camp))
            {
                // The camp sends speech to the address a player last spoke from, so players behind
                // one socket couldn't be told apart.
                ways[came.RemoteEndPoint] = camp = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
                await camp.ConnectAsync(IPAddress.Loopback, to);
                _ = CarryBack(camp, came.RemoteEndPoint);
            }
            // The range copies the bytes, so the buffer can take the next datagram while this one
            // waits. Pass isn't awaited: a datagram delayed by 25 milliseconds is overtaken by one
            // that comes 10 later and waits 3.
            _ = Pass(datagram[..came.ReceivedBytes], later => camp.SendAsync(later));
        }
    }

    async Task CarryBack(Socket camp, EndPoint player)
    {
        var datagram = new byte[LargestDatagram];
        while (true)
        {
            int length = await camp.ReceiveAsync(datagram);
            _ = Pass(datagram[..length], later => speech.SendToAsync(later, player));
        }
    }

    async Task Pass(byte[] datagram, Func<byte[], Task> send)
    {
        // A loss of 0 drops nothing, since NextDouble is never below 0; a loss of 1 drops all.
        if (Random.Shared.NextDouble() < loss)
            return;
        await Task.Delay(Random.Shared.Next(MostMillisecondsLate));
        await send(datagram);
    }
}
