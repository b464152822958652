using System.Net;

namespace LastCamp.Game.Net;

/// <summary>Carries datagrams, which may get lost, come twice or overtake each other: a socket, or a network that a test makes up.</summary>
public interface IWire : IDisposable
{
    /// <summary>Takes the next datagram and notes who sent it; -1 when none waits.</summary>
    int Receive(Span<byte> datagram, SocketAddress from);

    void Send(ReadOnlySpan<byte> datagram, SocketAddress to);
}
