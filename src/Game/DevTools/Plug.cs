using System.Net;

namespace LastCamp.Game.DevTools;

/// <summary>A client's way into the network, which can be pulled out.</summary>
public sealed class Plug(IWire wire, Func<bool> isOut) : IWire
{
    public int Receive(Span<byte> datagram, SocketAddress from)
    {
        int length = wire.Receive(datagram, from);
        while (isOut() && length >= 0)
            length = wire.Receive(datagram, from);
        return length;
    }

    public void Send(ReadOnlySpan<byte> datagram, SocketAddress to)
    {
        if (!isOut())
            wire.Send(datagram, to);
    }

    public void Dispose() => wire.Dispose();
}
