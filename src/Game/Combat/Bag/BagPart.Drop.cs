/*
 * Removes a carried item from its place and puts it on the ground. SendDropItem only passes the
 * wish on as a key command; RemoveItem does the work, choosing the place by the kind of item. Perk
 * cards, Ravlen items and the Ravlen stone have places of their own, and everything else is looked
 * for in the bag, on the guns and among what is worn. DropItem notes the frame in dropedItems,
 * which the pick-up checks read.
 */
namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>Asks for an item to be dropped.</summary>
    public void SendDropItem(int itemPvpId) => _char?.GetCmdPart().On_KeyState(GameEnum.KeyInput.DropItem, 1, itemPvpId);

    /// <summary>Takes an item out of wherever it is carried and drops it. Other players' things are left alone.</summary>
    public void RemoveItem(Item item)
    {
        if (_char is null || item.getOwner() != _char)
        {
            DebugLog.LogWarning("Only its owner can drop a thing:", item.getItemPvpId(), item.getItemId());
            return;
        }
        if (item.itemIDType == GameEnum.ItemIDType.PerkCards)
        {
            if (!TakeOut(fragmentBag, item))
                return;
            DropItem(item);
            UpdateOutsideItems();
            EventCenter.sendForLua(SystemEvent.ON_BAG_UPDATE_FRAGMENT);
        }
        else if (item.itemType == GameEnum.ItemType.RavlenStonePic && TakeOut(ravlenBag, item))
        {
            DropItem(item);
            EndRavlenBuff(item);
            Tell(SystemEvent.ON_BAG_UPDATE_RAVLEN);
            UpdateRavlenSkill(false);
        }
        else if (item.itemType == GameEnum.ItemType.RavlenStone)
        {
            // Compared by reference, so another stone of the same kind leaves the carried one
            // alone.
            if (item != ravlenStone)
                return;
            ravlenStone = null;
            DropItem(item);
            if (NeedSendToLua())
                EventCenter.sendForLua(SystemEvent.ON_BAG_DROP_ITEM, false);
        }
        else
        {
            // A RavlenStonePic that was not in ravlenBag ends up here too. TryUnfit calls DropItem
            // itself, so only an item from the bag is dropped directly.
            if (TakeOut(item))
                DropItem(item);
            else if (!TryUnfit(item))
                TakeOff(item);
            if (item.itemType == GameEnum.ItemType.Bullet)
                UpdateWeaponBackMagazime();
            SortBag();
            UpdateFastUseItem();
            Tell(SystemEvent.ON_BAG_DROP_ITEM);
        }
    }

    /// <summary>What leaves the bag leaves the hand that holds it ready, too.</summary>
    bool TakeOut(Item item)
    {
        _char?.weaponSystem.LoseGrenade(item);
        return TakeOut(itemBag, item);
    }

    internal static bool TakeOut(List<Item?> bag, Item item)
    {
        int at = bag.IndexOf(item);
        if (at < 0)
            return false;
        // The place is emptied, not removed, so the list keeps its length and the other items
        // their indices; HasRoomFor counts a null as free.
        bag[at] = null;
        return true;
    }

    void TakeOff(Item item)
    {
        if (item == curBag)
            ChangeBag(null);
        else if (item == curHelmet)
            ChangeHelmet(null);
        else if (item == curArmor)
            ChangeArmor(null);
    }

    void EndRavlenBuff(Item item)
    {
        if (item is BattleItem { RavlenBuffID: not 0 and var buff })
            _char?.GetRavlenPart().RemoveRavlenBuffById(buff);
    }

    /// <summary>Drops an item and remembers when, so that it is not picked up again at once.</summary>
    public void DropItem(Item? item)
    {
        if (item is null)
            return;
        // Applies only while the item is still curArmor; once that field is cleared, this step is
        // skipped.
        if (item == curArmor)
            UpdateArmorItemValue(false);
        // Keyed by battle id, so a later drop overwrites the earlier frame. Dropped at frame 1000,
        // the item is refused by checkCanAutoPickUpItem up to frame 1899.
        dropedItems[item.getItemPvpId()] = Now;
        item.DropItem();
    }
}
