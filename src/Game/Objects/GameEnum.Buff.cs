/*
 * Numbers the kinds of buff, the gun values and damage sums, and the stages of using a Ravlen
 * stone. The four enums share no code and hold no logic; their explicit numbers are what other
 * code compares, stores or indexes by. Renumbering a member therefore changes the meaning of any
 * number kept outside the code.
 */
namespace LastCamp.Game;

public static partial class GameEnum
{
    /// <summary>What a buff does while it lasts.</summary>
    public enum BuffPropType
    {
        /// <summary>
        /// Numbering starts at 1, so a field left at its default of 0 matches no kind of buff. The
        /// values run without a gap to 96, which makes 97 the next free one.
        /// </summary>
        BuffMoveSpeedProp = 1, BuffBeGodProp = 2, BuffToAction = 3, BuffActionEffectLink = 4, BuffHideHudButton = 5,
        BuffChangeHpMax = 6, BuffMoveShoot = 7, BuffBombMaster = 8, BuffAimShooter = 9, BuffItemCapacity = 10,
        BuffMeleeMaster = 11, BuffStrike = 12, BuffReloadMaster = 13, BuffAgility = 14, BuffJugglingShoot = 15, BuffBeatBack = 16,
        BuffGoodLuck = 17, BuffInjureCantHeal = 18, BuffStrengthMaster = 19, BuffAimMaster = 20, BuffHitAgility = 21,
        BuffChangeHpMaxProp = 22, BuffReduceDamage = 23, BuffArmorHeal = 24, BuffHealEnhance = 25, BuffArmorMaster = 26,
        BuffAreaDash = 27, BuffHealProp = 28, BuffEffectProp = 29, BuffUseArmorItemEffectProp = 30, BuffHitToAddHurterDeBuff = 31,
        BuffActionCostTime = 32, BuffClearAllSamePropBuff = 33, BuffAccuracy = 34, BuffTacticalKill = 35, BuffTacticalFall = 36,
        /// <summary>
        /// The DeBuff names are scattered (37 to 39, 56 and 59), so no range test can tell them
        /// from the rest.
        /// </summary>
        DeBuffBleedFaster = 37, DeBuffCantUseHeal = 38, DeBuffMarked = 39, BuffSilencer = 40, BuffFireRange = 41, BuffRecoil = 42,
        BuffHealPercentProp = 43, BuffExclusiveWeapon = 44, BuffOutOfFight = 45, BuffSpecialKill = 46, BuffSpecialFall = 47,
        BuffBombBullet = 48, BuffUseItemProp = 49, BuffArmorUpgrade = 50, BuffFillMagazine = 51, BuffMarkEnemy = 52,
        BuffMarkDamageProp = 53, BuffMarkEnhance = 54, BuffBreakShield = 55, DeBuffPersp = 56, BuffCdProp = 57,
        BuffShowEnemyOutline = 58, DeBuffFreeze = 59, BuffUpgradeRavlen = 60, BuffJumpPower = 61, BuffHpOrArmor = 62,
        BuffIntervalHandler = 63, BuffGunFireEf = 64, BuffFireMaster = 65, BuffGrenadePoison = 66, BuffFollowObj = 67,
        BuffFlash = 68, BuffHpOrArmorOnce = 69, BuffInvisible = 70, BuffOnAtiveSkillFinish = 71, BuffUnEquipSkillWeapon = 72,
        BuffRavlenRandom = 73, BuffSimilarProp = 74, BuffIgnoreArmorPre = 75, BuffLowBloodChopping = 76, BuffPenetrate = 77,
        BuffAutoAim = 78, BuffHitAddBuff = 79, BuffHitSuckingBlood = 80, BuffKillAddGunDamage = 81, BuffMoreBullet = 82,
        BuffRevengeDamageProp = 83, BuffPickUpRavlenStone = 84, BuffMoreCoin = 85, BuffCoinToATK = 86, BuffPoisonMaster = 87,
        BuffNearDeadHelpMySelf = 88, BuffHealthToMaxHp = 89, BuffRebornAtk = 90, BuffHitSuckingShield = 91, BuffRebornMaster = 92,
        BuffNearAddTeamATK = 93, BuffLifeTimeHpMax = 94, BuffNeedCostDash = 95, BuffAddAtk = 96,
    }

    /// <summary>Gun values that buffs change, each for a class of guns.</summary>
    public enum GunBuffPropType
    {
        /// <summary>
        /// Here 0 is a real value: an unset field reads as AimSpeed, not as none.
        /// </summary>
        AimSpeed = 0, ReloadSpeed = 1, HipAccuracy = 2, AimAccuracy = 3, MoveAccuracy = 4, HangAccuracy = 5, FireRange = 6,
        RecoilYaw = 7, RecoilPitch = 8, FireRate = 9,
    }

    /// <summary>Sums of damage taken less and dealt more, by the kind of damage.</summary>
    public enum DamageSumType
    {
        /// <summary>
        /// Sub and Add are no fixed distance apart. Gun goes from 0 to 5 and Grenade from 2 to 7,
        /// but Skill goes from 4 to 8, because PoisonCircle has no Add value. Pick the member by
        /// name instead of adding 5.
        /// </summary>
        Sub_Rate_Gun = 0, Sub_Rate_Melee = 1, Sub_Rate_Grenade = 2, Sub_Rate_PoisonCircle = 3, Sub_Rate_Skill = 4,
        Add_Rate_Gun = 5, Add_Rate_Melee = 6, Add_Rate_Grenade = 7, Add_Rate_Skill = 8, Exctra_SKill = 9,
    }

    /// <summary>How far the use of a Ravlen stone has come.</summary>
    public enum RavlenStoneUseState
    {
        /// <summary>
        /// BagFull sits between Using and UseEnd, so a comparison such as "at least Using" takes it
        /// in too.
        /// </summary>
        None = 0, Using = 1, BagFull = 2, UseEnd = 3, FullSuccessEnd = 4,
    }
}
