namespace LastCamp.Game.Objects;

/// <summary>The state of an item: whose it is, where it lies, how many there are; for weapons also their own values.</summary>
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
    public bool defaultFull = true; // a gun that knows its pick-up radius already passes it on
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
        if (itemType == GameEnum.ItemType.Melee)
            weapon = Melee(item);
        else if (itemType == GameEnum.ItemType.Gun)
            weapon = Gun(item);
        item.isWeapon = itemType is GameEnum.ItemType.Melee or GameEnum.ItemType.Gun;
    }

    static Weapon_MeleeData Melee(Item item)
    {
        if (item.nodeTrans.Get<Weapon_MeleeData>() is { } known)
        {
            known.init(item);
            known.doExcelDataCover();
            return known;
        }
        var made = item.nodeTrans.Add<Weapon_MeleeData>();
        made.init(item);
        made.LoadDataFromRecord(item.poolname);
        return made;
    }

    Weapon_GunData Gun(Item item)
    {
        if (item.nodeTrans.Get<Weapon_GunData>() is { } known)
        {
            known.init(item);
            if (defaultFull)
                ColRadius = known.SphereColRadius;
            known.doExcelDataCover();
            return known;
        }
        var made = item.nodeTrans.Add<Weapon_GunData>();
        made.init(item);
        made.LoadDataFromRecord(item.poolname);
        ColRadius = made.SphereColRadius;
        return made;
    }
}
