/*
 * Applies a passive's values once in onPassiveSkillExecute, chosen by Kind, and undoes them in
 * onBackUp. Stat values go through changes, which remembers them for TakeBack; the wall run writes
 * straight to CharData and is reset by hand. Between the two, onUpdate drives isActiving for three
 * kinds.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The passive skills that raise values as long as their player has them. Some light up while they count, the others always.</summary>
sealed class PassiveStats(Character character, int passiveSkillId) : PassiveSkill(character, passiveSkillId)
{
    const int MeleeSlot = 3;

    /// <summary>What running up a wall costs without the skill.</summary>
    const int UsualWallRunCost = 90;

    readonly StatChanges changes = new();

    /// <summary>
    /// Lets SparePassives keep a released one for the next character. That relies on onBackUp
    /// emptying changes, or old amounts would mix with new ones.
    /// </summary>
    internal override bool CanServeAgain => true;

    public override void onPassiveSkillExecute()
    {
        if (obj is not { charData: { } data } player)
            return;
        // These three start unlit because onUpdate switches them; the others stay lit, as
        // SkillTime leaves an active skill without a time alone.
        isActiving = Kind is not (PassiveKind.PassiveMeleeCrit or PassiveKind.PassiveBombMaster or PassiveKind.PassiveWallRun);
        switch (Kind)
        {
            case PassiveKind.PassiveImmuneCtrlPer:
                changes.Add(player, Stat.ControlResistance, value1[0]);
                break;
            case PassiveKind.PassiveActionCostTime:
                // Here the amount is in value2 and the key, an action id, in value1.
                changes.Add(player, Stat.ActionTime, value2[0], value1[0]);
                break;
            case PassiveKind.PassiveMeleeCrit:
                changes.Add(player, Stat.MeleeCritical, value1[0]);
                break;
            case PassiveKind.PassiveBombMaster:
                changes.Add(player, Stat.BombRadius, value1[0]);
                changes.Add(player, Stat.Damage, value1[1], (int)GameEnum.DamageSumType.Add_Rate_Grenade);
                changes.Add(player, Stat.Damage, value1[2], (int)GameEnum.DamageSumType.Exctra_SKill);
                foreach (int item in value2)
                    changes.Add(player, Stat.ItemCapacity, 1, item);
                break;
            case PassiveKind.PassiveExtraHpMax:
                changes.Add(player, Stat.HpMax, value1[0]);
                data.Heal(value1[0]);
                break;
            case PassiveKind.PassiveWallRun:
                data.isCanWallRun = true;
                data.StamCost_WallRun = value1[0];
                break;
            case PassiveKind.PassiveMoreBullet:
                changes.Add(player, Stat.Magazine, value1[0]);
                break;
            case PassiveKind.PassiveQuickReload:
                // No gun types listed means one change with key 0, for the whole range of guns;
                // listed types get one change each, so two types make two.
                if (value2.Length == 0)
                    changes.Add(player, Stat.ReloadSpeed, value1[0]);
                foreach (int gunType in value2)
                    changes.Add(player, Stat.ReloadSpeed, value1[0], gunType);
                break;
        }
    }

    /// <summary>The light of three of them flickers while they count.</summary>
    public override void onUpdate()
    {
        base.onUpdate();
        if (obj is not { } player)
            return;
        switch (Kind)
        {
            case PassiveKind.PassiveMeleeCrit:
                // Negating the last state makes it alternate each update while the melee slot is
                // in use, and go dark as soon as it isn't.
                isActiving = !isActiving && player.weaponSystem.UseActivePos == MeleeSlot;
                break;
            case PassiveKind.PassiveBombMaster when player.isCamTarget():
                isActiving = !isActiving && player.weaponSystem.hasGrenade();
                break;
            case PassiveKind.PassiveWallRun when player.isCamTarget():
                isActiving = !isActiving && player.charData.currentBaseAction != GameEnum.ActionLabel.WallRun;
                break;
        }
    }

    public override void onBackUp()
    {
        changes.TakeBack();
        if (obj is not { charData: { } data })
            return;
        // Comes after TakeBack has lowered the maximum, so that TrimHp works against the new one.
        if (Kind == PassiveKind.PassiveExtraHpMax)
            data.TrimHp();
        if (Kind != PassiveKind.PassiveWallRun)
            return;
        data.isCanWallRun = false;
        data.StamCost_WallRun = UsualWallRunCost;
    }
}
