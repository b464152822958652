/*
 * Pairs each skill id in Value1 with the Value2 entry at the same index and gives the holder a
 * pooled linker for that skill's ActionLabel.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Shows effects whenever the holder carries out certain skills.</summary>
sealed class BuffActionEffectLink : BuffBehaviour
{
    public override void onExecute()
    {
        if (Holder is not { } who || GameSettings.IsServerPort)
            return;
        for (int i = 0; i < Value1.Length; i++)
        {
            // An unknown id is skipped together with its Value2 entry, so later pairs still match.
            if (!ExcelData.Skill.TryGetValue(Value1[i], out ExcelData.SkillItem? row))
                continue;
            Linker_EfParentActionInTime linker = BattlePool.get<Linker_EfParentActionInTime>(nameof(Linker_EfParentActionInTime));
            who.GetLinkJudgePart().addLinker(linker.initData(who, Value2[i], buff, row.ActionLabel));
        }
    }
}
