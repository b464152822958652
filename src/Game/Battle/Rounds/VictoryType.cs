namespace LastCamp.Game.Battle;

/// <summary>What wins a round: a number of kills, or being the last camp alive.</summary>
[AutoRegistLua]
public enum VictoryType
{
    KillNumber = 1,
    EliminateAll = 2,
}
