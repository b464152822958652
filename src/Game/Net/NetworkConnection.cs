namespace LastCamp.Game.Net;

/// <summary>One link between the battle server and a client; bots log in over number 0, which nobody reads.</summary>
public class NetworkConnection(int connectionId = 0)
{
    public int connectionId { get; } = connectionId;
}
