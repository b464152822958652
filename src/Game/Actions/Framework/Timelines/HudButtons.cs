namespace LastCamp.Game.Actions.Framework;

/// <summary>Which controls a character has lost for a while.</summary>
readonly record struct HudButtons(bool Aim, bool ChangeWeapon, bool Reload, bool Weapon)
{
    internal static HudButtons Of(CharData data) => new(data.hideAimBtn, data.hideCgWeaponBtn, data.hideReloadBtn, data.hideWeaponBtn);

    internal void WriteTo(CharData data)
    {
        data.hideAimBtn = Aim;
        data.hideCgWeaponBtn = ChangeWeapon;
        data.hideReloadBtn = Reload;
        data.hideWeaponBtn = Weapon;
    }
}
