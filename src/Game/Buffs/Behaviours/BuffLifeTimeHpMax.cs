namespace LastCamp.Game.Buffs;

/// <summary>Adds hit points for every minute that the player has lived in the battle.</summary>
sealed class BuffLifeTimeHpMax : BuffBehaviour
{
    public override void onUpdate()
    {
        int minutes = Data.Life_Total_Frame / (60 * GameSettings.Instance.FixFrameRate);
        int total = minutes * (Value1[0] + Count * At(Value2, 0));
        if (total < 1 || total == buff.intValue)
            return;
        Data.GrowHp(total - buff.intValue);
        buff.intValue = total;
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Holder is { charData: { } data })
        {
            data.ChangeHpMax(-buff.intValue);
            data.TrimHp();
        }
        buff.intValue = 0;
    }
}
