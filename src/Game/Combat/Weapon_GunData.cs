namespace LastCamp.Game.Combat;

/// <summary>The state and authored values of one gun.</summary>
public class Weapon_GunData : Component, IItemData
{
    public GameEnum.Weapon_GunType Weapon_GunType;
    public GameEnum.FireType FireType;
    public GameEnum.BreathType BreatheType;
    public ExcelData.GunWpItem Gundata = null!;
    public List<int> DamageDisRange = [];
    public int GunLinkType;
    public int CurrentMagzine;
    public int CurrentBackMagzine;
    public int FullMagzine;
    public float AimTime;
    public float ScopeAimTime;
    public float ReloadTime;
    public float BattleReloadTime;
    public float SpecialReloadTime;
    public float SwitchWeaponTime;
    public float BreathDelay;
    public float WalkSpeed = 1;
    public float RunSpeed = 1;
    public float DashSpeed = 1;
    public float HitPitch;
    public float SphereColRadius;
    public bool ArmTesting;
    public bool scopeAimTesting;
    public Node? HandIKTarget;

    Item? item;

    public void init(Item item) => this.item = item;
    public void doExcelDataCover() { }
    public void LoadDataFromRecord(string wpUrl) { }
    public bool hasItem() => item is not null;
    public GameEnum.ItemType getItemType() => item?.itemType ?? GameEnum.ItemType.Null;
    public int getItemId() => item?.ItemId ?? 0;
    public string getItemName() => item?.itemData.ItemName ?? "";
    public string getPath() => item?.poolname ?? "";
    public float getHeight() => item?.itemData.ItemHeight ?? 0;
    public int getItemCount() => 1;
    public void OnGround() { }
    public void OnPickUp() { }
    public void OnDrop() { }
    public int GetRealFullMagazine() => FullMagzine;
    public bool CanReload() => GetReloadCount() > 0;
    public int GetReloadCount() => Math.Min(CurrentBackMagzine, FullMagzine - CurrentMagzine);
    public void SetHandIKTarget(bool aiming) { }
}
