using System.Net;
using LastCamp.Game.DevTools;
using LastCamp.Game.Net;

namespace LastCamp.Bench;

/// <summary>Somebody who sends a battle server whatever he likes, by single datagrams and over a link.</summary>
sealed class Stranger(LocalNet net, uint version)
{
    static readonly SocketAddress Server = LocalNet.Address(NetPeer.ServerPort);

    readonly byte[] answer = new byte[2048];
    readonly SocketAddress from = LocalNet.Address(0);
    readonly IWire wire = net.Open();
    readonly Port port = new(net.Open(), version, 0);
    Link? link;

    /// <summary>How many links he has opened by now.</summary>
    internal int Opened { get; private set; }

    internal bool IsOpen => link!.IsOpen;

    internal void Send(byte[] datagram) => wire.Send(datagram, Server);

    /// <summary>False when his link had ended, and he has just asked for a new one.</summary>
    internal bool Connect(long now)
    {
        while (wire.Receive(answer, from) >= 0)
        {
            // What the server tells strangers must not pile up here.
        }
        port.Poll(now);
        if (link is { HasEnded: false })
            return true;
        link = port.Connect(Server, now);
        Opened++;
        return false;
    }

    internal void Say(byte[] message) => link!.Send(message);

    internal void Flush(long now) => port.Flush(now);
}
