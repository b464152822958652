using System.Collections;

namespace LastCamp.Game.Combat;

/// <summary>
/// All numbers of one gun: first what designers wrote for its model, over it what the table says for its id, and with them the rounds
/// it holds now. Attachments and buffs come on top when the numbers are used.
/// </summary>
public sealed partial class Weapon_GunData : Component, IItemData
{
    public WeaponGun_Serializable? data;
    public ExcelData.WeaponSlotItem? WeaponSlotItem;

    /// <summary>The table row; null for a gun that is in no table.</summary>
    public ExcelData.GunWpItem? Gundata;

    public int CurrentMagzine;

    /// <summary>Rounds in reserve. In battle royale it mirrors what the bag holds.</summary>
    public int CurrentBackMagzine;

    public string UrlPath = "";
    public bool onGround;
    public bool dontClearDecals;
    public int ItemId;
    public string Name = "";
    public GameEnum.ItemType itemType = GameEnum.ItemType.Gun;
    public GameEnum.GunNameLink GunLinkType = GameEnum.GunNameLink.M4A4;
    public GameEnum.Weapon_GunType Weapon_GunType = GameEnum.Weapon_GunType.AR;
    public GameEnum.FireType FireType = GameEnum.FireType.AUTO;
    public bool hasPlug;

    // Damage factors of the parts of a body
    public float HeadDmg = 1;
    public float ArmDmg = 1;
    public float ChestDmg = 1;
    public float StomachDmg = 1;
    public float LegDmg = 1;

    public float BulletSpeed = 880;
    public float SwitchWeaponTime = 0.5f;
    public int FullMagzine = 30;

    /// <summary>Rounds more that the holder's buffs put into the magazine.</summary>
    public int Player_FullMagzine;

    public int BackMagzine = 120;
    public float ReloadTime = 2.1f;
    public float BattleReloadTime = 1.9f;
    public float SpecialReloadTime;
    public int BulletNum = 1;

    /// <summary>Seconds from shot to shot, or from burst to burst.</summary>
    public float FireRate = 0.0857f;

    public int FireCount;
    public float FireInterval;

    // Factors on the holder's speeds
    public float WalkSpeed;
    public float RunSpeed;
    public float DashSpeed;

    /// <summary>Where the bands of distance begin and end; one entry more than there are bands.</summary>
    public int[] DamageDisRange = [];

    public int[] DamageRange = [];
    public bool ArmTesting;
    public float AimTime = 0.1f;
    public string CrossHairName = "dian";
    public float ScopeAimTime = 0.3f;
    public bool scopeAimTesting;

    public V3 scopeArmFPSPosOffsetAim = new(0, -0.1275f, 0.241f);
    public V3 scopeArmFPSRotOffsetAim = new(0, 180, 0);
    public V3 redDotArmFPSPosOffsetAim;
    public V3 redDotArmFPSRotOffsetAim;
    public V3 holoArmFPSPosOffsetAim;
    public V3 holoArmFPSRotOffsetAim;

    public List<V2> recoilList = [];
    public float RecoilRateYaw = 1;
    public float RecoilRatePitch = 1;
    public string Yaw_params = "";
    public string Pitch_params = "";
    public float RecoilApplySpeed = 20;
    public MinMaxValue RecoilRecoverTime = new(0.1f, 0.5f);
    public float RecoilRecoverSpeed = 30;
    public V2 RollAngle = new(0.6f, 0.4f);
    public V2 RollAngleTime = new(0.06f, 0.04f);
    public float HitPitch = 0.5f;
    public int MaxPitchShotFire = 25;

    public V3 scopeAimPos;
    public V3 scopeRedDotAimPos;
    public V3 scopeHoloLensAimPos;
    public V3 scope2xAimPos;
    public V3 scope3xAimPos;
    public V3 scope4xAimPos;

    public V3 muzzlePos;
    public Node? muzzleTrans;
    public V3 shellPos;
    public Node? shellTrans;
    public SphereCollider? interactiveRadius;
    public V3 SphereColCenter;
    public float SphereColRadius = 1.5f;
    public BoxCollider? col;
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
    public float MaxSpread = 1.5f;
    public float AimMaxSpread = 1.5f;
    public MinMaxValue HipAccuracy = new(0.5f, 0.85f);
    public MinMaxValue AimAccuracy = new(0.95f, 1);
    public V2 AccuracyDeltaByShoot = new(1.5f, 2);
    public V2 IncreaseAccByShoot = new(0.4f, 0.5f);
    public float AccuracyRateCrouch = 1.2f;
    public V3 MoveSpread = new(0.2f, 0.4f, 0.05f);
    public float JumpSpread = 0.7f;
    public float MotionRate = 1;

    public Node? HandIKTarget;
    public V3 FireHandIKPosition;
    public V3 FireHandIKRotation;
    public Node? AimReference;
    public V3 AimRefLocalPosition;
    public bool isLeftWeapon;
    public bool alignRightUpperArmToAim = true;
    public bool useIkOnRun = true;
    public bool useIkOnDash = true;
    public bool disableIkOnShot;

    public Weapon? weapon;

    public void init(Item items)
    {
        weapon = items as Weapon;
        ItemId = items.ItemId;
    }

    public Weapon? GetWeapon() => weapon;
    public bool hasItem() => weapon is not null;
    public GameEnum.ItemType getItemType() => itemType;
    public int getItemId() => ItemId;
    public string getItemName() => Name;
    public int getItemCount() => CurrentMagzine;
    public float getHeight() => BoxSize.Y;
    public void OnPickUp() => onGround = false;
    public void OnDrop() { }
    public void OnGround() => onGround = true;

    /// <summary>The model's path; the folder is that of its class.</summary>
    public string getPath()
    {
        bool known = Weapon_GunType is >= GameEnum.Weapon_GunType.AR and <= GameEnum.Weapon_GunType.Pistol;
        return UrlPath = $"Gun/{(known ? Weapon_GunType : "")}/{Name}/{Name}";
    }

    /// <summary>Gives the node a sphere by which a player in a test map can find the gun.</summary>
    public IEnumerator CreateActiveRadius()
    {
        yield return new Wait(0.5f);
        interactiveRadius = Node.Get<SphereCollider>() ?? Node.Add<SphereCollider>();
        interactiveRadius.IsTrigger = true;
        interactiveRadius.Center = SphereColCenter;
        interactiveRadius.Radius = SphereColRadius;
        onGround = true;
    }

    protected override void OnDispose()
    {
        weapon = null;
        WeaponSlotItem = null;
        Gundata = null;
        data = null;
        AimReference = null;
        HandIKTarget = null;
    }
}
