namespace LastCamp.Game.Buffs;

/// <summary>The talents of one character: lasting changes to its values that can be undone.</summary>
public sealed class TalentPart(Character character)
{
    readonly List<Talent> talents = [];
    Character? obj = character;

    public void addPassiveSkill(int talentId)
    {
        if (obj is null || !ExcelData.Talent.ContainsKey(talentId))
        {
            DebugLog.LogError("ExcelData PassiveSkill err  Id:", talentId);
            return;
        }
        var talent = new Talent(talentId, 1);
        talents.Add(talent);
        talent.init(obj);
        talent.execute();
    }

    /// <summary>Undoes all talents.</summary>
    public void backUp()
    {
        foreach (Talent talent in talents)
            talent.backUp();
        talents.Clear();
    }

    public void reset() => backUp();

    /// <summary>Forgets all talents; what they gave stays.</summary>
    public void cancelALL()
    {
        foreach (Talent talent in talents)
            talent.Release();
        talents.Clear();
    }

    public void Release()
    {
        cancelALL();
        obj = null;
    }
}
