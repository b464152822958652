using LastCamp.Game;
using LastCamp.Game.Buffs;

namespace LastCamp.ContentBuilder;

sealed partial class TableChecks
{
    void Buffs()
    {
        foreach (ExcelData.BuffItem row in ExcelData.Buff.Values)
        {
            foreach ((int kind, int[] value1, int[] value2) in Behaviours(row))
            {
                if (BuffKinds.FaultOf(row.BuffId, kind, value1, value2) is { } fault)
                    Error("Buff", row.BuffId, fault);
                else if (BuffKinds.NamedBuff(kind, value1, value2) is not 0 and var named && !ExcelData.Buff.ContainsKey(named))
                    Error("Buff", row.BuffId, $"behaviour {kind} adds buff {named}, which is not there");
            }
            if (ComesBackTo(row.BuffId, row.BuffId, []))
                Error("Buff", row.BuffId, "the buffs that it adds at once add it again, without end");
        }

        foreach (ExcelData.RavlenSkillItem row in ExcelData.RavlenSkill.Values)
        {
            if (ExcelData.Buff.Find(row.BuffId) is { LiftTime: <= 0 })
                Error("RavlenSkill", row.Id, $"buff {row.BuffId} is over at once, so it would start anew in every frame");
        }
    }

    void SkillsAndTheirObjects()
    {
        foreach (ExcelData.PassiveSkillItem row in ExcelData.PassiveSkill.Values)
        {
            if (PassiveSkill.FaultOf(row) is { } fault)
                Error("PassiveSkill", row.PassiveSkillId, fault);
        }

        foreach (ExcelData.SpecialObjItem row in ExcelData.SpecialObj.Values)
        {
            (int first, int second) = (GameEnum.ObjType)row.SpObjType switch
            {
                GameEnum.ObjType.Shield or GameEnum.ObjType.Follower => (1, 0),
                GameEnum.ObjType.Halo => (1, 5),
                GameEnum.ObjType.CruiseMissile => (1, 4),
                GameEnum.ObjType.OnGroundAreaMissile => (4, 1),
                _ => (0, 0),
            };
            if (row.Value1.Length < first || row.Value2.Length < second)
                Error("SpecialObj", row.Id, $"kind {row.SpObjType} needs {first} and {second} values, not {row.Value1.Length} and {row.Value2.Length}");
        }
    }

    static bool ComesBackTo(int start, int from, HashSet<int> seen)
    {
        if (ExcelData.Buff.Find(from) is not { } row || !seen.Add(from))
            return false;
        foreach ((int kind, int[] value1, int[] value2) in Behaviours(row))
        {
            if (BuffKinds.GrantsAtOnce(kind, value1, value2) is not 0 and var next && (next == start || ComesBackTo(start, next, seen)))
                return true;
        }
        return false;
    }

    static IEnumerable<(int Kind, int[] Value1, int[] Value2)> Behaviours(ExcelData.BuffItem row) =>
        ((int, int[], int[])[])
        [
            (row.Type1, row.Value1_1, row.Value1_2), (row.Type2, row.Value2_1, row.Value2_2),
            (row.Type3, row.Value3_1, row.Value3_2), (row.Type4, row.Value4_1, row.Value4_2),
        ];
}
