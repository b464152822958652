namespace LastCamp.Game.Buffs;

/// <summary>Gives a player the hit points that its Ravlen skills have earned so far.</summary>
sealed class BuffExclusiveWeapon : BuffBehaviour
{
    int addValue;

    public override void onExecute() => addValue = 0;

    public override void onUpdate()
    {
        if (Player is not { } player || player.GetExclusiveHp() is var extra && extra == addValue)
            return;
        CharData d = Data;
        int more = extra - addValue;
        if (d.HPCur == d.HpMax)
            d.GrowHp(more);
        else
            d.ChangeHpMax(more);
        addValue = extra;
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Player is { charData: { } data })
            data.ChangeHpMax(-addValue);
        addValue = 0;
    }

    /// <summary>The hit points have come with the snapshot.</summary>
    public override void onRestore() => addValue = Player?.GetExclusiveHp() ?? 0;
}
