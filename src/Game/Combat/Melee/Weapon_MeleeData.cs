namespace LastCamp.Game.Combat;

/// <summary>The values of one melee weapon: what designers wrote for its model, and over it what the table says for its id.</summary>
public class Weapon_MeleeData : Component, IItemData
{
    public int ItemId;
    public string Name = "";
    public GameEnum.ItemType itemType = GameEnum.ItemType.Melee;
    public GameEnum.Weapon_MeleeType Weapon_MeleeType = GameEnum.Weapon_MeleeType.Sword;
    public float DamageRange = 6;
    public float AutoFindTagRange = 10;
    public float SwitchWeaponTime = 0.5f;
    public int Damage = 40;
    public float MoveSpeedRate = 1;

    /// <summary>The action that the fire button starts on the ground.</summary>
    public string NormalAttackActionLabel = "Attack_Sword_01";
    public string NormalAirAttackActionLabel = "AirAttack_Sword_01";
    public V3 SphereColCenter;
    public float SphereColRadius = 1;
    public V3 BoxCenter;
    public V3 BoxSize = new(0.2f, 0.2f, 0.2f);

    /// <summary>The model for the other hand; empty for a single weapon.</summary>
    public string subUrlPath = "";
    public bool onGround;

    Weapon? weapon;

    public void init(Item items)
    {
        weapon = items as Weapon;
        ItemId = items.ItemId;
    }

    /// <summary>Finds the record of a model by the last part of its path.</summary>
    public void LoadDataFromRecord(string wpUrl)
    {
        Name = wpUrl[(wpUrl.LastIndexOf('/') + 1)..];
        if (DataManager.Instance?.WeaponMeleeDic.GetValueOrDefault(Name) is { } record)
            Take(record);
        else
            DebugLog.LogError("melee weapon without a record", Name);
        ItemId = weapon?.ItemId ?? ItemId;
        doExcelDataCover();
    }

    public void doExcelDataCover()
    {
        if (ExcelData.MeleeWp.Find(ItemId) is not { } row)
            return;
        Damage = row.Damage;
        subUrlPath = row.SubModelUrl;
        if (weapon is not null)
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

    void Take(WeaponMelee_Serializable record)
    {
        itemType = record.itemType;
        Weapon_MeleeType = record.Weapon_MeleeType;
        DamageRange = record.DamageRange;
        AutoFindTagRange = record.AutoFindTagRange;
        SwitchWeaponTime = record.SwitchWeaponTime;
        Damage = record.Damage;
        MoveSpeedRate = record.MoveSpeedRate;
        NormalAttackActionLabel = record.NormalAttackActionLabel;
        NormalAirAttackActionLabel = record.NormalAirAttackActionLabel;
        SphereColCenter = record.SphereColCenter;
        SphereColRadius = record.SphereColRadius;
        BoxCenter = record.BoxCenter;
        BoxSize = record.BoxSize;
        if (Node.Parent is null)
            onGround = true;
    }
}
