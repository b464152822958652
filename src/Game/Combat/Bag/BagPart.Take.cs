namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>Puts what was picked up where it belongs. What finds no place stays on the ground for others.</summary>
    public void takeItem(Item item, bool isAutoPickUp)
    {
        if (_char is not { } player)
            return;
        if (item.itemData == null || item is BattleItem { batItemData: null } and not Grenade)
        {
            DebugLog.Log("The thing to pick up is no longer there");
            return;
        }
        if (itemBag.Contains(item))
        {
            DebugLog.LogError("Already in the bag:", item.getItemId());
            return;
        }
        ScorePickUp(player, item);

        int id = item.getItemId(), pvpId = item.getItemPvpId(), count = item.getItemCount();
        int taken;
        switch (item)
        {
            case { itemIDType: GameEnum.ItemIDType.PerkCards }:
                TakeCard(player, item);
                return;
            case { itemType: GameEnum.ItemType.RavlenStone }:
                TakeStone(player, item);
                taken = count;
                break;
            case { itemType: GameEnum.ItemType.RavlenCoin }:
                TakeCoins(player, count);
                item.Dead();
                taken = count;
                break;
            case { itemType: GameEnum.ItemType.Bag }:
                ChangeBag(item);
                taken = count;
                break;
            default:
                taken = TryEquipItem(item) ? count : Store(player, item);
                break;
        }
        SortBag();
        if (item.itemType == GameEnum.ItemType.Bullet)
            UpdateWeaponBackMagazime();
        else
            UpdateFastUseItem();
        if (taken < 1)
            return;
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_BAG_TAKE_ITEM, id, pvpId);
        // The count of armour is what it can still take.
        player.Info?.AddPickUpItem(id, item.itemType == GameEnum.ItemType.Armor ? 1 : taken);
    }

    /// <summary>The first of each kind scores.</summary>
    static void ScorePickUp(Player player, Item item)
    {
        if (GameSettings.IsServerPort && player.Info is { } info && item.BattleItemRefreshData() is { } row && !info.pickUpItems.ContainsKey(item.getItemId()))
            info.PickUpScore += row.Score;
    }

    void TakeCard(Player player, Item card)
    {
        // Two commands for the same card may come in one frame.
        if (fragmentBag.Contains(card))
            return;
        int free = fragmentBag.IndexOf(null);
        if (free >= 0)
        {
            fragmentBag[free] = card;
            card.OnPickUp(player);
        }
        else
        {
            DebugLog.Log("The bag is full of upgrade pieces");
            // The server has promised it to this player; now anybody may have it again.
            card.serverSetOwnerFirst(null);
        }
        UpdateOutsideItems();
        Tell(SystemEvent.ON_BAG_UPDATE_FRAGMENT);
    }

    void TakeStone(Player player, Item stones)
    {
        if (ravlenStone is { } held && held != stones)
        {
            held.itemData.ItemCount += stones.getItemCount();
            stones.Dead();
            return;
        }
        ravlenStone = stones;
        stones.OnPickUp(player);
    }

    static void TakeCoins(Player player, int count)
    {
        if (player.Info is { } info)
            SyncServerGameFrame.Instance?.addSyncBattleCoin(info.PvpId, info.battleCoinCount + (int)MathF.Ceiling((player.charData.MoreIconBuff / 10000f + 1) * count), 0);
    }

    /// <summary>Fills up stacks of the same, then takes a slot for the rest. Returns how many found a place.</summary>
    int Store(Player player, Item item)
    {
        int count = item.getItemCount(), rest = count;
        if (item is BattleItem stack)
        {
            int limit = stack.maxCount + player.charData.GetItemExtraCapacity(item.getItemId());
            for (int i = 0; i < itemBag.Count && rest > 0; i++)
            {
                if (itemBag[i] is not BattleItem held || held.getItemId() != item.getItemId())
                    continue;
                int moved = Math.Min(rest, Math.Max(0, limit - held.itemCount));
                held.itemCount += moved;
                rest -= moved;
            }
            stack.itemCount = rest;
            if (rest < 1)
            {
                item.Dead();
                return count;
            }
        }
        int free = itemBag.IndexOf(null);
        if (free >= 0)
        {
            itemBag[free] = item;
            if (item.itemType == GameEnum.ItemType.RavlenStonePic)
                UpdateRavlenSkillIsFull(item);
            item.OnPickUp(player);
            return count;
        }
        if (rest == count)
            DebugLog.LogWarning($"{item.getItemName()} doesn't go into the bag: number {item.getItemPvpId()}, item {item.getItemId()}, count {count}, things in the bag {itemBag.Count}");
        item.serverSetOwnerFirst(null);
        item.OnGround();
        return count - rest;
    }
}
