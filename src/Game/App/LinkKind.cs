namespace LastCamp.Game.App;

/// <summary>The kinds of network links, in the order in which they receive and send.</summary>
public enum LinkKind
{
    /// <summary>From a client to its battle.</summary>
    Client,

    /// <summary>From a battle server to its players.</summary>
    Server,

    /// <summary>From a battle server to the service that started it.</summary>
    Service,
}
