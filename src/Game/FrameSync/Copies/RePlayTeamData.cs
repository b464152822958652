namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a team's score.</summary>
public sealed class RePlayTeamData : Kept<RePlayTeamDataInfo>
{
    public void initData(TeamBattleInfo team) => team.Save(Record);

    public void ApplyData()
    {
        TeamBattleInfo team = BattleData.Instance.TeamOf(Record.TeamId, Record.Camp);
        team.SetCamp(Record.Camp);
        team.Load(Record);
    }
}
