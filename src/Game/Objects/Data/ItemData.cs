namespace LastCamp.Game.Objects;

/// <summary>The state of an item: whose it is, where it lies, how many there are; for weapons also their own values.</summary>
[AutoRegistLua]
public sealed class ItemData : ObjData
{
    public int ItemId;
    public int ItemPvpId; // battle id; 0 is not registered
    public string ItemName = "";
    public float ItemHeight = 0.5f;
    public int ItemCount = 1;
    public GameEnum.ItemQuality itemQuality;
    public int onGroundEffectId;
    public GameEnum.ItemType itemType;
    public bool ItemOnHand;
    public bool ItemOnBag;
    public bool isOnGround;
    public bool defaultFull = true; // a gun comes with its magazine full
    public float ColRadius = 2;

    Item? item;
    IItemData? weapon;

    public override void init(ObjBase obj)
    {
        item = obj as Item;
        this.obj = obj;
        ItemId = item?.ItemId ?? 0;
        reSet();
        initItemData();
    }

    public override void reSet()
    {
        onGroundEffectId = 0;
        ItemOnHand = ItemOnBag = false;
        isOnGround = true;
        defaultFull = true;
        ItemCount = 1;
        base.reSet();
    }

    public Weapon_GunData? getGunData() => weapon as Weapon_GunData;
    public Weapon_MeleeData? getMeleeData() => weapon as Weapon_MeleeData;
    public int getItemCount() => weapon?.getItemCount() ?? ItemCount;
    public void setItemCount(int count) => ItemCount = count;
    public GameEnum.ItemType getItemType() => itemType;
    public int getItemId() => ItemId;
    public string getItemName() => ItemName;
    public float getHeight() => ItemHeight;

    /// <summary>Its owner has it in his hand, or else somewhere on him.</summary>
    internal void Carry(bool inHand) => (ItemOnHand, ItemOnBag) = (inHand, !inHand);

    public void OnGround()
    {
        isOnGround = true;
        weapon?.OnGround();
    }

    public void OnPickUp()
    {
        isOnGround = false;
        weapon?.OnPickUp();
    }

    public void OnDrop() => weapon?.OnDrop();

    protected override void OnDispose()
    {
        item = null;
        weapon = null;
        base.OnDispose();
    }

    void initItemData()
    {
        if (item is null)
            return;
        item.isWeapon = itemType is GameEnum.ItemType.Melee or GameEnum.ItemType.Gun;
        if (itemType == GameEnum.ItemType.Melee)
            weapon = ValuesOf<Weapon_MeleeData>(item);
        else if (itemType == GameEnum.ItemType.Gun)
            weapon = ValuesOf<Weapon_GunData>(item);
        if (getGunData() is { } gun)
            ColRadius = gun.SphereColRadius;
    }

    /// <summary>A weapon's node has them from its first use on.</summary>
    static T ValuesOf<T>(Item item) where T : Component, IItemData, new()
    {
        T? known = item.nodeTrans.Get<T>();
        T values = known ?? item.nodeTrans.Add<T>();
        values.init(item);
        if (known is null)
            values.LoadDataFromRecord(item.poolname);
        else
            values.doExcelDataCover();
        return values;
    }
}
