namespace LastCamp.Game.Tests.Buffs;

/// <summary>Writes rows of the buff and skill tables for a test, and short words for what happens to buffs.</summary>
static class Rows
{
    /// <summary>A buff with one behaviour; without a life given it lasts for an hour.</summary>
    internal static int Buff(int id, int kind, int[]? value1 = null, int[]? value2 = null, int life = 3_600_000, int stacks = 0, int interval = 0,
        bool debuff = false, Action<ExcelData.BuffItem>? more = null)
    {
        var row = new ExcelData.BuffItem
        {
            BuffId = id,
            Type1 = kind,
            Value1_1 = value1!,
            Value1_2 = value2!,
            LiftTime = life,
            BuffAddMax = stacks,
            Interval = interval,
            IsDeBuff = debuff,
        };
        more?.Invoke(row);
        ExcelData.Buff.Store(id, row);
        return id;
    }

    internal static int Skill(int id, Action<ExcelData.SkillItem> fill)
    {
        var row = new ExcelData.SkillItem { SkillId = id, SkillType = 2, ActionLabel = "UpIdle" };
        fill(row);
        ExcelData.Skill.Store(id, row);
        return id;
    }

    internal static int Passive(int id, int kind, int[] value1, int[] value2, int cooldown = 0, int active = 0)
    {
        ExcelData.PassiveSkill.Store(id, new ExcelData.PassiveSkillItem
        {
            PassiveSkillId = id,
            Type = kind,
            Value1 = value1,
            Value2 = value2,
            SkillCD = cooldown,
            ActivingTime = active,
        });
        return id;
    }

    internal static Buff? Add(this Character who, int buff, int caster = 0) => who.GetBuffPart().addBuff(buff, caster, 0);
    internal static int[] Held(this Character who) => [.. who.GetBuffPart().BuffQueue.Where(b => !b.isFinished).Select(b => b.buffData!.BuffId)];

    /// <summary>Lets what has ended go back to its pool, as at the end of every logic frame.</summary>
    internal static void EndFrame() => TimerManager.Instance.doUpdate();
}
