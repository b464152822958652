namespace LastCamp.Game.Battle;

/// <summary>How a player fares in a round.</summary>
[AutoRegistLua]
public enum PlayerRoundStatus
{
    Normal = 0,
    Dying = 1,
    Died = 3,
    Reviving = 4,
}
