using System.Net;
using System.Net.Sockets;

namespace LastCamp.Game.Net;

/// <summary>A client's end of the link to its battle server.</summary>
public sealed class ClientTransporter(string address, ushort port, uint version) : Transporter
{
    /// <summary>Milliseconds of a frame that count as waiting. A longer one had other things to do.</summary>
    const int LongestWait = 250;

    Port? client;
    Link? link;
    Task<IPAddress[]>? lookUp;
    NetworkConnection? connection;
    long updatedAt, waited;

    public string Address { get; } = address;
    public ushort Port { get; } = port;

    /// <summary>How long an attempt to connect may take.</summary>
    public int ConnectMillionsecondsTimeout { get; set; }

    public bool Connected => connection is not null;
    public bool Connecting { get; private set; }

    /// <summary>Why the last link ended, or none came about.</summary>
    public LinkEnd LastEnd { get; private set; }

    public Action? onConnected, onConnectTimeout, onDisconnected;

    /// <summary>Begins an attempt to connect.</summary>
    public void Start()
    {
        Connecting = true;
        (updatedAt, waited) = (Wires.Now, 0);
        GameLooper.AddLink(LinkKind.Client, OnUpdate, OnLateUpdate);
        if (IPAddress.TryParse(Address, out IPAddress? ip))
            Connect(ip);
        else
            lookUp = Dns.GetHostAddressesAsync(Address);
    }

    /// <summary>Ends the link, or the attempt.</summary>
    public void Stop() => Down(LinkEnd.Closed);

    /// <summary>Sends a message; nothing while there is no link.</summary>
    public void Send(IMessage message)
    {
        if (link is { IsOpen: true } && Serialize(message) is { Length: > 0 } frame && !Send(link, frame))
            DebugLog.LogError("The link to the battle server takes no more:", message.Descriptor.Name);
    }

    public void FlushImmediately() => OnLateUpdate();

    void OnUpdate()
    {
        if (lookUp is { IsCompleted: true } done)
        {
            lookUp = null;
            // A server on a machine without the newer protocol is reached by the older.
            if (done.IsCompletedSuccessfully && done.Result.OrderBy(static ip => ip.AddressFamily).FirstOrDefault() is { } ip)
            {
                Connect(ip);
            }
            else
            {
                DebugLog.LogError("No such battle server:", Address);
                Down(LinkEnd.Silence);
            }
        }
        client?.Poll(Wires.Now);
        waited += Math.Min(Wires.Now - updatedAt, LongestWait);
        updatedAt = Wires.Now;
        if (!Connecting || waited <= ConnectMillionsecondsTimeout)
            return;
        Down(link is { FoundFull: true } ? LinkEnd.Full : LinkEnd.Silence);
        onConnectTimeout?.Invoke();
    }

    void OnLateUpdate() => client?.Flush(Wires.Now);

    void Connect(IPAddress ip)
    {
        try
        {
            client = new Port(Wires.Own.Open(ip.AddressFamily), version, places: 0) { Opened = OnOpened, Received = OnReceived, Ended = OnEnded };
            link = client.Connect(new IPEndPoint(ip, Port).Serialize(), Wires.Now);
        }
        catch (SocketException e)
        {
            // A machine may lack one of the two protocols.
            DebugLog.LogError("There is no way to", ip, e.Message);
            Down(LinkEnd.Silence);
        }
    }

    void OnOpened(Link opened)
    {
        Connecting = false;
        connection = new NetworkConnection { Link = opened };
        onConnected?.Invoke();
    }

    void OnReceived(Link from, ReadOnlySpan<byte> message)
    {
        if (connection is not null && !Handle(connection, message))
            client?.Close(from, LinkEnd.Nonsense);
    }

    void OnEnded(Link ended, LinkEnd why)
    {
        if (ended == link)
            Down(why);
    }

    void Down(LinkEnd why)
    {
        if (!Connecting && !Connected)
            return;
        LastEnd = why;
        (connection, link, lookUp, Connecting) = (null, null, null, false);
        // It may be polling right now, and who hears of this may connect anew.
        Port? old = client;
        client = null;
        old?.Dispose();
        GameLooper.RemoveLink(LinkKind.Client);
        onDisconnected?.Invoke();
    }
}
