namespace LastCamp.Game.Battle;

/// <summary>Whether a player's device is linked to the battle server.</summary>
[AutoRegistLua]
public enum PlayerConnectionStatus
{
    Disconnected = 0,
    Connected = 1,
}
