namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a camp's score.</summary>
public sealed class RePlayCampData : Kept<RePlayCampDataInfo>
{
    public void initData(CampBattleInfo camp) => camp.Save(Record);
    public void ApplyData() => BattleData.Instance.CampOf(Record.Camp).Load(Record);
}
