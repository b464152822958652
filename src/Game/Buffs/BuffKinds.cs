namespace LastCamp.Game.Buffs;

/// <summary>The kinds of behaviour that rows of the buff table can name: what makes them, and what their rows must say.</summary>
public static class BuffKinds
{
    /// <summary>The behaviour of a kind. Numbers that are none, and kinds that only mark their buff, do nothing.</summary>
    public static BuffOneProp Make(int kind) => (GameEnum.BuffPropType)kind switch
    {
        GameEnum.BuffPropType.BuffMoveSpeedProp => new BuffMoveSpeedProp(),
        GameEnum.BuffPropType.BuffBeGodProp => new BuffBeGodProp(),
        GameEnum.BuffPropType.BuffToAction => new BuffToAction(),
        GameEnum.BuffPropType.BuffActionEffectLink => new BuffActionEffectLink(),
        GameEnum.BuffPropType.BuffHideHudButton => new BuffHideHudButton(),

        GameEnum.BuffPropType.BuffChangeHpMax or GameEnum.BuffPropType.BuffKillAddGunDamage or GameEnum.BuffPropType.BuffPoisonMaster
            or GameEnum.BuffPropType.BuffHealthToMaxHp => new BuffGains(),

        GameEnum.BuffPropType.BuffMoveShoot or GameEnum.BuffPropType.BuffAgility or GameEnum.BuffPropType.BuffAreaDash
            or GameEnum.BuffPropType.BuffSimilarProp => new BuffWhile(),

        GameEnum.BuffPropType.BuffBombMaster or GameEnum.BuffPropType.BuffAimShooter or GameEnum.BuffPropType.BuffItemCapacity
            or GameEnum.BuffPropType.BuffMeleeMaster or GameEnum.BuffPropType.BuffReloadMaster or GameEnum.BuffPropType.BuffJugglingShoot
            or GameEnum.BuffPropType.BuffStrengthMaster or GameEnum.BuffPropType.BuffAimMaster or GameEnum.BuffPropType.BuffChangeHpMaxProp
            or GameEnum.BuffPropType.BuffReduceDamage or GameEnum.BuffPropType.BuffHealEnhance or GameEnum.BuffPropType.BuffArmorMaster
            or GameEnum.BuffPropType.BuffActionCostTime or GameEnum.BuffPropType.BuffAccuracy or GameEnum.BuffPropType.DeBuffBleedFaster
            or GameEnum.BuffPropType.BuffFireRange or GameEnum.BuffPropType.BuffRecoil or GameEnum.BuffPropType.BuffMarkDamageProp
            or GameEnum.BuffPropType.BuffFireMaster or GameEnum.BuffPropType.BuffIgnoreArmorPre or GameEnum.BuffPropType.BuffMoreBullet
            or GameEnum.BuffPropType.BuffRevengeDamageProp or GameEnum.BuffPropType.BuffPickUpRavlenStone or GameEnum.BuffPropType.BuffMoreCoin
            or GameEnum.BuffPropType.BuffCoinToATK or GameEnum.BuffPropType.BuffRebornAtk or GameEnum.BuffPropType.BuffAddAtk => new BuffSums(),

        GameEnum.BuffPropType.BuffStrike or GameEnum.BuffPropType.BuffInjureCantHeal or GameEnum.BuffPropType.BuffHitAgility
            or GameEnum.BuffPropType.BuffArmorHeal or GameEnum.BuffPropType.BuffHitToAddHurterDeBuff or GameEnum.BuffPropType.BuffTacticalKill
            or GameEnum.BuffPropType.BuffTacticalFall or GameEnum.BuffPropType.BuffSpecialKill or GameEnum.BuffPropType.BuffSpecialFall
            or GameEnum.BuffPropType.BuffHitAddBuff => new BuffRewards(),

        GameEnum.BuffPropType.BuffHealProp or GameEnum.BuffPropType.BuffHealPercentProp or GameEnum.BuffPropType.BuffHpOrArmor
            or GameEnum.BuffPropType.BuffHpOrArmorOnce => new BuffHealing(),

        GameEnum.BuffPropType.DeBuffCantUseHeal or GameEnum.BuffPropType.BuffSilencer or GameEnum.BuffPropType.BuffGunFireEf
            or GameEnum.BuffPropType.BuffLowBloodChopping or GameEnum.BuffPropType.BuffPenetrate or GameEnum.BuffPropType.BuffNeedCostDash => new BuffFlags(),

        GameEnum.BuffPropType.BuffClearAllSamePropBuff or GameEnum.BuffPropType.BuffArmorUpgrade or GameEnum.BuffPropType.BuffFillMagazine
            or GameEnum.BuffPropType.BuffCdProp or GameEnum.BuffPropType.BuffShowEnemyOutline or GameEnum.BuffPropType.BuffGrenadePoison
            or GameEnum.BuffPropType.BuffFollowObj or GameEnum.BuffPropType.BuffFlash or GameEnum.BuffPropType.BuffRebornMaster => new BuffOnce(),

        GameEnum.BuffPropType.BuffMarkEnemy or GameEnum.BuffPropType.BuffMarkEnhance => new BuffMarks(),
        GameEnum.BuffPropType.BuffHitSuckingBlood or GameEnum.BuffPropType.BuffHitSuckingShield => new BuffSteals(),
        GameEnum.BuffPropType.BuffOnAtiveSkillFinish or GameEnum.BuffPropType.BuffUnEquipSkillWeapon => new BuffSkillWeapon(),

        GameEnum.BuffPropType.BuffBeatBack => new BuffBeatBack(),
        GameEnum.BuffPropType.BuffEffectProp => new BuffEffectProp(),
        GameEnum.BuffPropType.BuffUseArmorItemEffectProp => new BuffUseArmorItemEffectProp(),
        GameEnum.BuffPropType.DeBuffMarked => new DeBuffMarked(),
        GameEnum.BuffPropType.BuffExclusiveWeapon => new BuffExclusiveWeapon(),
        GameEnum.BuffPropType.BuffOutOfFight => new BuffOutOfFight(),
        GameEnum.BuffPropType.BuffBombBullet => new BuffBombBullet(),
        GameEnum.BuffPropType.BuffUseItemProp => new BuffUseItemProp(),
        GameEnum.BuffPropType.BuffBreakShield => new BuffBreakShield(),
        GameEnum.BuffPropType.DeBuffPersp => new DeBuffPersp(),
        GameEnum.BuffPropType.DeBuffFreeze => new DeBuffFreeze(),
        GameEnum.BuffPropType.BuffJumpPower => new BuffJumpPower(),
        GameEnum.BuffPropType.BuffIntervalHandler => new BuffIntervalHandler(),
        GameEnum.BuffPropType.BuffInvisible => new BuffInvisible(),
        GameEnum.BuffPropType.BuffAutoAim => new BuffAutoAim(),
        GameEnum.BuffPropType.BuffNearDeadHelpMySelf => new BuffNearDeadHelpMySelf(),
        GameEnum.BuffPropType.BuffNearAddTeamATK => new BuffNearAddTeamATK(),
        GameEnum.BuffPropType.BuffLifeTimeHpMax => new BuffLifeTimeHpMax(),
        _ => new BuffOneProp(),
    };

    /// <summary>What is wrong with a behaviour as its row writes it, or null.</summary>
    public static string? FaultOf(int buffId, int kind, int[]? value1, int[]? value2)
    {
        int first = value1?.Length ?? 0, second = value2?.Length ?? 0;
        (int needs1, int needs2) = Needs((GameEnum.BuffPropType)kind, first);
        if (first < needs1 || second < needs2)
            return $"behaviour {kind} needs {needs1} and {needs2} values, not {first} and {second}";
        return GrantsAtOnce(kind, value1, value2) == buffId ? $"behaviour {kind} adds its own buff without end" : null;
    }

    /// <summary>The buff that a behaviour adds as soon as it runs, or 0. A circle of these would never end.</summary>
    public static int GrantsAtOnce(int kind, int[]? value1, int[]? value2) => (GameEnum.BuffPropType)kind switch
    {
        GameEnum.BuffPropType.BuffOutOfFight or GameEnum.BuffPropType.BuffShowEnemyOutline => value2 is { Length: > 0 } ? value2[0] : 0,
        GameEnum.BuffPropType.BuffIntervalHandler => value1 is { Length: > 0 } ? value1[0] : 0,
        _ => 0,
    };

    /// <summary>The buff that a behaviour's row names, or 0. Some move on from it with the stack.</summary>
    public static int NamedBuff(int kind, int[] value1, int[] value2) => (GameEnum.BuffPropType)kind switch
    {
        GameEnum.BuffPropType.BuffStrike or GameEnum.BuffPropType.BuffInjureCantHeal or GameEnum.BuffPropType.BuffHitAgility
            or GameEnum.BuffPropType.BuffArmorHeal or GameEnum.BuffPropType.BuffHitToAddHurterDeBuff or GameEnum.BuffPropType.BuffTacticalKill
            or GameEnum.BuffPropType.BuffTacticalFall or GameEnum.BuffPropType.BuffSpecialKill or GameEnum.BuffPropType.BuffSpecialFall
            or GameEnum.BuffPropType.BuffUseItemProp or GameEnum.BuffPropType.BuffMarkEnemy or GameEnum.BuffPropType.BuffBreakShield
            or GameEnum.BuffPropType.BuffHitAddBuff or GameEnum.BuffPropType.BuffNearAddTeamATK => value1[0],
        GameEnum.BuffPropType.BuffMarkEnhance => value1[1],
        _ => GrantsAtOnce(kind, value1, value2),
    };

    /// <summary>How many values of each list a kind reads. Where lists go in pairs, the second is as long as the first.</summary>
    static (int First, int Second) Needs(GameEnum.BuffPropType kind, int given) => kind switch
    {
        < GameEnum.BuffPropType.BuffMoveSpeedProp or > GameEnum.BuffPropType.BuffAddAtk => (0, 0),
        GameEnum.BuffPropType.BuffBeGodProp or GameEnum.BuffPropType.BuffToAction or GameEnum.BuffPropType.BuffGoodLuck
            or GameEnum.BuffPropType.DeBuffCantUseHeal or GameEnum.BuffPropType.DeBuffMarked or GameEnum.BuffPropType.BuffSilencer
            or GameEnum.BuffPropType.BuffExclusiveWeapon or GameEnum.BuffPropType.BuffFillMagazine or GameEnum.BuffPropType.DeBuffPersp
            or GameEnum.BuffPropType.DeBuffFreeze or GameEnum.BuffPropType.BuffUpgradeRavlen or GameEnum.BuffPropType.BuffFlash
            or GameEnum.BuffPropType.BuffInvisible or GameEnum.BuffPropType.BuffOnAtiveSkillFinish or GameEnum.BuffPropType.BuffUnEquipSkillWeapon
            or GameEnum.BuffPropType.BuffRavlenRandom or GameEnum.BuffPropType.BuffLowBloodChopping or GameEnum.BuffPropType.BuffPenetrate
            or GameEnum.BuffPropType.BuffNeedCostDash => (0, 0),
        GameEnum.BuffPropType.BuffActionEffectLink or GameEnum.BuffPropType.BuffItemCapacity or GameEnum.BuffPropType.BuffEffectProp => (0, given),
        GameEnum.BuffPropType.BuffSimilarProp => (0, 1),
        GameEnum.BuffPropType.BuffAgility => (0, 4),
        GameEnum.BuffPropType.BuffChangeHpMax or GameEnum.BuffPropType.BuffMoveShoot or GameEnum.BuffPropType.BuffStrike
            or GameEnum.BuffPropType.BuffJugglingShoot or GameEnum.BuffPropType.BuffActionCostTime or GameEnum.BuffPropType.BuffOutOfFight
            or GameEnum.BuffPropType.BuffArmorUpgrade or GameEnum.BuffPropType.BuffCdProp or GameEnum.BuffPropType.BuffKillAddGunDamage
            or GameEnum.BuffPropType.BuffRebornAtk => (1, 1),
        GameEnum.BuffPropType.BuffBeatBack => (1, 2),
        GameEnum.BuffPropType.BuffBombMaster or GameEnum.BuffPropType.BuffRecoil or GameEnum.BuffPropType.BuffSpecialKill
            or GameEnum.BuffPropType.BuffSpecialFall or GameEnum.BuffPropType.BuffBombBullet or GameEnum.BuffPropType.BuffAutoAim
            or GameEnum.BuffPropType.BuffHealthToMaxHp => (2, 0),
        GameEnum.BuffPropType.BuffShowEnemyOutline => (2, 1),
        GameEnum.BuffPropType.BuffPoisonMaster => (2, 2),
        GameEnum.BuffPropType.BuffMarkEnhance or GameEnum.BuffPropType.BuffJumpPower => (3, 0),
        GameEnum.BuffPropType.BuffHideHudButton or GameEnum.BuffPropType.BuffHealProp or GameEnum.BuffPropType.BuffAccuracy
            or GameEnum.BuffPropType.BuffHealPercentProp => (4, 0),
        GameEnum.BuffPropType.BuffGunFireEf => (5, 0),
        GameEnum.BuffPropType.BuffReduceDamage => (5, 5),
        GameEnum.BuffPropType.BuffUseArmorItemEffectProp => (8, 1),
        _ => (1, 0),
    };
}
