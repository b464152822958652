namespace LastCamp.Game.Buffs;

/// <summary>
/// The behaviours that let their holder grow with each kill or each healing item, up to a cap: in hit points, in gun damage or in both.
/// What was gained is in the buff's notes, so that it outlives a renewal.
/// </summary>
sealed class BuffGains : BuffBehaviour, IBattleListener
{
    bool ForKills => Kind is GameEnum.BuffPropType.BuffChangeHpMax or GameEnum.BuffPropType.BuffKillAddGunDamage;

    public override void onExecute() => Listen(ForKills ? BattleEars.To.Kill : BattleEars.To.ItemUse);

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (reSetLiftTimeClear)
            return;
        base.onClearBuff(false);
        int hp = Kind switch
        {
            GameEnum.BuffPropType.BuffKillAddGunDamage => 0,
            GameEnum.BuffPropType.BuffPoisonMaster => buff.intValue2,
            _ => buff.intValue,
        };
        if (hp != 0 && Holder is { charData: not null })
        {
            Data.ChangeHpMax(-hp);
            Data.TrimHp();
        }
        buff.intValue = buff.intValue2 = 0;
    }

    /// <summary>Snapshots bring the hit points with the character, but not its sums.</summary>
    public override void onRestore()
    {
        if (Kind is GameEnum.BuffPropType.BuffKillAddGunDamage or GameEnum.BuffPropType.BuffPoisonMaster)
            AddGunDamage(buff.intValue);
    }

    public void OnKill(KillInfo kill)
    {
        if (Holder is null || kill.killerPvpId != Me)
            return;
        if (Kind == GameEnum.BuffPropType.BuffChangeHpMax)
            GainHp(ref buff.intValue, Grown(Value1[0], At(Value1, 1)), Grown(Value2[0], At(Value2, 1)));
        else
            GainDamage(Grown(Value1[0], At(Value1, 1)), Grown(Value2[0], At(Value2, 1)));
    }

    public void OnItemUsed(BattleItem item)
    {
        if (Holder is not { } who || item is not { itemType: GameEnum.ItemType.Drug_Healing })
            return;
        if (Kind == GameEnum.BuffPropType.BuffHealthToMaxHp)
        {
            GainHp(ref buff.intValue, Grown(Value1[0], At(Value2, 0)), Grown(Value1[1], At(Value2, 1)));
            return;
        }
        if (!IsOutsideZone(who))
            return;
        GainDamage(Grown(Value1[0], At(Value1, 2)), Grown(Value1[1], At(Value1, 3)));
        GainHp(ref buff.intValue2, Grown(Value2[0], At(Value2, 2)), Grown(Value2[1], At(Value2, 3)));
    }

    void GainHp(ref int gained, int amount, int cap)
    {
        if (gained >= cap)
            return;
        int more = Math.Min(amount, cap - gained);
        Data.GrowHp(more);
        gained += more;
        Flash();
    }

    void GainDamage(int amount, int cap)
    {
        if (buff.intValue >= cap)
            return;
        int more = Math.Min(amount, cap - buff.intValue);
        AddGunDamage(more);
        buff.intValue += more;
        Flash();
    }

    void AddGunDamage(int amount) => Add(Stat.Damage, amount, (int)GameEnum.DamageSumType.Add_Rate_Gun);
}
