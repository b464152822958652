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
        // Who comes into the middle of a battle has missed the phase in which his feats begin to count.
        if (GameSceneManager.Instance is { killAchievementManager: null } map)
            map.CreateAchievementManager();
    }
}
