namespace LastCamp.Game.Platform;

/// <summary>The voice lines of a character.</summary>
[AutoRegistLua]
public enum CharacterVoice
{
    Chosen = 0, UltimateSkill_Ready = 1, UltimateSkill_Kill = 2, RoleUpgrade = 3, Drugs = 4, Armor = 5, Bullet = 6, Attacked = 7,
    FightWith = 8, Found = 9, Ace = 10, GoodThings = 11, Revive = 12, Hit = 13, Die = 14, Stop = 15,
}
