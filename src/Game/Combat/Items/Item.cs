namespace LastCamp.Game.Combat;

/// <summary>
/// Something that can be picked up: it lies on the ground or in a box, or a player has it in the bag, on the body or in a hand.
/// Only whoever decides the battle ends, times out or hands out an item; everybody else waits to be told.
/// </summary>
[AutoRegistLua]
public partial class Item : ActionObj, ILinkJudgePart
{
    public int ItemId;
    public GameEnum.ItemType itemType;
    public GameEnum.ItemIDType itemIDType;
    public bool isWeapon;
    public Player? ownerPlayer;
    public IBoxItemList? ownerBox;
    public ItemData itemData = null!;

    /// <summary>The logic frame in which a player last asked for it by itself; 0 for never.</summary>
    public int TryTikeFrame;

    /// <summary>Filed in one of the map's trees, where players look for loot.</summary>
    public bool isInQuad => Tree?.TryGetRect(this, out _) == true;

    EffectBase? onGroundEffect;
    LinkJudgePart? linkJudgePart;

    public Item() => charType = GameEnum.ObjType.Item;

    /// <summary>The glow it has on the ground; 0 for none.</summary>
    public int onGroundEffectId
    {
        get => itemData.onGroundEffectId;
        set => itemData.onGroundEffectId = value;
    }

    protected static bool InBattleRoyale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    /// <summary>This program decides what becomes of items.</summary>
    protected static bool Decides => !GameSettings.isMultiplayer || GameSettings.IsServerPort;

    public override void initData()
    {
        if (itemData == null)
            itemData = dataNode.Add<ItemData>();
        objData = itemData;
        itemData.itemType = itemType;
        Elayer = ELayer.Item;
        resetInQuad();
        base.initData();
        MovePart move = GetMovePart();
        move.faceToRotation = false;
        move.useGravityPower = false;
        Act(nameof(ItemDefault));
        itemIDType = GetItemIDTypeByItemType(itemType);
    }

    public LinkJudgePart GetLinkJudgePart()
    {
        if (linkJudgePart is null)
        {
            linkJudgePart = new LinkJudgePart();
            linkJudgePart.Init(this, Ending);
        }
        return linkJudgePart;
    }

    public virtual int getItemId() => itemData != null ? itemData.ItemId : ItemId;
    public int getItemPvpId() => itemData != null ? itemData.ItemPvpId : -1;
    public int getItemCount() => itemData != null ? itemData.getItemCount() : 0;
    public string? getItemName() => itemData != null ? itemData.ItemName : null;
    public GameEnum.ItemType getItemType() => itemType;
    public Player? getOwner() => ownerPlayer;
    public bool hasOwner() => ownerPlayer is not null;
    public bool hasBoxOwner() => ownerBox is not null;
    public IBoxItemList? getBoxOwner() => ownerBox;

    /// <summary>Promises the item to a player before everybody is told, so that nobody else gets it in the same frame.</summary>
    public void serverSetOwnerFirst(Player? player) => ownerPlayer = player;

    public ExcelData.BattleItemRefreshItem? BattleItemRefreshData() => ExcelData.BattleItemRefresh.Find(ItemId);

    /// <summary>What is picked up first, and comes first in the bag.</summary>
    public int PickupPriority() => BattleItemRefreshData()?.PickupPriority ?? 1;

    public bool chkCanPickUp() => ownerPlayer is null && LiesThere;
    public bool chkCanEquip(Player player) => (ownerPlayer is null || ownerPlayer == player) && LiesThere;

    bool LiesThere => !isDead && !isRecycleState && itemData != null && itemData is { ItemOnHand: false, isOnGround: true } && nodeTrans != null;

    public override void Update()
    {
        base.Update();
        linkJudgePart?.SynUpdate();
    }

    public override void LateUpdate() => linkJudgePart?.LateUpdate();

    public override void Dead()
    {
        if (getItemPvpId() == 0)
            recycleSelf();
        else
            SyncServerGameFrame.Instance?.addItemDead(getItemPvpId(), getItemId());
    }

    /// <summary>Tells the clients where the item is and what it holds.</summary>
    public void ServerSyncSend()
    {
        if (itemData != null)
            SyncServerGameFrame.Instance?.addSyncItemCmd(itemData.ItemPvpId);
    }

    /// <summary>The two numbers of its content that travel.</summary>
    internal virtual (int First, int Second) Holds => default;

    /// <summary>Turns the item into a better one on every peer.</summary>
    public void SyncUpgrade(int newItemId) => SyncServerGameFrame.Instance?.addSyncUpgradeCmd(getItemPvpId(), newItemId);

    public void ItemUpgrade(int newItemId)
    {
        if (ExcelData.BattleItem.Find(newItemId) is not { } row)
        {
            DebugLog.LogError("ItemUpgrade", newItemId);
            return;
        }
        ItemId = itemData.ItemId = newItemId;
        itemData.itemQuality = (GameEnum.ItemQuality)row.Quality;
        OnUpgraded(row);
        removeViewObj();
        if (row.ModelUrl.Length > 0)
            initView(row.ModelUrl);
        if (ownerPlayer is not { } owner)
            return;
        int pvpId = owner.charData.PvpId;
        if (CameraManager.Instance?.targetCamp != owner.charData.camp)
        {
            EventCenter.sendForLua(SystemEvent.ON_OTHER_ARMOR_CHANGE, pvpId);
            return;
        }
        EventCenter.sendForLua(SystemEvent.ON_TEAMMATE_CHANGE_ARMOR, pvpId);
        if (owner.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_ARMOR_CHANGED, pvpId);
    }

    protected virtual void OnUpgraded(ExcelData.BattleItemItem row) { }

    public override void onGet()
    {
        base.onGet();
        TryTikeFrame = 0;
    }

    public override void onRecycle()
    {
        TryTikeFrame = 0;
        resetInQuad();
        if (itemData != null)
        {
            OrderedDictionary<int, Item> filed = ObjManager.Instance.ItemDic;
            if (itemData.ItemPvpId != 0 && filed.GetValueOrDefault(itemData.ItemPvpId) == this)
                filed.Remove(itemData.ItemPvpId);
            itemData.ItemOnHand = false;
            OnDrop();
        }
        ownerPlayer = null;
        LeaveBox();
        linkJudgePart?.Init(this, Ending);
        ClearOnGroundEffect();
        delToUpdateList();
        base.onRecycle();
    }

    public override void onRelease()
    {
        linkJudgePart?.Release();
        linkJudgePart = null;
        ClearOnGroundEffect();
        TryTikeFrame = 0;
        ownerPlayer = null;
        ownerBox = null;
        itemData = null!;
        base.onRelease();
    }

    public static GameEnum.ItemIDType GetItemIDTypeByItemType(GameEnum.ItemType type) => type switch
    {
        GameEnum.ItemType.Melee or GameEnum.ItemType.Gun => GameEnum.ItemIDType.Weapon,
        GameEnum.ItemType.Slot or >= GameEnum.ItemType.Muzzle and <= GameEnum.ItemType.Perk => GameEnum.ItemIDType.Mountings,
        GameEnum.ItemType.Grenade => GameEnum.ItemIDType.Ammunition,
        GameEnum.ItemType.Muzzle_Perk_Cards or GameEnum.ItemType.Barrel_Perk_Cards or GameEnum.ItemType.Stock_Perk_Cards
            or GameEnum.ItemType.Underbarrel_Perk_Cards or GameEnum.ItemType.Reargrip_Perk_Cards
            or GameEnum.ItemType.Gun_Perk_Cards => GameEnum.ItemIDType.PerkCards,
        GameEnum.ItemType.Armor or GameEnum.ItemType.Bag or GameEnum.ItemType.Helmet => GameEnum.ItemIDType.Equip,
        GameEnum.ItemType.Bullet => GameEnum.ItemIDType.Bullet,
        GameEnum.ItemType.RavlenCoin or GameEnum.ItemType.Drug_Armoring or GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Hook
            or GameEnum.ItemType.Wormhole or GameEnum.ItemType.Unlimit => GameEnum.ItemIDType.Consumables,
        _ => GameEnum.ItemIDType.NONE,
    };
}
