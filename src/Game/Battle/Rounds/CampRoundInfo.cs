namespace LastCamp.Game.Battle;

/// <summary>A camp's record in one round.</summary>
[AutoRegistLua]
public sealed class CampRoundInfo
{
    public int Camp;
    public int KillTimes;
}
