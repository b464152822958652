/*
 * Gives a damage bonus that a single hit uses up. The skill begins in cooldown, and OnCDingFinish
 * makes it active; from then on onUpdate adds or takes back the bonus as the player changes guns.
 * A counting hit in OnAttack removes the bonus and starts the cooldown again.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The first hit with certain guns does more damage; then the skill has to cool down.</summary>
sealed class PassiveFirstHitDamage : PassiveSkill, IBattleListener
{
    readonly StatChanges changes = new();
    readonly BattleEars ears;
    /// <summary>
    /// True exactly while the bonus is in changes, which keeps it from being added twice.
    /// </summary>
    bool isBuffOn;

    public PassiveFirstHitDamage(Character character, int passiveSkillId) : base(character, passiveSkillId) => ears = new BattleEars(this);

    public override void onPassiveSkillExecute()
    {
        isCDing = true;
        isActiving = false;
        if (obj is { } player)
            ears.Open(player, BattleEars.To.Attack);
    }

    public override void OnCDingFinish() => isActiving = true;

    public override void onUpdate()
    {
        base.onUpdate();
        // Acts just when the gun in hand and the bonus disagree, so holding the same gun changes
        // nothing.
        if (!isActiving || obj is not { } player || HoldsRightGun(player) == isBuffOn)
            return;
        if (isBuffOn)
            TakeBack();
        else
            changes.Add(player, Stat.Damage, value1[0], (int)GameEnum.DamageSumType.Add_Rate_Gun);
        isBuffOn = !isBuffOn;
    }

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        // The hit must also find UnLockRavlenSkill set; otherwise the bonus stays for a later one.
        if (!isActiving || hurt.damage == 0 || obj is not { charData: { UnLockRavlenSkill: true } data } player || !HoldsRightGun(player)
            || ObjManager.Instance.GetCharacterByPvpId(victimPvpId) is not { } victim || victim.charData.camp == data.camp)
            return;
        isActiving = false;
        isCDing = true;
        liftTime = maxTime;
        // The cooldown has started either way, but a use is recorded just when the bonus was on.
        if (!isBuffOn)
            return;
        BattleData.Instance.GetPlayerByPvpId(data.PvpId)?.AddUseSkill(skillId);
        TakeBack();
        isBuffOn = false;
    }

    public override void onBackUp()
    {
        TakeBack();
        isBuffOn = false;
        ears.Close();
    }

    void TakeBack() => changes.TakeBack();

    /// <summary>
    /// No gun in hand, or an empty value2, counts as the wrong gun.
    /// </summary>
    bool HoldsRightGun(Player player) => player.weaponSystem.getActiveGun() is { } gun && value2.Contains((int)gun.getGunType());
}
