namespace LastCamp.Game.Battle;

/// <summary>A team's record in one round.</summary>
[AutoRegistLua]
public sealed class TeamRoundInfo
{
    public int TeamID;
    public int Camp;
    public int KillTimes;
}
