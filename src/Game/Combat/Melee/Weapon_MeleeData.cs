namespace LastCamp.Game.Combat;

/// <summary>The values of one melee weapon: what designers wrote for its model, and over it what the table says for its id.</summary>
public class Weapon_MeleeData : Component, IItemData
{
    /// <summary>What designers wrote for its model.</summary>
    public WeaponMelee_Serializable data = new();
    public int ItemId;
    public string Name = "";
    public bool onGround;

    ExcelData.MeleeWpItem? row;
    Weapon? weapon;

    public int Damage => row?.Damage ?? data.Damage;

    /// <summary>The model for the other hand; empty for a single weapon.</summary>
    public string subUrlPath => row?.SubModelUrl ?? "";

    public GameEnum.ItemType itemType => data.itemType;
    public GameEnum.Weapon_MeleeType Weapon_MeleeType => data.Weapon_MeleeType;
    public float DamageRange => data.DamageRange;
    public float AutoFindTagRange => data.AutoFindTagRange;
    public float SwitchWeaponTime => data.SwitchWeaponTime;
    public float MoveSpeedRate => data.MoveSpeedRate;
    public string NormalAttackActionLabel => data.NormalAttackActionLabel;
    public string NormalAirAttackActionLabel => data.NormalAirAttackActionLabel;
    public V3 SphereColCenter => data.SphereColCenter;
    public float SphereColRadius => data.SphereColRadius;
    public V3 BoxCenter => data.BoxCenter;
    public V3 BoxSize => data.BoxSize;

    public void init(Item items)
    {
        weapon = items as Weapon;
        ItemId = items.ItemId;
    }

    public void LoadDataFromRecord(string wpUrl)
    {
        Name = wpUrl[(wpUrl.LastIndexOf('/') + 1)..];
        if (DataManager.Instance?.WeaponMeleeDic.GetValueOrDefault(Name) is { } record)
            data = record;
        else
            DebugLog.LogError("No blade data for", Name);
        ItemId = weapon?.ItemId ?? ItemId;
        if (Node.Parent is null)
            onGround = true;
        doExcelDataCover();
    }

    public void doExcelDataCover()
    {
        row = ExcelData.MeleeWp.Find(ItemId);
        if (row is not null && weapon is not null)
            weapon.itemData.onGroundEffectId = row.OnGroundEffectId;
    }

    /// <summary>The model's path. Bare fists have no folder of their own.</summary>
    public string getPath()
    {
        bool known = Weapon_MeleeType is >= GameEnum.Weapon_MeleeType.Sword and <= GameEnum.Weapon_MeleeType.Warhammer;
        return $"Melee/{(known ? Weapon_MeleeType : "")}/{Name}";
    }

    public bool hasItem() => weapon is not null;
    public GameEnum.ItemType getItemType() => itemType;
    public int getItemId() => ItemId;
    public string getItemName() => Name;
    public int getItemCount() => 1;
    public float getHeight() => BoxSize.Y;
    public void OnPickUp() => onGround = false;
    public void OnDrop() { }
    public void OnGround() => onGround = true;

    protected override void OnDispose() => weapon = null;
}
