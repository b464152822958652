namespace LastCamp.Game.App;

/// <summary>Numbers on which all programs of the game agree.</summary>
[AutoRegistLua]
public static class GameConst
{
    /// <summary>What the TCP links use when their caller names none.</summary>
    public const int SocketPort = 9800;
    public const string SocketAddress = "127.0.0.1";

    /// <summary>Where a battle server without a camp is found.</summary>
    public const int BattlePort = 6666;

    /// <summary>Letters in a player's name.</summary>
    public const int LongestName = 14;

    public static V2 ReferenceResolution => new(640, 1140);
}
