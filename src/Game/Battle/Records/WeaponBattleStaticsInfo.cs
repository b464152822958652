namespace LastCamp.Game.Battle;

/// <summary>What a player did with one weapon.</summary>
[AutoRegistLua]
public sealed class WeaponBattleStaticsInfo
{
    public int WeaponId;
    public int KillTimes;

    /// <summary>Seconds in hand.</summary>
    public float GameTime;
}
