/*
 * Restores the holder's hit points, armour, stamina and anger in a way picked by Kind. Three kinds
 * heal once in onExecute; BuffHpOrArmor only works out eachTick there and then heals by that
 * amount in onInterval.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that heal: by points or shares of the maxima, or by points of which the rest mends the armour.</summary>
sealed class BuffHealing : BuffBehaviour
{
    /// <summary>
    /// Points for one interval: 90 points over a life of three intervals make 30. It is 0 when the
    /// buff has no interval, which avoids dividing by zero.
    /// </summary>
    int eachTick;

    public override void onExecute()
    {
        if (Holder is null)
            return;
        CharData d = Data;
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffHealProp:
                // The heal rate scales the hit points only, not armour, stamina or anger.
                Heal(d, (int)MathF.Ceiling(d.GetHealAffectRate() * Value1[0]), Value1[1], Value1[2], Value1[3]);
                break;
            case GameEnum.BuffPropType.BuffHealPercentProp:
                Heal(d, Share(0, d.HpMax, d.GetHealAffectRate()), Share(1, d.ShieldMax), Share(2, d.StaminaMax), Share(3, d.AngerMax));
                break;
            case GameEnum.BuffPropType.BuffHpOrArmorOnce:
                HealOver(d, Value1[0]);
                break;
            default:
                // Spread over the life of the row, which resistance does not shorten.
                eachTick = buff.interval == 0 ? 0 : (int)MathF.Ceiling(Value1[0] / (buff.maxLiftTime / buff.interval));
                break;
        }
    }

    public override void onInterval()
    {
        if (Kind == GameEnum.BuffPropType.BuffHpOrArmor && Holder is not null)
            HealOver(Data, eachTick);
    }

    /// <summary>
    /// The value is in 1/10000 of the maximum and rounds up: 2500 of a maximum of 150 is 37.5 and
    /// gives 38.
    /// </summary>
    int Share(int index, int max, float rate = 1) => (int)MathF.Ceiling(Value1[index] / 10000f * max * rate);

    static void Heal(CharData d, int hp, int armour, int stamina, int anger)
    {
        BattleData.Instance.AddCureCount(d.PvpId, d.Heal(hp));
        BattleData.Instance.AddArmorCureCount(d.PvpId, d.Mend(armour));
        d.StaminaCur = Math.Clamp(d.StaminaCur + stamina, 0, d.StaminaMax);
        if (anger != 0)
            d.AngerCur = Math.Clamp(d.AngerCur + anger, 0, d.AngerMax);
    }

    /// <summary>
    /// What Heal reports as used is taken off the amount: if 30 of 50 points heal, 20 go to the
    /// armour.
    /// </summary>
    static void HealOver(CharData d, int amount) => d.Mend(amount - d.Heal(amount));
}
