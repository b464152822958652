namespace LastCamp.Game.Animation;

/// <summary>Clips and animator values that follow from how a player stands and what it holds.</summary>
public static class AnimHelper
{
    const float Nothing = 0, Rifle = 1, Submachine = 2, Heavy = 3, Blade = 10, Bomb = 20;

    /// <summary>The animator's number for what is in the hand.</summary>
    public static float GetWeaponType(Player player)
    {
        WeaponSystem weapons = player.weaponSystem;
        if (weapons.ActiveGrenade is not null)
            return Bomb;
        return player.charData.unEquipWeapon || weapons.getActiveWeapon() is not { } weapon ? Nothing : KindOf(weapon) ?? Nothing;
    }

    /// <summary>Null for what needs no pose of its own.</summary>
    static float? KindOf(Weapon weapon) => weapon switch
    {
        Gun gun => KindOf(gun),
        // Fists need no grip.
        Melee => weapon.ItemId / 10000 == (int)GameEnum.Weapon_MeleeType.Riot ? Nothing : Blade,
        _ => null,
    };

    static float KindOf(Gun? gun) => gun?.getGunType() switch
    {
        null => Nothing,
        GameEnum.Weapon_GunType.SMG => Submachine,
        GameEnum.Weapon_GunType.HMG => Heavy,
        _ => Rifle,
    };

    /// <summary>Tells the animator what is in the hand.</summary>
    public static void SetWeaponType(Player player) => Show(player, GetWeaponType(player));

    /// <summary>The same when a weapon has come into the hand or left it. Only guns are held with both hands.</summary>
    public static void SetWeaponType(Player player, Weapon? weapon)
    {
        if (weapon is { itemData.ItemOnHand: true })
        {
            SetAnimParam(player, weapon);
            return;
        }
        if (weapon is not null && player.weaponSystem.getActiveWeapon() is { itemData.ItemOnHand: true })
            return;
        HoldWithBothHands(player, false);
        Show(player, weapon is null && player.weaponSystem.ActiveGrenade is not null ? Bomb : Nothing);
    }

    public static void SetAnimParam(Player player, Weapon weapon)
    {
        if (KindOf(weapon) is not { } kind)
            return;
        HoldWithBothHands(player, weapon is Gun);
        Show(player, kind);
    }

    internal static void SetGunType(Player player, Gun? gun) => Show(player, KindOf(gun));

    static void HoldWithBothHands(Player player, bool on)
    {
        if (player.AnimatorIKPart is { } joints && joints)
            joints.SetArmIKEnable(on);
    }

    static void Show(Player player, float kind) => player.GetAniBasePart().GetAnimator()?.Set(AnimConst.m_WeaponTypeHashId, kind);

    /// <summary>The shoulder takes the kick of a shot.</summary>
    public static void PlayFireAnim(Player player)
    {
        string clip = player.GetCurStateID() == GameEnum.CharState.Char_Crouch ? "CrouchShoulderFire"
            : player.GetMovePart().jumping ? "AirShoulderFire" : "ShoulderFire";
        player.GetAniAddPart().Play(clip, 0, 0.167f, 1, 0, 1, false, false);
    }

    /// <summary>Where the left hand holds a gun at rest; null for guns that no character has a pose for.</summary>
    public static float[]? GetIdleHandIKPosition(int charId, GameEnum.GunNameLink gun) => IdleHand(charId, gun, false);

    public static float[]? GetIdleHandIKRotation(int charId, GameEnum.GunNameLink gun) => IdleHand(charId, gun, true);

    static float[]? IdleHand(int charId, GameEnum.GunNameLink gun, bool turn)
    {
        if (ExcelData.Character.Find(charId) is not { } row)
        {
            DebugLog.LogError("No row in the table Character for", charId);
            return null;
        }
        return gun switch
        {
            GameEnum.GunNameLink.M4A4 => turn ? row.IdleHandIKRotation_M4A4 : row.IdleHandIKPosition_M4A4,
            GameEnum.GunNameLink.AK47 => turn ? row.IdleHandIKRotation_AK47 : row.IdleHandIKPosition_AK47,
            GameEnum.GunNameLink.FAMAS => turn ? row.IdleHandIKRotation_FAMAS : row.IdleHandIKPosition_FAMAS,
            GameEnum.GunNameLink.SCAR_20 => turn ? row.IdleHandIKRotation_SCAR20 : row.IdleHandIKPosition_SCAR20,
            GameEnum.GunNameLink.AWP => turn ? row.IdleHandIKRotation_AWP : row.IdleHandIKPosition_AWP,
            GameEnum.GunNameLink.SSG08 => turn ? row.IdleHandIKRotation_SSG08 : row.IdleHandIKPosition_SSG08,
            GameEnum.GunNameLink.RPD => turn ? row.IdleHandIKRotation_RPD : row.IdleHandIKPosition_RPD,
            GameEnum.GunNameLink.NOVA => turn ? row.IdleHandIKRotation_NOVA : row.IdleHandIKPosition_NOVA,
            GameEnum.GunNameLink.XM1014 => turn ? row.IdleHandIKRotation_XM1014 : row.IdleHandIKPosition_XM1014,
            _ => null,
        };
    }

    public static void PlayAimIdleAnim(Player player) =>
        Play(player, player.GetMovePart().jumping ? "AirAimIdle" : Idle(player, "AimIdle", "CrouchAimIdle"));

    public static void ResetIdleAnim(Player player) => Play(player, Idle(player, "Idle", "CrouchIdle"));

    /// <summary>Only who keeps still has an idle clip to change.</summary>
    static string? Idle(Player player, string stand, string crouch) => player.charData.currentBaseAction switch
    {
        GameEnum.ActionLabel.Stand => stand,
        GameEnum.ActionLabel.Crouch => crouch,
        GameEnum.ActionLabel.Swimming => "SwimmingIdle",
        _ => null,
    };

    static void Play(Player player, string? clip)
    {
        if (clip is not null)
            player.GetAniBasePart().Play(clip, 0, 1.667f, 1, 0.15f, 0, true, false);
    }
}
