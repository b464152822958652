using System.Net;
using System.Net.Sockets;

namespace LastCamp.Client.Tests;

/// <summary>A wire to a camp that can be cut.</summary>
sealed class Relay : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly List<TcpClient> ends = [];
    readonly int to;

    public Relay(int to)
    {
        this.to = to;
        listener.Start();
        _ = Accept();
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
        await from.GetStream().CopyToAsync(to.GetStream());
        to.Close();
    }
}
