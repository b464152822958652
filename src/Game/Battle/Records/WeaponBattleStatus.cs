namespace LastCamp.Game.Battle;

/// <summary>Whether a weapon is the player's, and whether he carries it.</summary>
public enum WeaponBattleStatus
{
    None = 0,
    Owned = 1,
    Equiped = 2,
}
