namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>Logic frames for which a player's own drop is not picked up by itself.</summary>
    const int OwnDropFrames = 900;

    /// <summary>Logic frames between two tries for the same item.</summary>
    internal const int FramesBetweenTries = 14;

    bool WantsStones => _char is { charData: { } data } && (data.RavlenStoneAtkBuff > 0 || data.AngerCur < data.AngerMax);

    /// <summary>Whether the item has a place.</summary>
    public bool CanPickUp(Item item)
    {
        switch (item)
        {
            case { itemType: GameEnum.ItemType.RavlenCoin or GameEnum.ItemType.Armor or GameEnum.ItemType.Bag or GameEnum.ItemType.Helmet }:
                return true;
            case { itemIDType: GameEnum.ItemIDType.PerkCards }:
                return fragmentBag.Contains(null);
            case { itemType: GameEnum.ItemType.RavlenStone }:
                return WantsStones;
            case { itemType: GameEnum.ItemType.RavlenStonePic } when CanEquipRavlenItem():
                return true;
            default:
                return HasRoom(item) || (item.itemIDType == GameEnum.ItemIDType.Mountings && IsBetterThanFitted(item));
        }
    }

    /// <summary>Something to wear that would change nothing, or make it worse. Armour is worth what it can still take.</summary>
    internal bool WearsAsGood(Item item) => item.itemType == GameEnum.ItemType.Armor
        ? curArmor is not null && item.getItemCount() <= _char?.charData.ShieldCur
        : BettersWorn(item) == false;

    bool HasRoom(Item item) => HasRoomFor(item.getItemId());

    /// <summary>A free slot, or a stack of the same that is not full.</summary>
    public bool HasRoomFor(int itemId)
    {
        foreach (Item? held in itemBag)
        {
            if (held is null)
                return true;
            if (held.getItemId() != itemId || held is not BattleItem stack)
                continue;
            if (stack.itemData == null || (stack.batItemData is null && stack is not Grenade))
                DebugLog.LogError("A thing in the bag has no data:", stack.getItemName(), stack.itemData == null, stack.batItemData is null, itemId);
            else if (stack.itemCount < stack.maxCount)
                return true;
        }
        return false;
    }

    /// <summary>The battle may not have answered yet.</summary>
    internal static bool IsAskedFor(Item item) => item.TryTikeFrame >= 1 && Now - item.TryTikeFrame <= FramesBetweenTries;

    /// <summary>He has dropped it a while ago at most, so he doesn't want it.</summary>
    /// <param name="drops">The frame of each drop, by battle id.</param>
    internal static bool IsOwnDrop(IDictionary<int, int> drops, Item item, int frames = OwnDropFrames) =>
        drops.TryGetValue(item.getItemPvpId(), out int droppedAt) && Now - droppedAt < frames;

    /// <summary>Whether a player who walks over the item takes it without asking.</summary>
    public bool checkCanAutoPickUpItem(Item? item)
    {
        if (item is null || item.itemData == null)
            return false;
        if (IsAskedFor(item))
            return false;
        if (IsOwnDrop(dropedItems, item))
            return false;
        if (MoreThanAutoPickCount(item))
            return false;
        if (item.itemIDType == GameEnum.ItemIDType.PerkCards)
            return fragmentBag.Contains(null);
        if (item.itemIDType == GameEnum.ItemIDType.Mountings)
            return WantsAttachment(item);
        return item.itemType switch
        {
            GameEnum.ItemType.RavlenCoin => true,
            GameEnum.ItemType.RavlenStone => WantsStones,
            GameEnum.ItemType.Bullet => FitsAGun(item) && HasRoom(item),
            _ => BettersWorn(item) ?? HasRoom(item),
        };
    }

    /// <summary>Whether something to wear is better than what is worn; nothing for all else.</summary>
    bool? BettersWorn(Item item) => item.itemType switch
    {
        GameEnum.ItemType.Armor => IsBetter(item, curArmor),
        GameEnum.ItemType.Bag => IsBetter(item, curBag),
        GameEnum.ItemType.Helmet => IsBetter(item, curHelmet),
        _ => null,
    };

    static bool IsBetter(Item item, Item? worn) => worn is null || worn.itemData.itemQuality < item.itemData.itemQuality;

    bool FitsAGun(Item rounds)
    {
        foreach (Gun? gun in GetGunList())
        {
            if (gun is not null && IsCanUseBullet(gun.getItemId(), rounds.getItemId()))
                return true;
        }
        return false;
    }

    /// <summary>The player has as many of these as the settings want; bots follow the table.</summary>
    public bool MoreThanAutoPickCount(Item item)
    {
        if (_char is not { } player)
            return false;
        int id = item.getItemId(), limit = 1;
        if (player.charData.Is_AI)
        {
            if (item is BattleItem)
                limit = item.BattleItemRefreshData()?.AIAutoPickUpCount ?? 1;
        }
        else if (InputSetting.Instance.autoPickUpCountMap.TryGetValue(id, out int wanted))
        {
            limit = wanted > 0 ? wanted + player.charData.GetItemExtraCapacity(id) : wanted;
        }
        return limit >= 0 && GetItemCount(id) >= limit;
    }
}
