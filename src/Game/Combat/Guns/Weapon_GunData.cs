using System.Collections;

namespace LastCamp.Game.Combat;

/// <summary>
/// All numbers of one gun: first what designers wrote for its model, over it what the table says for its id, and with them the rounds
/// it holds now. Attachments and buffs come on top when the numbers are used.
/// </summary>
[AutoRegistLua]
public sealed partial class Weapon_GunData : Component, IItemData
{
    /// <summary>What designers wrote for its model. A gun without a record handles like a plain one.</summary>
    public WeaponGun_Serializable data = new();

    /// <summary>The table row; null for a gun that is in no table.</summary>
    public ExcelData.GunWpItem? Gundata;
    public ExcelData.WeaponSlotItem? WeaponSlotItem;

    public Weapon? weapon;
    public int ItemId;
    public string Name = "";
    public string UrlPath = "";
    public bool onGround;
    public bool dontClearDecals;

    // Some attachments change the next four.
    public GameEnum.FireType FireType = GameEnum.FireType.AUTO;

    /// <summary>Seconds from shot to shot, or from burst to burst.</summary>
    public float FireRate = 0.0857f;

    /// <summary>Seconds between the rounds of a burst.</summary>
    public float FireInterval;
    public float RecoilRatePitch = 1;

    public List<V2> recoilList = [];

    public int CurrentMagzine;

    /// <summary>Rounds in reserve. In battle royale it mirrors what the bag holds.</summary>
    public int CurrentBackMagzine;
    public int FullMagzine = 30;
    public int BackMagzine = 120;

    /// <summary>Rounds more that the holder's buffs put into the magazine.</summary>
    public int Player_FullMagzine;

    public Node? muzzleTrans;
    public Node? shellTrans;
    public SphereCollider? interactiveRadius;
    public BoxCollider? col;

    // For the hands
    public Node? HandIKTarget;
    public Node? AimReference;
    public bool ArmTesting;
    public bool scopeAimTesting;
    public bool isLeftWeapon;
    public bool alignRightUpperArmToAim = true;
    public bool useIkOnRun = true;
    public bool useIkOnDash = true;
    public bool disableIkOnShot;

    // Damage factors of the parts of a body
    public float HeadDmg => Gundata?.HeadDmg ?? 1;
    public float ArmDmg => Gundata?.ArmDmg ?? 1;
    public float ChestDmg => Gundata?.ChestDmg ?? 1;
    public float StomachDmg => Gundata?.StomachDmg ?? 1;
    public float LegDmg => Gundata?.LegDmg ?? 1;

    /// <summary>Where the bands of distance begin and end; one entry more than there are bands.</summary>
    public int[] DamageDisRange => Gundata?.WeaponDmgRange ?? [];
    public int[] DamageRange => Gundata?.WeaponDamage ?? [];

    public int FireCount => Gundata?.FireCount ?? 0;
    public float AimTime => Gundata?.IronAimTime ?? 0.1f;
    public float ScopeAimTime => Gundata?.ScopeAimTime ?? 0.3f;

    // Factors on the holder's speeds
    public float WalkSpeed => Gundata?.AimSpeed ?? 0;
    public float RunSpeed => Gundata?.RunSpeed ?? 0;
    public float DashSpeed => Gundata?.DashSpeed ?? 0;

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
        AimReference = null;
        HandIKTarget = null;
    }
}
