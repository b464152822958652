namespace LastCamp.Game.Bots;

static partial class Checks
{
    static Check[] Weapons =>
    [
        new("IsMeleePosChk_AI", static (b, _) => b.weaponSystem.UseActivePos == 3) { No = TaskResult.Running },
        new("HasGunChk_AI", static (b, _) => b.weaponSystem.hasGun()) { YesSetting = "successReturn", NoSetting = "failureReturn" },
        new("IsReloadingChk_AI", static (b, _) => Reloads(b)) { No = TaskResult.Running },
        new("IsReloadingOrNoBulletChk_AI", static (b, _) => ShouldSwap(b)),
        new("NoBulletChk_AI", static (b, _) => IsOutOfRounds(b)) { YesSetting = "successReturn", NoSetting = "failureReturn" },
        new("NeedCgGunChk_AI", static (b, _) => Royale && HasTwoGuns(b) && b.weaponSystem.GetGunOnHand() is { } gun && IsEmpty(gun)),
        new("NeedFullMagazineChk_AI", static (b, _) => !Reloads(b) && b.weaponSystem.GetGunOnHand() is { } gun && CanFill(gun)),
        new("OtherGunNeedReloadingChk_AI", static (b, _) =>
            !Reloads(b) && HasTwoGuns(b) && b.weaponSystem.GetGunOnHand() is not null && Other(b) is { } other && CanFill(other)),
        new("NeedFinGunChk_AI", static (b, _) => NeedsGun(b)),
        new("NeedPickUpGunChk_AI", static (b, _) => NeedsGun(b)),
        new("CanUseActiveSkillChk_AI", static (b, time) => b.GetSkillPart().ActiveSkill is { skillitem: { } row } skill && IsTimeFor(row, (int)time) && skill.chkCanUseSKill())
            { Setting = "useSkillTimeType", Kind = typeof(GameEnum.UseSkillTimeType), Usual = (int)GameEnum.UseSkillTimeType.BeforeBattle },

        new("UseGun_AI", static (b, _) => TakeGun(b, !b.weaponSystem.hasActiveGun(), b.weaponSystem.getGunPos())),
        new("UseActiveGun_AI", static (b, _) => TakeGun(b, b.weaponSystem.hasActiveGun(), b.weaponSystem.getGunPos())),
        new("ChangeGun_AI", static (b, _) => TakeGun(b, true, b.weaponSystem.getOhterGunPos())),
        new("TakeFartherGun", static (b, _) =>
        {
            float reach = b.weaponSystem.getGun() is { } held && !IsEmpty(held) ? RangeOf(held) : 0;
            bool wanted = b.FocusTarget is { } enemy && SimMath.Distance(enemy.trans.Position, b.trans.Position) > reach && Shoots(Other(b), reach);
            return TakeGun(b, wanted, b.weaponSystem.getOhterGunPos());
        }),
        // The goal is beside whoever fights, and a place with a better view may be near it.
        new("CanHelpChk", static (b, _) =>
            b.FocusTarget is { } enemy && CanShoot(b, SimMath.Distance(enemy.trans.Position, b.charData.AFC_Pos) - FindPlace.FarthestView)),
        new("UseReloadGun_AI", static (b, _) =>
        {
            if (b.weaponSystem.GetGunOnHand() is not null)
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.Reload, 0, 0);
            return b.weaponSystem.hasGun();
        }),
        new("UnreadyChk", static (b, _) => IsUnready(b)),
        new("WaitReloadedFinish_AI", static (b, _) => !Reloads(b)) { No = TaskResult.Running },
    ];

    static bool Royale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
    static bool Reloads(Player b) => b.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading;
    static bool HasTwoGuns(Player b) => b.weaponSystem.getGunByPos(1) is not null && b.weaponSystem.getGunByPos(2) is not null;
    static Gun? Other(Player b) => b.weaponSystem.getGunByPos(b.weaponSystem.getOhterGunPos());
    static bool IsEmpty(Gun gun) => gun.gunD.CurrentMagzine < 1 && gun.gunD.CurrentBackMagzine < 1;
    static bool CanFill(Gun gun) => gun.gunD.CurrentMagzine < gun.gunD.GetRealFullMagazine() && gun.gunD.GetReloadCount() >= 1;

    /// <summary>Neither the gun in hand nor another could fire at once.</summary>
    static bool IsUnready(Player b) => (Reloads(b) || b.weaponSystem.getGun() is { gunD.CurrentMagzine: < 1 }) && Other(b) is not { gunD.CurrentMagzine: > 0 };

    static float RangeOf(Gun? gun) => SenseTask.GunRange(gun, nameof(RangeOf)) ?? 0;

    static bool TakeGun(Player b, bool needed, int slot)
    {
        if (!b.weaponSystem.hasGun())
            return false;
        if (needed)
            b.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, slot, 0);
        return true;
    }

    /// <summary>The other gun would shoot sooner than this one. On the Island it may not reach the enemy.</summary>
    static bool ShouldSwap(Player b)
    {
        Gun? other = Other(b);
        bool otherShoots = other is { gunD.CurrentMagzine: > 0 } && !(Royale && b.FocusTarget is { } enemy && SimMath.Distance(enemy.trans.Position, b.trans.Position) > RangeOf(other));
        if (Reloads(b))
            return otherShoots;
        if (!b.weaponSystem.hasTwoGun() || b.weaponSystem.GetGunOnHand() is not { gunD: { CurrentMagzine: < 1 } gun })
            return false;
        return other is null || otherShoots || (gun.CurrentBackMagzine < 1 && !IsEmpty(other));
    }

    /// <summary>Outside battle royale the first gun decides alone, as long as there is one.</summary>
    internal static bool IsOutOfRounds(Player b)
    {
        Gun? first = b.weaponSystem.getGunByPos(1), second = b.weaponSystem.getGunByPos(2);
        if (first is not null && (!IsEmpty(first) || !Royale))
            return IsEmpty(first);
        return second is null || IsEmpty(second);
    }

    static bool NeedsGun(Player b)
    {
        WeaponSystem arms = b.weaponSystem;
        if (Royale ? !arms.hasGun() : !arms.hasWeaponByPos(1))
            return true;
        return (arms.getGunByPos(1) is { } first && IsEmpty(first)) || (Royale && arms.getGunByPos(2) is { } second && IsEmpty(second)) || LacksReach(b);
    }

    /// <summary>The mates of people fight beside them, also across a field: one gun for that they want.</summary>
    static bool LacksReach(Player b) => Royale && IsMateOfPeople(b) && !CanShoot(b, Field);

    /// <summary>Whether a bot that needs a gun goes for this one.</summary>
    internal static bool IsOfUse(Player b, Gun found) => IsOutOfRounds(b) || !LacksReach(b) || Shoots(found, Field);

    /// <summary>Whether one of the bot's guns has no round left, and these are for it.</summary>
    internal static bool IsEmptyWithout(Player b, Item rounds)
    {
        for (int slot = 1; slot <= 2; slot++)
        {
            if (b.weaponSystem.getGunByPos(slot) is { gunD.Gundata: { } row } gun && row.BulletID == rounds.getItemId() && IsEmpty(gun))
                return true;
        }
        return false;
    }

    /// <summary>Whether a bot has a loaded gun that reaches farther than that.</summary>
    internal static bool CanShoot(Player b, float far) => Shoots(b.weaponSystem.getGunByPos(1), far) || Shoots(b.weaponSystem.getGunByPos(2), far);
    static bool Shoots(Gun? gun, float far) => gun is not null && RangeOf(gun) > far && !IsEmpty(gun);

    static bool IsTimeFor(ExcelData.SkillItem skill, int time) => (GameEnum.UseSkillTimeType)time switch
    {
        GameEnum.UseSkillTimeType.BeforeBattle => skill.AI_BeginBattleUse,
        GameEnum.UseSkillTimeType.SeekTarget => skill.AI_SeekTarget,
        GameEnum.UseSkillTimeType.SearchTarget => skill.AI_SearchTarget,
        GameEnum.UseSkillTimeType.FindCover => skill.AI_FindCover,
        _ => true,
    };
}
