namespace LastCamp.Game.Battle;

/// <summary>Whether a player is in the battle.</summary>
[AutoRegistLua]
public enum PlayerBattleStatus
{
    None = 0,
    Entered = 1,
    Exiting = 2,
    Exited = 3,
}
