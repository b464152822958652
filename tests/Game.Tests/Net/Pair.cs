namespace LastCamp.Game.Tests.Net;

/// <summary>A server's port and a client's over a network that is made up, moved on together.</summary>
sealed class Pair : IDisposable
{
    public const int ServerPort = 7000;
    const uint Version = 1;

    public Pair(int seed = 1, int places = 4, uint clientVersion = Version)
    {
        Net = new LocalNet(seed) { Delay = 20 };
        Server = new Port(Net.Open(ServerPort), Version, places);
        ClientWire = Net.Open();
        Client = new Port(ClientWire, clientVersion, 0);
        Server.Ended += (_, why) => ServerEnds.Add(why);
        Client.Ended += (_, why) => ClientEnds.Add(why);
    }

    public LocalNet Net { get; }
    public IWire ClientWire { get; }
    public Port Server { get; }
    public Port Client { get; }
    public List<LinkEnd> ServerEnds { get; } = [];
    public List<LinkEnd> ClientEnds { get; } = [];
    public long Now => (long)Net.Now;

    /// <summary>The server's end of the first link.</summary>
    public Link There => Server.Links[0];

    public Link Connect()
    {
        Link link = Client.Connect(LocalNet.Address(ServerPort), Now);
        RunUntil(() => link.IsOpen || link.HasEnded);
        return link;
    }

    /// <summary>Lets a client that knows its link's key say whatever it likes.</summary>
    public void Say(Link link, byte[] packet)
    {
        byte[] datagram = [.. BitConverter.GetBytes(link.Token), .. new byte[packet.Length + Seal.Added]];
        link.Key.Seal!.Close(packet, datagram.AsSpan(sizeof(uint)));
        ClientWire.Send(datagram, LocalNet.Address(ServerPort));
    }

    public void Run(int milliseconds)
    {
        for (int i = 0; i < milliseconds; i += 10)
        {
            Net.Now += 10;
            Server.Poll(Now);
            Client.Poll(Now);
            Server.Flush(Now);
            Client.Flush(Now);
        }
    }

    public void RunUntil(Func<bool> happened, int milliseconds = 120_000)
    {
        for (int i = 0; i < milliseconds && !happened(); i += 10)
            Run(10);
        Assert.True(happened());
    }

    public void Dispose()
    {
        Server.Dispose();
        Client.Dispose();
    }
}
