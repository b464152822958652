namespace LastCamp.Game.Net;

/// <summary>Why a link ended. The numbers travel.</summary>
public enum LinkEnd : byte
{
    /// <summary>One side has closed it.</summary>
    Closed = 1,

    /// <summary>The other side has no place left.</summary>
    Full = 2,

    /// <summary>The other side speaks another version.</summary>
    OtherVersion = 3,

    /// <summary>Nothing was heard for too long.</summary>
    Silence = 4,

    /// <summary>What came made no sense.</summary>
    Nonsense = 5,

    /// <summary>This player may not take part, or another plays under his id.</summary>
    NotInvited = 6,

    /// <summary>The same player has come in from another program.</summary>
    Elsewhere = 7,

    /// <summary>Nothing was heard for as long as a player's place is kept.</summary>
    GivenUp = 8,
}
