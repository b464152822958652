/*
 * Records each change made to a character's values so that it can be reversed without touching
 * what other sources added. Add notes the change and applies it through Apply; TakeBack runs Apply
 * again with negated amounts and empties the record. This relies on each change being a sum, so a
 * new stat has to be additive too. One instance serves one character at a time, because holder is
 * a single reference.
 */
namespace LastCamp.Game.Buffs;

/// <summary>What one buff or passive skill has put on a character, so that exactly this comes off again.</summary>
sealed class StatChanges
{
    readonly List<(Stat Stat, int Key, int Amount)> made = [];
    Character? holder;

    public void Add(Character who, Stat stat, int amount, int key = 0)
    {
        // Nothing to undo later, and holder stays as it was.
        if (amount == 0)
            return;
        holder = who;
        made.Add((stat, key, amount));
        Apply(who, stat, key, amount);
    }

    public void TakeBack()
    {
        // Another character may have taken over the data since; its sums began anew.
        if (holder is { charData: { } data } who && ReferenceEquals(data.getChar(), who))
        {
            for (int i = made.Count - 1; i >= 0; i--)
                Apply(who, made[i].Stat, made[i].Key, -made[i].Amount);
        }
        // Cleared even when nothing was taken back, so a second call does nothing and the instance
        // can be used for another character.
        made.Clear();
        holder = null;
    }

    /// <summary>
    /// The key counts only for damage, item capacity, action time and the gun stats; the other
    /// cases ignore it.
    /// </summary>
    static void Apply(Character who, Stat stat, int key, int amount)
    {
        CharData data = who.charData;
        switch (stat)
        {
            case Stat.MovePoint:
                who.GetMovePart().movePoint += amount;
                data.movePointBonus += amount;
                break;
            case Stat.HpMax:
                data.ChangeHpMax(amount);
                break;
            case Stat.Damage:
                data.SetDamageReduce((GameEnum.DamageSumType)key, amount);
                break;
            case Stat.ItemCapacity:
                data.SetItemExtraCapacity(key, amount);
                break;
            case Stat.ActionTime:
                data.SetActionCostTime(key, amount);
                break;
            // The position in this run picks the gun property: FireRange is six places after
            // AimSpeed and becomes 6. A stat put between the two ends would land here.
            case >= Stat.AimSpeed and <= Stat.FireRate:
                data.ChangeGunProp((GameEnum.GunBuffPropType)(stat - Stat.AimSpeed), (GameEnum.Weapon_GunType)key, amount);
                break;
            default:
                SumOf(data, stat) += amount;
                break;
        }
    }

    /// <summary>
    /// Returns a reference to the field itself, so += in Apply changes the character's data. A stat
    /// that reaches this without a case throws.
    /// </summary>
    static ref int SumOf(CharData data, Stat stat)
    {
        switch (stat)
        {
            case Stat.BombRadius: return ref data.BombRadiusPer;
            case Stat.MeleeDamage: return ref data.MeleeDamageRateBuff;
            case Stat.MeleeCritical: return ref data.MeleeCritPer;
            case Stat.HangTime: return ref data.HangShootTimeBuff;
            case Stat.StaminaRecovery: return ref data.PowerRecoverRateBuff;
            case Stat.Healing: return ref data.HealAffectRateBuff;
            case Stat.ArmorReduction: return ref data.ArmorDamageReduceBuff;
            case Stat.Bleeding: return ref data.BleedChangedValue;
            case Stat.MarkDamage: return ref data.MarkDamageRateBuff;
            case Stat.MarkArmorDamage: return ref data.MarkArmorDamageRateBuff;
            case Stat.RevengeDamage: return ref data.RevengeDamageBuff;
            case Stat.IgnoreArmor: return ref data.IgnoreArmorPer;
            case Stat.Magazine: return ref data.Add_Rate_FullMagzine;
            case Stat.RavlenStoneDamage: return ref data.RavlenStoneAtkBuff;
            case Stat.MoreCoins: return ref data.MoreIconBuff;
            case Stat.CoinDamage: return ref data.CoinToATKBuff;
            case Stat.ControlResistance: return ref data.ImmuneCtrlPer;
            default: throw new ArgumentOutOfRangeException(nameof(stat));
        }
    }
}
