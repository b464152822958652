namespace LastCamp.Game.Combat;

public sealed partial class Weapon_GunData
{
    /// <summary>Loads a gun by the path of its model.</summary>
    public void LoadDataFromRecord(string wpUrl)
    {
        string[] path = wpUrl.Split('/');
        Name = path[^1];
        string key = path.Length > 1 ? path[^2] : Name;
        if (ItemId != 0 && ExcelData.GunWp.Find(ItemId) is { } row)
        {
            Name = row.Name;
            key = row.GunData;
        }
        data = DataManager.Instance?.WeaponGunDic.GetValueOrDefault(key);
        if (data is null)
            DebugLog.LogError("找不到Weapon数据", Name);
        CheckPos();
        LoadData();
        ItemId = weapon?.ItemId ?? ItemId;
        doExcelDataCover();
    }

    /// <summary>Finds the muzzle and the port for the shells on the model, or makes them.</summary>
    public void CheckPos()
    {
        if (muzzleTrans != null)
            muzzlePos = muzzleTrans!.LocalPosition;
        else
            muzzleTrans = ChildNamed("muzzle");
        if (shellTrans != null)
            shellPos = shellTrans!.LocalPosition;
        else
            shellTrans = ChildNamed("shellPos");
    }

    Node ChildNamed(string name) => Node.Child(name) ?? new Node(name, Node);

    /// <summary>Takes what designers wrote; without a record the gun keeps its defaults.</summary>
    public void LoadData()
    {
        if (data is null)
        {
            DebugLog.LogError("data 为null WeaponGun_Serializable");
            return;
        }
        TakeHandling(data);
        TakeRecoil(data);
        TakeView(data);
        if (muzzleTrans != null)
            muzzleTrans!.LocalPosition = muzzlePos;
        if (shellTrans != null)
            shellTrans!.LocalPosition = shellPos;
        if (Node.Parent is null)
            onGround = true;
    }

    /// <summary>Lets the tables have the last word.</summary>
    public void doExcelDataCover()
    {
        WeaponSlotItem = ExcelData.WeaponSlot.Find(ItemId) ?? WeaponSlotItem;
        if (ExcelData.GunWp.Find(ItemId) is not { } row)
            return;
        Gundata = row;
        HeadDmg = row.HeadDmg;
        ArmDmg = row.ArmDmg;
        ChestDmg = row.ChestDmg;
        StomachDmg = row.StomachDmg;
        LegDmg = row.LegDmg;
        if (row.WeaponMagazine is [> 0, _, ..] magazine)
        {
            FullMagzine = magazine[0];
            BackMagzine = magazine[1];
        }
        FireRate = row.FireRate;
        FireCount = row.FireCount;
        FireInterval = row.FireInterval;
        ScopeAimTime = row.ScopeAimTime;
        AimTime = row.IronAimTime;
        WalkSpeed = row.AimSpeed;
        RunSpeed = row.RunSpeed;
        DashSpeed = row.DashSpeed;
        DamageDisRange = row.WeaponDmgRange;
        DamageRange = row.WeaponDamage;
        if (weapon is not null)
            weapon.itemData.onGroundEffectId = row.OnGroundEffectId;
    }

    void TakeHandling(WeaponGun_Serializable r)
    {
        Name = r.Name;
        itemType = r.itemType;
        GunLinkType = r.GunLinkType;
        Weapon_GunType = r.Weapon_GunType;
        FireType = r.FireType;
        hasPlug = r.hasPlug;
        BulletSpeed = r.BulletSpeed;
        SwitchWeaponTime = r.SwitchWeaponTime;
        ReloadTime = r.ReloadTime;
        BattleReloadTime = r.BattleReloadTime;
        SpecialReloadTime = r.SpecialReloadTime;
        BulletNum = r.BulletNum;
        SphereColCenter = r.SphereColCenter;
        SphereColRadius = r.SphereColRadius;
        BoxCenter = r.BoxCenter;
        BoxSize = r.BoxSize;
    }

    void TakeRecoil(WeaponGun_Serializable r)
    {
        recoilList.Clear();
        recoilList.AddRange(r.recoilList);
        RecoilRateYaw = r.RecoilRateYaw;
        RecoilRatePitch = r.RecoilRatePitch;
        Yaw_params = r.Yaw_params;
        Pitch_params = r.Pitch_params;
        RecoilApplySpeed = r.RecoilApplySpeed;
        RecoilRecoverTime = r.RecoilRecoverTime;
        RecoilRecoverSpeed = r.RecoilRecoverSpeed;
        RollAngle = r.RollAngle;
        RollAngleTime = r.RollAngleTime;
        HitPitch = r.HitPitch;
        MaxPitchShotFire = r.MaxPitchShotFire;
        ShootRecovery = r.ShootRecovery;
        MaxSpread = r.MaxSpread;
        AimMaxSpread = r.AimMaxSpread;
        HipAccuracy = r.HipAccuracy;
        AimAccuracy = r.AimAccuracy;
        AccuracyDeltaByShoot = r.AccuracyDeltaByShoot;
        IncreaseAccByShoot = r.IncreaseAccByShoot;
        AccuracyRateCrouch = r.AccuracyRateCrouch;
        MoveSpread = r.MoveSpread;
        JumpSpread = r.JumpSpread;
        MotionRate = r.MotionRate;
    }

    void TakeView(WeaponGun_Serializable r)
    {
        CrossHairName = r.CrossHairName;
        scopeArmFPSPosOffsetAim = r.scopeArmFPSPosOffsetAim;
        scopeArmFPSRotOffsetAim = r.scopeArmFPSRotOffsetAim;
        redDotArmFPSPosOffsetAim = r.redDotArmFPSPosOffsetAim;
        redDotArmFPSRotOffsetAim = r.redDotArmFPSRotOffsetAim;
        holoArmFPSPosOffsetAim = r.holoArmFPSPosOffsetAim;
        holoArmFPSRotOffsetAim = r.holoArmFPSRotOffsetAim;
        scopeAimPos = r.scopeAimPos;
        scopeRedDotAimPos = r.scopeRedDotAimPos;
        scopeHoloLensAimPos = r.scopeHoloLensAimPos;
        scope2xAimPos = r.scope2xAimPos;
        scope3xAimPos = r.scope3xAimPos;
        scope4xAimPos = r.scope4xAimPos;
        muzzlePos = r.muzzlePos;
        shellPos = r.shellPos;
        FireHandIKPosition = r.FireHandIKPosition;
        FireHandIKRotation = r.FireHandIKRotation;
        AimRefLocalPosition = r.AimRefLocalPosition;
        BreatheType = r.BreatheType;
        BreathDelay = r.BreathDelay;
        FireAnimPower = r.FireAnimPower;
        FireAnimOffset = r.FireAnimOffset;
        SwingAngle = r.SwingAngle;
        SwingSensitivity = r.SwingSensitivity;
        SwingBoostPosX = r.SwingBoostPosX;
        JumpRisePos = r.JumpRisePos;
        JumpRiseRot = r.JumpRiseRot;
        JumpGroundPos = r.JumpGroundPos;
        JumpGroundRot = r.JumpGroundRot;
    }
}
