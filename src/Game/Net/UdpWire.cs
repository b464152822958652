using System.Net;
using System.Net.Sockets;

namespace LastCamp.Game.Net;

/// <summary>Datagrams over a UDP socket that never waits.</summary>
public sealed class UdpWire : IWire
{
    // Winsock's name for: don't fail to receive because somebody else has closed his port.
    const int SioUdpConnReset = -1744830452;
    const int KernelBuffer = 1 << 22;

    readonly Socket socket;

    /// <exception cref="SocketException">The port is taken.</exception>
    UdpWire(IPEndPoint local)
    {
        socket = new Socket(local.AddressFamily, SocketType.Dgram, ProtocolType.Udp) { Blocking = false };
        try
        {
            socket.ReceiveBufferSize = socket.SendBufferSize = KernelBuffer;
            if (local.AddressFamily == AddressFamily.InterNetworkV6)
                socket.DualMode = true;
            if (OperatingSystem.IsWindows())
                socket.IOControl(SioUdpConnReset, [0], null);
            socket.Bind(local);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>Hears whoever writes to this port, over both versions of the internet protocol where the machine has them.</summary>
    /// <exception cref="SocketException">The port is taken.</exception>
    public static UdpWire Listen(ushort port) => new(new IPEndPoint(Socket.OSSupportsIPv6 ? IPAddress.IPv6Any : IPAddress.Any, port));

    /// <summary>Speaks to addresses of this family from any free port.</summary>
    public static UdpWire Open(AddressFamily family) => new(new IPEndPoint(family == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any, 0));

    public int Port => ((IPEndPoint)socket.LocalEndPoint!).Port;

    public int Receive(Span<byte> datagram, SocketAddress from)
    {
        // An empty datagram counts as nothing available, so only a poll may say that none waits.
        while (socket.Available > 0 || socket.Poll(0, SelectMode.SelectRead))
        {
            try
            {
                return socket.ReceiveFrom(datagram, SocketFlags.None, from);
            }
            catch (SocketException)
            {
                // Too large, or the echo of one that nobody took.
            }
        }
        return -1;
    }

    public void Send(ReadOnlySpan<byte> datagram, SocketAddress to)
    {
        try
        {
            socket.SendTo(datagram, SocketFlags.None, to);
        }
        catch (SocketException)
        {
            // Lost, like any other; whoever hears nothing for long gives up.
        }
    }

    public void Dispose() => socket.Dispose();
}
