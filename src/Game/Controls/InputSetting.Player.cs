namespace LastCamp.Game.Controls;

public sealed partial class InputSetting
{
    public void initPlayerBattleInfo(ControlSettings info)
    {
        info.AutoAimmingHelp = GetBaseSettingById(1101);
        info.ShowLeftFireBtn = GetBaseSettingById(1102);
        info.ScopeAimmingFireImm = GetBaseSettingById(1103) == 1;
        info.ScopeAimmingMode = GetBaseSettingById(1104);
        info.ShotGun_DownFire = GetBaseSettingById(1105) == 1;
        info.SR_DownFire = GetBaseSettingById(1106) == 1;
        info.meleeAttackAutoFaceMode = GetBaseSettingById(1201);
        info.LockedForwardMove = GetBaseSettingById(1306) == 1;
        info.AR_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.AR);
        info.DMR_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.DMR);
        info.SR_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.SR);
        info.LMG_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.LMG);
        info.SMG_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.SMG);
        info.ShotGun_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.ShotGun);
        info.Special_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.Special);
        info.Launchers_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.Launchers);
        info.Pistol_FireMode = GetFireModeByGunType(GameEnum.Weapon_GunType.Pistol);
    }

    public void initPlayerCharData(CharData data)
    {
        data.initInputSetting();
        data.autoPickupNearItem = NeedAutoPick;
    }
}
