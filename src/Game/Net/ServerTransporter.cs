using System.Net;

namespace LastCamp.Game.Net;

/// <summary>The battle server's end of the links to its clients.</summary>
public sealed class ServerTransporter(ushort port, uint version) : Transporter
{
    /// <summary>Everybody of the fullest battle, and as many who come back before their old link is given up.</summary>
    const int Places = 256;

    readonly Dictionary<int, NetworkConnection> connections = [];
    Port? server;

    public ushort Port { get; } = port;

    public Action<NetworkConnection>? onClientConnect, onClientDisconnect;

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<NetworkConnection> Connections => connections.Values;

    /// <summary>No client has more to say at once.</summary>
    protected override int LargestFrame => 1 << 14;

    protected override bool SkipsUnknown => false;

    /// <exception cref="System.Net.Sockets.SocketException">The port is taken.</exception>
    public void Start()
    {
        server = new Port(Wires.Own.Listen(Port), version, Places) { Opened = OnOpened, Received = OnReceived, Ended = OnEnded };
        GameLooper.AddLink(LinkKind.Server, () => server?.Poll(Wires.Now), () => server?.Flush(Wires.Now));
    }

    public void Stop()
    {
        GameLooper.RemoveLink(LinkKind.Server);
        server?.Dispose();
        server = null;
    }

    public void Disconnect(int connectionId, LinkEnd why = LinkEnd.Closed)
    {
        if (connections.TryGetValue(connectionId, out NetworkConnection? connection))
            server?.Close(connection.Link!, why);
    }

    /// <summary>Lets what waits for a client leave now, before his link is closed.</summary>
    public void FlushImmediately(int connectionId)
    {
        if (connections.TryGetValue(connectionId, out NetworkConnection? connection))
            server?.Flush(connection.Link!, Wires.Now);
    }

    /// <summary>Sends a message to everybody who is chosen; it is written once.</summary>
    public void Broadcast(IMessage message, Func<NetworkConnection, bool>? to = null)
    {
        ReadOnlySpan<byte> frame = Serialize(message);
        foreach (NetworkConnection connection in connections.Values)
        {
            if (to is null || to(connection))
                Send(connection, frame);
        }
    }

    /// <param name="more">Fields of the message that are written already.</param>
    public void SendToClient(NetworkConnection connection, IMessage message, ReadOnlySpan<byte> more = default)
    {
        if (connection.Link is not null)
            Send(connection, Serialize(message, more));
    }

    void Send(NetworkConnection connection, ReadOnlySpan<byte> frame)
    {
        if (frame.Length > 0 && connection.Link is { HasEnded: false } link && !Send(link, frame))
        {
            DebugLog.LogWarning("A client's link can't carry what the battle sends him:", connection.address, connection.port);
            server!.Close(link);
        }
    }

    void OnOpened(Link link)
    {
        var address = (IPEndPoint)new IPEndPoint(link.Address.Family == System.Net.Sockets.AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any, 0).Create(link.Address);
        IPAddress ip = address.Address.IsIPv4MappedToIPv6 ? address.Address.MapToIPv4() : address.Address;
        NetworkConnection connection = connections[link.Id] = new NetworkConnection(link.Id, ip.ToString(), address.Port) { Link = link };
        onClientConnect?.Invoke(connection);
    }

    void OnReceived(Link link, ReadOnlySpan<byte> message)
    {
        if (connections.TryGetValue(link.Id, out NetworkConnection? connection) && !Handle(connection, message))
            server!.Close(link, LinkEnd.Nonsense);
    }

    void OnEnded(Link link, LinkEnd why)
    {
        if (!connections.Remove(link.Id, out NetworkConnection? connection))
            return;
        ClearConnection(connection);
        onClientDisconnect?.Invoke(connection);
        // Whoever says goodbye is no error.
        if (why == LinkEnd.Closed)
            DebugLog.Log("A player's link ended:", connection.address, connection.port);
        else
            DebugLog.LogError("A player's link ended:", connection.address, connection.port, why);
    }
}
