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
                DebugLog.LogError("A bullet hit whose shooter is gone:", atkPvpId);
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
            DebugLog.LogError("No table row for the gun", atkGun.getItemId());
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
        if (!Shot(atkGunItemPvpId, atkPvpId, distance, bodyPos, beaterPvpId, hitPoint, out Player? beater, out Player? atker, out HurtInfo hit))
            return;
        if (IsSparedInLesson(atker, beater))
            hit.damage = 0;
        beater.DoHurt(hit, false, 0);
    }

    /// <summary>In the tutorial only the player himself finishes anybody.</summary>
    static bool IsSparedInLesson(Player atker, Player beater) =>
        GameSettings.Instance.modeType == GameEnum.BattleModeType.TeachMode && !atker.charData.isMyPlayer && beater.charData.HPCur < TutorialMercy;

    /// <summary>Shows the viewer the number at once, before the hit comes back with its frame. It changes nothing.</summary>
    public static void GunDamage_PreShow(int atkGunItemPvpId, int atkPvpId, int distance, GameEnum.HitPos bodyPos, int beaterPvpId, V3 hitPoint)
    {
        if (!Shot(atkGunItemPvpId, atkPvpId, distance, bodyPos, beaterPvpId, hitPoint, out Player? beater, out Player? atker, out HurtInfo hit) || hit.damage < 1)
            return;
        SynHurtInfo result = beater.Foresee(hit, atker);
        if (result.isDead == GameEnum.CharDeadState.NearDead && beater.charData.serverDead == GameEnum.CharDeadState.Live)
        {
            EventCenter.sendForLua(SystemEvent.ON_KILL_ENEMY, GameConfig.NormalKillScore, GunKill, (int)bodyPos, result.miracleKill);
            SoundManager.PlayBattleCommonSound(
                bodyPos == GameEnum.HitPos.Head ? CommonSoundType.CommonSoundType_KillHead : CommonSoundType.CommonSoundType_Kill, beater.GetAudioGameObj());
        }
        bool kicks = atker.GetSkillPart().UltimateSkill is Skill { isActiving: true, skillitem.SkillId: KickSkill };
        beater.ShowDamageText(atker.charData.CanPenetrate, kicks, result);
    }

    /// <summary>What a shot does to whom it meets; false for nothing. Bots do people half of it, and those of some levels let the weak live.</summary>
    static bool Shot(int gunId, int atkPvpId, int distance, GameEnum.HitPos bodyPos, int beaterPvpId, V3 hitPoint,
        [NotNullWhen(true)] out Player? beater, [NotNullWhen(true)] out Player? atker, out HurtInfo hit)
    {
        beater = ObjManager.Instance.GetCharacterByPvpId(beaterPvpId);
        atker = ObjManager.Instance.GetCharacterByPvpId(atkPvpId);
        hit = default;
        if (beater is null)
            return false;
        // A gun on the ground may just have been dropped; one in other hands never fired this shot.
        if (ObjManager.Instance.GetWeaponByPvpId(gunId) is not Gun gun || atker is null || (gun.ownerPlayer is not null && gun.ownerPlayer != atker))
        {
            if (gunId == 0)
                DebugLog.LogError("A hit names no gun");
            else
                DebugLog.LogWarning("A hit names a gun that isn't the shooter's:", gunId, atkPvpId);
            return false;
        }
        int damage = GunDamage(gun, atker, beater, distance, bodyPos);
        if (BotAtPerson(atker, beater) is { } level)
        {
            if (level.Atk_HitLowHp > 0 && level.Atk_HitLowHp >= beater.charData.HPCur)
                return false;
            damage /= 2;
        }
        hit = new HurtInfo
        {
            damage = damage,
            atkerPvpId = atkPvpId,
            weaponId = gun.gunD.ItemId,
            type = (GameEnum.DamageType)gun.gunD.GunLinkType,
            hitpos = bodyPos,
            isMultiScope = gun.SlotSystem?.HasMultiScope() == true,
            hitPoint = hitPoint,
        };
        return true;
    }

    /// <summary>The level of a bot that shoots at a person.</summary>
    static ExcelData.AILevelItem? BotAtPerson(Player atker, Player beater) =>
        atker.charData.Is_AI && !beater.charData.Is_AI ? ExcelData.AILevel.Find(atker.charData.AI_Level) : null;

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
}
