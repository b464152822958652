/*
 * Applies the properties of a talent row and keeps them so that they can be undone. TalentPart
 * calls init before execute, since Add does nothing without a character; backUp reverses the
 * properties, while Release alone forgets them and leaves the values.
 */
namespace LastCamp.Game.Buffs;

/// <summary>One talent as its row describes it, with up to two properties.</summary>
public sealed class Talent(int talentId, int level)
{
    readonly List<TalentOneProp> talentOnePropList = [];
    Character? obj;

    public int Level { get; } = level;

    public void init(Character character) => obj = character;

    public void execute()
    {
        ExcelData.TalentItem row = ExcelData.Talent[talentId];
        Add(row.Type1, row.Value1_1);
        Add(row.Type2, row.Value2_1);
    }

    public void backUp()
    {
        foreach (TalentOneProp prop in talentOnePropList)
            prop.backUp();
        Release();
    }

    public void Release()
    {
        obj = null;
        talentOnePropList.Clear();
    }

    void Add(int type, int[] values)
    {
        // A type of 0 is skipped, so a row may fill one property or none.
        if (type == 0 || obj is null)
            return;
        var prop = new TalentOneProp(obj, type, values is [var first, ..] ? first : 0);
        prop.execute();
        talentOnePropList.Add(prop);
    }
}
