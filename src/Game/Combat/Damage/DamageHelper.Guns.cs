using System.Diagnostics.CodeAnalysis;

namespace LastCamp.Game.Combat;

public static partial class DamageHelper
{
    /// <summary>In the tutorial, guns other than the viewer's leave a character this many points.</summary>
    const int TutorialMercy = 50;

    const int KickSkill = 2002;
    const int GunKill = 4;

    /// <summary>A bullet has hit a character.</summary>
    public static void Battle_DefaultMode_GunDamage(Gun atkGun, int atkPvpId, int distance, string bodyPos, Character beater, V3 hitPoint)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(atkPvpId) is not { } atker)
        {
            if (GameSettings.isMultiplayer)
                DebugLog.LogError("Battle_DefaultMode_GunDamage atker null", atkPvpId);
            return;
        }
        if (AnswersFor(atker))
            atker.GetCmdPart().On_Char_BulletHit(atkGun.getItemPvpId(), distance, (int)getHitpos(bodyPos), beater.charData.PvpId, hitPoint);
    }

    /// <summary>What a gun does at a distance, before the part of the body counts. The end of a band belongs to it.</summary>
    public static int GetDistanceDamage(Gun atkGun, float distance)
    {
        if (distance > atkGun.getMaxDic())
            return 0;
        int[] bands = atkGun.gunD.DamageRange;
        for (int k = 0; k < bands.Length && k + 1 < atkGun.gunD.DamageDisRange.Length; k++)
        {
            if (distance <= atkGun.getDic_Index(k + 1))
                return bands[k] + (atkGun.SlotSystem?.GetAddDamage(k) ?? 0);
        }
        return 0;
    }

    public static float GetGunDamage(Gun atkGun, int distance, GameEnum.HitPos bodyPos)
    {
        if (!ExcelData.GunWp.ContainsKey(atkGun.getItemId()))
        {
            DebugLog.LogError("atkGun.getItemId() GunWpID null", atkGun.getItemId());
            return 0;
        }
        Weapon_GunData gun = atkGun.gunD;
        float part = bodyPos switch
        {
            GameEnum.HitPos.Head => gun.HeadDmg,
            GameEnum.HitPos.Arm => gun.ArmDmg,
            GameEnum.HitPos.Chest => gun.ChestDmg,
            GameEnum.HitPos.Stomach => gun.StomachDmg,
            GameEnum.HitPos.Leg => gun.LegDmg,
            _ => 0,
        };
        return (part + (atkGun.SlotSystem?.GetPartDamageRate(bodyPos) ?? 0)) * GetDistanceDamage(atkGun, distance);
    }

    /// <summary>Executes a reported bullet hit.</summary>
    public static void Battle_DefaultMode_GunDamage_Sync(int atkGunItemPvpId, int atkPvpId, int distance, GameEnum.HitPos bodyPos, int beaterPvpId, V3 hitPoint)
    {
        if (!Find(atkGunItemPvpId, atkPvpId, beaterPvpId, out Player? beater, out Gun? gun, out Player? atker))
            return;
        int damage = GunDamage(gun, atker, beater, distance, bodyPos);
        if (atker.charData.Is_AI && !beater.charData.Is_AI && ExcelData.AILevel.Find(atker.charData.AI_Level) is { } skill)
        {
            if (Spares(skill, beater.charData))
                return;
            if (skill.Atk_HitRate < 1 && RandomSeed.inst.GetRandom(beaterPvpId) > skill.Atk_HitRate)
                return;
            damage /= 2;
        }
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TeachMode && !atker.charData.isMyPlayer && beater.charData.HPCur < TutorialMercy)
            damage = 0;

        beater.DoHurt(new HurtInfo
        {
            damage = damage,
            atkerPvpId = atkPvpId,
            weaponId = gun.gunD.ItemId,
            type = (GameEnum.DamageType)gun.gunD.GunLinkType,
            hitpos = bodyPos,
            isMultiScope = gun.SlotSystem?.HasMultiScope() == true,
            hitPoint = hitPoint,
        }, false, 0);
    }

    static bool Find(int gunId, int atkPvpId, int beaterPvpId, [NotNullWhen(true)] out Player? beater, [NotNullWhen(true)] out Gun? gun, [NotNullWhen(true)] out Player? atker)
    {
        beater = ObjManager.Instance.GetCharacterByPvpId(beaterPvpId);
        atker = ObjManager.Instance.GetCharacterByPvpId(atkPvpId);
        gun = null;
        if (beater is null)
            return false;
        gun = ObjManager.Instance.GetWeaponByPvpId(gunId) as Gun;
        // A gun on the ground may just have been dropped; one in other hands never fired this shot.
        if (gun is not null && atker is not null && (gun.ownerPlayer is null || gun.ownerPlayer == atker))
            return true;
        if (gunId == 0)
            DebugLog.LogError("atkGunItemPvpId err", gunId);
        else
            DebugLog.LogWarning("atkGunItemPvpId err", gunId, atkPvpId);
        return false;
    }

    /// <summary>The number that everybody gets. Single precision, left to right, rounded up once.</summary>
    static int GunDamage(Gun gun, Player atker, Player beater, int distance, GameEnum.HitPos bodyPos)
    {
        if (GameSettings.Instance.noDamage)
            return 0;
        float gundamage = GetGunDamage(gun, distance, bodyPos);
        float atkerAddRate = atker.charData.GetGunAddRate(gun.getGunType()) / 10000f + 1;
        float decReduction = ArmorRate(beater.charData);
        float subRate = beater.charData.GetDamageReduceRate(GameEnum.DamageSumType.Sub_Rate_Gun);
        float markAddRate = atker.charData.GetMarkDamageRate(beater);
        float damageRate = beater.GetBagPart().GetDamageRate(bodyPos);
        float atkerRevengeRate = atker.charData.GetRevengeDamageRate(beater);
        return Up(atkerRevengeRate * (gundamage * atkerAddRate * decReduction * subRate * markAddRate * damageRate));
    }

    /// <summary>Bots of some levels let people live who have few points left.</summary>
    static bool Spares(ExcelData.AILevelItem skill, CharData beater) => skill.Atk_HitLowHp > 0 && skill.Atk_HitLowHp >= beater.HPCur;

    /// <summary>Shows the viewer the number at once, before the hit comes back with its frame. It changes nothing.</summary>
    public static void GunDamage_PreShow(int atkGunItemPvpId, int atkPvpId, int distance, GameEnum.HitPos bodyPos, int beaterPvpId, V3 hitPoint)
    {
        if (!Find(atkGunItemPvpId, atkPvpId, beaterPvpId, out Player? beater, out Gun? gun, out Player? atker))
            return;
        int damage = GunDamage(gun, atker, beater, distance, bodyPos);
        if (atker.charData.Is_AI && !beater.charData.Is_AI && ExcelData.AILevel.Find(atker.charData.AI_Level) is { } skill)
        {
            if (Spares(skill, beater.charData))
                return;
            damage /= 2;
        }
        if (damage < 1)
            return;

        CharData victim = beater.charData;
        int absorbed = Math.Min(damage, Math.Max(0, victim.ShieldCur));
        int pierce = absorbed > 0 && atker.charData.IgnoreArmorPer >= 1 ? Up(absorbed * atker.charData.IgnoreArmorPer / 10000f) : 0;
        int shield = victim.ShieldCur - absorbed, hp = victim.HPCur - (damage - absorbed) - pierce;
        int shown = damage + pierce;
        bool finishes = atker.charData.Finishes(victim, hp);
        if (finishes)
        {
            shown += hp;
            hp = 0;
        }
        GameEnum.CharDeadState dead = hp < 1 ? PreShowDeath(beater, bodyPos, finishes) : GameEnum.CharDeadState.Live;
        bool kicks = atker.GetSkillPart().UltimateSkill is Skill { isActiving: true, skillitem.SkillId: KickSkill };
        beater.ShowDamageText(atker.charData.CanPenetrate, kicks, new SynHurtInfo
        {
            atkerPvpId = atkPvpId,
            hpCur = hp,
            shieldCur = shield,
            isBreakShield = absorbed > 0 && shield == 0 && damage > absorbed,
            damage = shown,
            isDead = dead,
            weaponId = gun.gunD.ItemId,
            type = (GameEnum.DamageType)gun.gunD.GunLinkType,
            hitpos = bodyPos,
            hitShield = absorbed > 0,
            ignoreArmorDamage = pierce,
            miracleKill = finishes,
            hitPoint = hitPoint,
        });
    }

    static GameEnum.CharDeadState PreShowDeath(Player beater, GameEnum.HitPos bodyPos, bool finishes)
    {
        if (GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale || beater.charData.serverDead != GameEnum.CharDeadState.Live
            || !ObjManager.Instance.HasAliveTeammate(beater.charData))
            return GameEnum.CharDeadState.Dead;
        EventCenter.sendForLua(SystemEvent.ON_KILL_ENEMY, GameConfig.NormalKillScore, GunKill, (int)bodyPos, finishes);
        SoundManager.PlayBattleCommonSound(
            bodyPos == GameEnum.HitPos.Head ? CommonSoundType.CommonSoundType_KillHead : CommonSoundType.CommonSoundType_Kill, beater.GetAudioGameObj());
        return GameEnum.CharDeadState.NearDead;
    }
}
