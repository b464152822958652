namespace LastCamp.Game.FrameSync;

/// <summary>A copy of the battle's phase, and of when each began.</summary>
public sealed class RePlayLogicData : Kept<RePlayLogicDataInfo>
{
    public void initData(BattleLogicBase? logic) => logic?.Save(Record);

    public void ApplyData()
    {
        if (BattleManager.Instance?.BattleScene?.logic is not BattleLogicBase logic)
            return;
        logic.Load(Record);
        logic.Resume();
    }
}
