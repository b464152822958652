namespace LastCamp.Game.Buffs;

/// <summary>One value that a talent changes. The only kind so far gives hit points.</summary>
sealed class TalentOneProp(Character owner, int type, int amount)
{
    const int HitPoints = 1;

    public void execute()
    {
        if (type != HitPoints)
            return;
        owner.charData.GrowHp(amount);
    }

    public void backUp()
    {
        if (type != HitPoints || owner.charData is not { } data)
            return;
        data.ChangeHpMax(-amount);
        data.TrimHp();
    }
}
