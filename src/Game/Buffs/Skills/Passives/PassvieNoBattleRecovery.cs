/*
 * Restores a share of health, or of armour when Mends is true, at intervals while
 * isBreathingRecover is set and the player isn't near death. onUpdate decides whether anything is
 * missing and whether the interval is over, and Recover applies one portion and shows its effect.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The passive skills that heal their player, or mend its armour, while nobody fights it.</summary>
sealed class PassvieNoBattleRecovery(Character character, int passiveSkillId) : PassiveSkill(character, passiveSkillId)
{
    const int HealEffect = 2603;

    /// <summary>
    /// Frame of the last portion; 0 means none yet, and then data.inBreathingFrame starts the first
    /// interval.
    /// </summary>
    int lastInBreathingFrame;

    bool Mends => Kind == PassiveKind.PassvieNoBattleRecoveryArmor;

    public override void onUpdate()
    {
        base.onUpdate();
        if (obj is not { charData: { isBreathingRecover: true } data } player || player.GetCurStateID() == GameEnum.CharState.Char_NearDeath)
            return;
        isActiving = Mends ? data.ShieldCur < data.ShieldMax : data.HPCur < data.HpMax;
        if (!isActiving)
            return;
        if (lastInBreathingFrame == 0)
            lastInBreathingFrame = data.inBreathingFrame;
        int now = ObjManager.CurrRenderFrameId;
        if (value1[0] > GameSettings.Instance.fixDeltaTime * (now - lastInBreathingFrame))
            return;
        lastInBreathingFrame = now;
        Recover(player, data);
    }

    void Recover(Player player, CharData data)
    {
        // The portion is rounded up below: 150 of 10000 on a maximum of 210 is 3.15, so 4.
        float share = value2[0] / 10000f;
        int effect = HealEffect;
        if (Mends)
        {
            data.Mend((int)MathF.Ceiling(share * data.ShieldMax));
            effect = player.GetBagPart().getArmorEquipEffectId();
        }
        else
        {
            data.Heal((int)MathF.Ceiling(share * data.HpMax));
        }
        BodyEffects.Hang(player, effect, HumanBone.UpperChest);
    }
}
