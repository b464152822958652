/*
 * Maps each kind number of a buff row to a factory for its behaviour and to the facts needed to
 * check that row, in one frozen table built when the class initialises. Make turns a kind into a
 * fresh behaviour; FaultOf, GrantsAtOnce and NamedBuff read the same entry but create nothing, so
 * a row can be judged without a running buff. FaultOf relies on GrantsAtOnce, and that on
 * NamedBuff. Several kinds may share one class, which then has the kind number to tell them apart.
 * A kind without an entry is no error in any of these methods.
 */
using System.Collections.Frozen;
using Kind = LastCamp.Game.GameEnum.BuffPropType;

namespace LastCamp.Game.Buffs;

/// <summary>The kinds of behaviour that rows of the buff table can name: what makes them, and what their rows must say.</summary>
public static class BuffKinds
{
    /// <summary>
    /// Stands in the place of a second count and is no length itself: FaultOf swaps it for the
    /// actual length of the row's first list. It must stay negative, so that it can't be mistaken
    /// for a real count such as 0.
    /// </summary>
    const int AsFirst = -1; // the lists go in pairs

    /// <summary>For each kind its behaviour, how many values of the row's two lists it reads, and where the row names a buff.</summary>
    static readonly FrozenDictionary<Kind, Behaviour> All = new Dictionary<Kind, Behaviour>
    {
        [Kind.BuffMoveSpeedProp] = Of<BuffMoveSpeedProp>(1, 0),
        [Kind.BuffBeGodProp] = Of<BuffBeGodProp>(0, 0),
        [Kind.BuffToAction] = Of<BuffToAction>(0, 0),
        [Kind.BuffActionEffectLink] = Of<BuffActionEffectLink>(0, AsFirst),
        [Kind.BuffHideHudButton] = Of<BuffHideHudButton>(4, 0),
        [Kind.BuffChangeHpMax] = Of<BuffGains>(1, 1),
        [Kind.BuffMoveShoot] = Of<BuffWhile>(1, 1),
        [Kind.BuffBombMaster] = Of<BuffSums>(2, 0),
        [Kind.BuffAimShooter] = Of<BuffSums>(1, 0),
        [Kind.BuffItemCapacity] = Of<BuffSums>(0, AsFirst),
        [Kind.BuffMeleeMaster] = Of<BuffSums>(1, 0),
        [Kind.BuffStrike] = Of<BuffRewards>(1, 1, Names.Value1_0),
        [Kind.BuffReloadMaster] = Of<BuffSums>(1, 0),
        [Kind.BuffAgility] = Of<BuffWhile>(0, 4),
        [Kind.BuffJugglingShoot] = Of<BuffSums>(1, 1),
        [Kind.BuffBeatBack] = Of<BuffBeatBack>(1, 2),
        [Kind.BuffGoodLuck] = Of<BuffOneProp>(0, 0),
        [Kind.BuffInjureCantHeal] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.BuffStrengthMaster] = Of<BuffSums>(1, 0),
        [Kind.BuffAimMaster] = Of<BuffSums>(1, 0),
        [Kind.BuffHitAgility] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.BuffChangeHpMaxProp] = Of<BuffSums>(1, 0),
        [Kind.BuffReduceDamage] = Of<BuffSums>(5, 5),
        [Kind.BuffArmorHeal] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.BuffHealEnhance] = Of<BuffSums>(1, 0),
        [Kind.BuffArmorMaster] = Of<BuffSums>(1, 0),
        [Kind.BuffAreaDash] = Of<BuffWhile>(1, 0),
        [Kind.BuffHealProp] = Of<BuffHealing>(4, 0),
        [Kind.BuffEffectProp] = Of<BuffEffectProp>(0, AsFirst),
        [Kind.BuffUseArmorItemEffectProp] = Of<BuffUseArmorItemEffectProp>(8, 1),
        [Kind.BuffHitToAddHurterDeBuff] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.BuffActionCostTime] = Of<BuffSums>(1, 1),
        [Kind.BuffClearAllSamePropBuff] = Of<BuffOnce>(1, 0),
        [Kind.BuffAccuracy] = Of<BuffSums>(4, 0),
        [Kind.BuffTacticalKill] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.BuffTacticalFall] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.DeBuffBleedFaster] = Of<BuffSums>(1, 0),
        [Kind.DeBuffCantUseHeal] = Of<BuffFlags>(0, 0),
        [Kind.DeBuffMarked] = Of<DeBuffMarked>(0, 0),
        [Kind.BuffSilencer] = Of<BuffFlags>(0, 0),
        [Kind.BuffFireRange] = Of<BuffSums>(1, 0),
        [Kind.BuffRecoil] = Of<BuffSums>(2, 0),
        [Kind.BuffHealPercentProp] = Of<BuffHealing>(4, 0),
        [Kind.BuffExclusiveWeapon] = Of<BuffExclusiveWeapon>(0, 0),
        [Kind.BuffOutOfFight] = Of<BuffOutOfFight>(1, 1, Names.Value2_0, atOnce: true),
        [Kind.BuffSpecialKill] = Of<BuffRewards>(2, 0, Names.Value1_0),
        [Kind.BuffSpecialFall] = Of<BuffRewards>(2, 0, Names.Value1_0),
        [Kind.BuffBombBullet] = Of<BuffBombBullet>(2, 0),
        [Kind.BuffUseItemProp] = Of<BuffUseItemProp>(1, 0, Names.Value1_0),
        [Kind.BuffArmorUpgrade] = Of<BuffOnce>(1, 1),
        [Kind.BuffFillMagazine] = Of<BuffOnce>(0, 0),
        [Kind.BuffMarkEnemy] = Of<BuffMarks>(1, 0, Names.Value1_0),
        [Kind.BuffMarkDamageProp] = Of<BuffSums>(1, 0),
        [Kind.BuffMarkEnhance] = Of<BuffMarks>(3, 0, Names.Value1_1),
        [Kind.BuffBreakShield] = Of<BuffBreakShield>(1, 0, Names.Value1_0),
        [Kind.DeBuffPersp] = Of<DeBuffPersp>(0, 0),
        [Kind.BuffCdProp] = Of<BuffOnce>(1, 1),
        [Kind.BuffShowEnemyOutline] = Of<BuffOnce>(2, 1, Names.Value2_0, atOnce: true),
        [Kind.DeBuffFreeze] = Of<DeBuffFreeze>(0, 0),
        [Kind.BuffUpgradeRavlen] = Of<BuffOneProp>(0, 0),
        [Kind.BuffJumpPower] = Of<BuffJumpPower>(3, 0),
        [Kind.BuffHpOrArmor] = Of<BuffHealing>(1, 0),
        [Kind.BuffIntervalHandler] = Of<BuffIntervalHandler>(1, 0, Names.Value1_0, atOnce: true),
        [Kind.BuffGunFireEf] = Of<BuffFlags>(5, 0),
        [Kind.BuffFireMaster] = Of<BuffSums>(1, 0),
        [Kind.BuffGrenadePoison] = Of<BuffOnce>(1, 0),
        [Kind.BuffFollowObj] = Of<BuffOnce>(1, 0),
        [Kind.BuffFlash] = Of<BuffOnce>(0, 0),
        [Kind.BuffHpOrArmorOnce] = Of<BuffHealing>(1, 0),
        [Kind.BuffInvisible] = Of<BuffInvisible>(0, 0),
        [Kind.BuffOnAtiveSkillFinish] = Of<BuffSkillWeapon>(0, 0),
        [Kind.BuffUnEquipSkillWeapon] = Of<BuffSkillWeapon>(0, 0),
        [Kind.BuffRavlenRandom] = Of<BuffOneProp>(0, 0),
        [Kind.BuffSimilarProp] = Of<BuffWhile>(0, 1),
        [Kind.BuffIgnoreArmorPre] = Of<BuffSums>(1, 0),
        [Kind.BuffLowBloodChopping] = Of<BuffFlags>(0, 0),
        [Kind.BuffPenetrate] = Of<BuffFlags>(0, 0),
        [Kind.BuffAutoAim] = Of<BuffAutoAim>(2, 0),
        [Kind.BuffHitAddBuff] = Of<BuffRewards>(1, 0, Names.Value1_0),
        [Kind.BuffHitSuckingBlood] = Of<BuffSteals>(1, 0),
        [Kind.BuffKillAddGunDamage] = Of<BuffGains>(1, 1),
        [Kind.BuffMoreBullet] = Of<BuffSums>(1, 0),
        [Kind.BuffRevengeDamageProp] = Of<BuffSums>(1, 0),
        [Kind.BuffPickUpRavlenStone] = Of<BuffSums>(1, 0),
        [Kind.BuffMoreCoin] = Of<BuffSums>(1, 0),
        [Kind.BuffCoinToATK] = Of<BuffSums>(1, 0),
        [Kind.BuffPoisonMaster] = Of<BuffGains>(2, 2),
        [Kind.BuffNearDeadHelpMySelf] = Of<BuffNearDeadHelpMySelf>(1, 0),
        [Kind.BuffHealthToMaxHp] = Of<BuffGains>(2, 0),
        [Kind.BuffRebornAtk] = Of<BuffSums>(1, 1),
        [Kind.BuffHitSuckingShield] = Of<BuffSteals>(1, 0),
        [Kind.BuffRebornMaster] = Of<BuffOnce>(1, 0),
        [Kind.BuffNearAddTeamATK] = Of<BuffNearAddTeamATK>(1, 0, Names.Value1_0),
        [Kind.BuffLifeTimeHpMax] = Of<BuffLifeTimeHpMax>(1, 0),
        [Kind.BuffNeedCostDash] = Of<BuffFlags>(0, 0),
        [Kind.BuffAddAtk] = Of<BuffSums>(1, 0),
    }.ToFrozenDictionary();

    /// <summary>The behaviour of a kind. Numbers that are none, and kinds that only mark their buff, do nothing.</summary>
    public static BuffOneProp Make(int kind) => All.TryGetValue((Kind)kind, out Behaviour it) ? it.Make() : new BuffOneProp();

    /// <summary>What is wrong with a behaviour as its row writes it, or null.</summary>
    public static string? FaultOf(int buffId, int kind, int[]? value1, int[]? value2)
    {
        // A missing list counts as an empty one, just as BuffOneProp.init replaces null by an
        // empty array.
        int first = value1?.Length ?? 0, second = value2?.Length ?? 0;
        // An unlisted kind yields the default entry, with both counts 0 and no named buff, so it
        // passes without a fault. That agrees with Make, which gives such a kind the base
        // behaviour that does nothing.
        Behaviour it = All.GetValueOrDefault((Kind)kind);
        // With AsFirst, a first list of 3 values asks for 3 in the second; if the first is empty,
        // the second may be empty too.
        int needed = it.Second == AsFirst ? first : it.Second;
        // The counts are minimums, so longer lists pass. A kind entered with (5, 5) whose row has
        // 5 and 4 values is reported as needing 5 and 5, not 5 and 4.
        if (first < it.First || second < needed)
            return $"behaviour {kind} needs {it.First} and {needed} values, not {first} and {second}";
        // Finds only a buff that names itself: if the row of buff 500 has an at-once kind whose
        // named value is 500, the two match. A circle through a second buff isn't seen here;
        // BuffPart.addBuff cuts such a chain off by its depth while it runs. The id passed in must
        // not be 0, since 0 is also the answer for "adds nothing".
        return GrantsAtOnce(kind, value1, value2) == buffId ? $"behaviour {kind} adds its own buff without end" : null;
    }

    /// <summary>The buff that a behaviour adds as soon as it runs, or 0. A circle of these would never end.</summary>
    public static int GrantsAtOnce(int kind, int[]? value1, int[]? value2) =>
        All.GetValueOrDefault((Kind)kind).AtOnce ? NamedBuff(kind, value1, value2) : 0;

    /// <summary>The buff that a behaviour's row names, or 0. Some move on from it with the stack.</summary>
    public static int NamedBuff(int kind, int[]? value1, int[]? value2) => All.GetValueOrDefault((Kind)kind).Names switch
    {
        Names.Value1_0 => value1 is [int buff, ..] ? buff : 0,
        Names.Value1_1 => value1 is [_, int buff, ..] ? buff : 0,
        Names.Value2_0 => value2 is [int buff, ..] ? buff : 0,
        _ => 0,
    };

    /// <summary>
    /// Stores a factory, not an instance, because each behaviour keeps its own buff, lists and
    /// state and can't be shared. The counts must cover every index that the class reads without a
    /// check of its own. Setting atOnce has an effect only together with a place in names, as
    /// NamedBuff otherwise gives 0.
    /// </summary>
    static Behaviour Of<T>(int first, int second, Names names = Names.Nothing, bool atOnce = false) where T : BuffOneProp, new() =>
        new(() => new T(), first, second, names, atOnce);

    /// <summary>
    /// The digits give the list and the index in it: Value1_1 is the second value of the first
    /// list. Nothing has to remain the member with value 0, because the default entry of an
    /// unlisted kind relies on it to name no buff.
    /// </summary>
    enum Names { Nothing, Value1_0, Value1_1, Value2_0 }

    /// <summary>
    /// Being a struct, it lets GetValueOrDefault return a usable entry for an unlisted kind, where
    /// a class would give null. Only Make is null in that default, so it may be called only after a
    /// successful TryGetValue.
    /// </summary>
    readonly record struct Behaviour(Func<BuffOneProp> Make, int First, int Second, Names Names, bool AtOnce);
}
