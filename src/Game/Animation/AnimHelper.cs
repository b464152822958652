namespace LastCamp.Game.Animation;

/// <summary>Clips and animator values that follow from how a player stands and what it holds.</summary>
public static class AnimHelper
{
    /// <summary>The animator's number for what is in the hand.</summary>
    public static float GetWeaponType(Player player)
    {
        WeaponSystem weapons = player.weaponSystem;
        if (weapons.ActiveGrenade is not null)
            return 20;
        if (player.charData.unEquipWeapon || weapons.getActiveWeapon() is not { } weapon)
            return 0;
        if (weapon is Gun gun)
            return gun.getGunType() == GameEnum.Weapon_GunType.SMG ? 2 : 1;
        return weapon.ItemId / 10000 == (int)GameEnum.Weapon_MeleeType.Riot ? 0 : 10;
    }

    /// <summary>Tells the animator what is in the hand.</summary>
    public static void SetWeaponType(Player player) => player.GetAniBasePart().GetAnimator()?.Set(Animator.Id("WeaponType"), GetWeaponType(player));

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
