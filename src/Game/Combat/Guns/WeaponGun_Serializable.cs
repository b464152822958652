namespace LastCamp.Game.Combat;

/// <summary>
/// What designers write about one gun model: recoil, spread, reload times, and where sights, hands and muzzle are. Times are
/// seconds, angles degrees. The gun's table row adds damage, ranges and the rate of fire.
/// </summary>
public sealed class WeaponGun_Serializable : Record
{
    public int ItemId;

    /// <summary>The model's name, by which the gun finds its record.</summary>
    public new string Name = "";
    public GameEnum.ItemType itemType = GameEnum.ItemType.Gun;
    public GameEnum.GunNameLink GunLinkType = GameEnum.GunNameLink.M4A4;
    public GameEnum.Weapon_GunType Weapon_GunType = GameEnum.Weapon_GunType.AR;
    public GameEnum.FireType FireType = GameEnum.FireType.AUTO;

    /// <summary>A bolt has to be pulled after each shot.</summary>
    public bool hasPlug;
    public float BulletSpeed = 880;
    public float SwitchWeaponTime = 0.5f;
    public float ReloadTime = 2.1f;
    public float BattleReloadTime = 1.9f;

    /// <summary>For guns that are loaded round by round.</summary>
    public float SpecialReloadTime;
    public int BulletNum = 1;
    public string CrossHairName = "dian";

    // Place of arms and gun before the eye, for each kind of sight; zero takes the default sight's.
    public V3 scopeArmFPSPosOffsetAim = new(0, -0.1275f, 0.241f);
    public V3 scopeArmFPSRotOffsetAim = new(0, 180, 0);
    public V3 redDotArmFPSPosOffsetAim;
    public V3 redDotArmFPSRotOffsetAim;
    public V3 holoArmFPSPosOffsetAim;
    public V3 holoArmFPSRotOffsetAim;

    /// <summary>Where the aim stands after each shot, as yaw and pitch from the first.</summary>
    public V2[] recoilList = [];
    public float RecoilRateYaw = 1;
    public float RecoilRatePitch = 1;
    public string Yaw_params = "";
    public string Pitch_params = "";
    public float RecoilApplySpeed = 20;
    public MinMaxValue RecoilRecoverTime = new(0.1f, 0.5f);
    public float RecoilRecoverSpeed = 30;

    // In the next two, x holds from the hip and y through the scope.
    public V2 RollAngle = new(0.6f, 0.4f);
    public V2 RollAngleTime = new(0.06f, 0.04f);
    public float HitPitch = 0.5f;

    /// <summary>From this shot on, automatic fire no longer climbs.</summary>
    public int MaxPitchShotFire = 25;

    public V3 scopeAimPos;
    public V3 scopeRedDotAimPos;
    public V3 scopeHoloLensAimPos;
    public V3 scope2xAimPos;
    public V3 scope3xAimPos;
    public V3 scope4xAimPos;
    public V3 muzzlePos;
    public V3 shellPos;
    public V3 FireHandIKPosition;
    public V3 FireHandIKRotation;
    public V3 AimRefLocalPosition;
    public V3 SphereColCenter;
    public float SphereColRadius = 1.5f;
    public V3 BoxCenter;
    public V3 BoxSize = new(0.2f, 0.2f, 0.2f);

    public GameEnum.BreathType BreatheType = GameEnum.BreathType.None;
    public float BreathDelay = 3;
    public int FireAnimPower = 20;
    public V3 FireAnimOffset = new(0.01f, 0.02f, 0.1f);
    public V3 SwingAngle = new(5, 5, 2.5f);
    public V3 SwingSensitivity = new(0.8f, 0.8f, 0.5f);
    public float SwingBoostPosX = 5;
    public float JumpRisePos = 0.002f;
    public float JumpRiseRot = -0.2f;
    public float JumpGroundPos = -0.004f;
    public float JumpGroundRot = 2;

    public float ShootRecovery = 5;

    /// <summary>The widest spread from the hip, in tenths of a radian.</summary>
    public float MaxSpread = 1.5f;
    public float AimMaxSpread = 1.5f;

    // 1 is exact. Shots lower the accuracy towards its least value, rest raises it.
    public MinMaxValue HipAccuracy = new(0.5f, 0.85f);
    public MinMaxValue AimAccuracy = new(0.95f, 1);
    public V2 AccuracyDeltaByShoot = new(1.5f, 2);
    public V2 IncreaseAccByShoot = new(0.4f, 0.5f);
    public float AccuracyRateCrouch = 1.2f;

    /// <summary>Spread while running, dashing and aiming on the move.</summary>
    public V3 MoveSpread = new(0.2f, 0.4f, 0.05f);
    public float JumpSpread = 0.7f;
    public float MotionRate = 1;
}
