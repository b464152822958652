namespace LastCamp.Game.Combat;

/// <summary>One player's side of the shop that follows everybody through the battle.</summary>
[AutoRegistLua]
public sealed class SteryShopPart
{
    const int Refresh = 1;

    /// <summary>The item that prices are paid with.</summary>
    internal const int Coin = 300000001;

    const int RefreshPriceRow = 38;
    const int DropAngle = 40;
    const float GroundWithin = 3;

    /// <summary>At the buyer's feet: what lies farther away is out of his reach.</summary>
    const float Nearest = 0.4f, Farthest = 0.9f;

    /// <summary>Refreshes since the shop last offered a gun of the character's own kind.</summary>
    public int Count;

    /// <summary>Where the last bought item went.</summary>
    public V3 CreatPos;

    public V3 RandomPos;

    Character? _char;

    /// <summary>Begins a life: nothing of an earlier one, which may have been another player's, counts.</summary>
    public void Init(Character owner)
    {
        _char = owner;
        Count = 1;
        CreatPos = RandomPos = default;
    }

    public void BuyItem(int ItemID)
    {
        if (_char is { } buyer)
            buyer.GetCmdPart().On_KeyState(GameEnum.KeyInput.SpendBattleCoins, ItemID, buyer.charData.PvpId);
    }

    public void BuyRefresh() => BuyItem(Refresh);

    /// <summary>Decides a purchase.</summary>
    public void OnSpendBattleCoins(int itemID, int Pvpid)
    {
        if (_char is not { } buyer || Pvpid != buyer.charData.PvpId)
        {
            DebugLog.LogWarning("Somebody buys for another:", itemID, Pvpid);
            return;
        }
        if (SyncServerGameFrame.Instance is { } orders && BattleData.Instance.GetPlayerByPvpId(Pvpid) is { } info)
            Sell(orders, buyer, info, itemID);
    }

    static void Sell(SyncServerGameFrame orders, Character buyer, PlayerBattleInfo info, int itemID)
    {
        int pvpId = buyer.charData.PvpId;
        if (PriceOf(buyer.charData, itemID) is not { } price || info.battleCoinCount <= price)
        {
            orders.SpendSyncBattleCoin(itemID, pvpId, info.battleCoinCount, 1);
            return;
        }
        info.battleCoinCount -= price;
        orders.SpendSyncBattleCoin(itemID, pvpId, info.battleCoinCount, 0);
        info.AddUseItem(Coin, price);
        if (itemID > Refresh)
            info.AddBuyItem(itemID);
    }

    /// <summary>None for what is not on offer, or was sold already and comes only once.</summary>
    static int? PriceOf(CharData data, int itemID)
    {
        if (itemID == Refresh)
            return ExcelData.BattleConfig.Find(RefreshPriceRow) is { Para: [var price, ..] } ? (int)price : null;
        if (!data.SteryShopGun.Contains(itemID) && !data.SteryShopItem.Contains(itemID))
            return null;
        return ExcelData.StoreShoot.Find(itemID) is { } row && !(row.Repeat == 1 && data.SteryShopIsBuy.Contains(itemID)) ? row.Price : null;
    }

    /// <summary>Applies what was decided.</summary>
    public void BuyInfoCallBack(int itemID, int Pvpid, int isSucceed)
    {
        if (isSucceed != 0)
        {
            EventCenter.sendForLua(SystemEvent.ON_BUY_FILL);
            return;
        }
        if (_char is not { } buyer)
            return;
        if (itemID == Refresh)
        {
            buyer.charData.SteryShopIsBuy.Clear();
            _RefreshItem();
        }
        else
        {
            if (ExcelData.StoreShoot.Find(itemID) is { Repeat: 1 })
                buyer.charData.SteryShopIsBuy.Add(itemID);
            _CreatItem(itemID, Pvpid);
        }
        EventCenter.sendForLua(SystemEvent.ON_BUY_SHOP_ITEM, itemID);
    }

    /// <summary>A new offer.</summary>
    public void _RefreshItem()
    {
        if (_char is not { } buyer)
            return;
        Count++;
        SteryShopManager.Instance.RefreshShopItem(buyer.charData, Count);
        foreach (int gun in buyer.charData.SteryShopGun)
        {
            if (ExcelData.GunWp.Find(gun) is { } row && row.WeaponLink == buyer.charData.ExclusiveWeaponId)
                Count = 0;
        }
    }

    /// <summary>Drops a bought item beside the buyer.</summary>
    public void _CreatItem(int itemID, int Pvpid)
    {
        if (_char is not { } buyer || SyncServerGameFrame.Instance is not { } orders)
            return;
        FindPlace(buyer);
        orders.addCreatItem(GameSceneManager.Instance!.getItemPvpId(), itemID, CreatPos, SimMath.ReadEuler(buyer.nodeTrans.Rotation).Y, CountOf(itemID), 1,
            SteryShopManager.ShopEffect, Pvpid, 0);
    }

    static int CountOf(int itemID) => ExcelData.BattleItemRefresh.Find(itemID)?.RefreshNumber ?? 1;

    void FindPlace(Character buyer)
    {
        V3 chest = buyer.RuleBone(HumanBone.Chest);
        RandomPos = RandomDrop(buyer.nodeTrans, DropAngle, Nearest, Farthest, chest);
        int ground = LayerHelper.GetGroundLayerMask();
        CreatPos = PhysicsHelper.Linecast(chest, RandomPos, out Hit wall, ground) ? wall.Point : RandomPos;
        if (PhysicsHelper.Raycast(CreatPos, new V3(0, -1, 0), out Hit floor, GroundWithin, ground))
            CreatPos = floor.Point;
    }

    /// <summary>A point ahead of the node, at most so many degrees to either side.</summary>
    public V3 RandomDrop(Node node, float angle, float maxDistance, float minDistance, V3 BodyPos)
    {
        RandomSeed random = RandomSeed.inst;
        float turn = random.RandomMax(GameEnum.RandomType.Shop, -angle, angle);
        float distance = random.RandomMax(GameEnum.RandomType.Shop, minDistance, maxDistance);
        return BodyPos + SimMath.Normalize(SimMath.Rotate(SimMath.Turn(node.Up, turn), node.Forward)) * distance;
    }
}
