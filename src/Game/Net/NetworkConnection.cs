namespace LastCamp.Game.Net;

/// <summary>One link between the battle server and a client; bots log in over number 0, which nobody reads.</summary>
public class NetworkConnection(int connectionId = 0, string address = "", int port = 0)
{
    public int connectionId { get; } = connectionId;
    public string address { get; } = address;
    public int port { get; } = port;

    /// <summary>What it goes over; none for bots.</summary>
    internal Link? Link { get; init; }

    /// <summary>When it came about, in milliseconds.</summary>
    public long Since { get; } = Wires.Now;

    /// <summary>Milliseconds since the other side was heard.</summary>
    public long Silence => Link is null ? 0 : Wires.Now - Link.LastHeard;

    /// <summary>So much is under way already that more had better wait.</summary>
    public bool IsBusy => Link is { Unconfirmed: > 500 };

    /// <summary>A frame that is too long for one message, as far as it has come.</summary>
    internal byte[]? Partial { get; set; }

    internal int PartialLength { get; set; }
}
