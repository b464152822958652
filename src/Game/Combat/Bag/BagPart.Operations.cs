namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>Does what the player has arranged on the bag's screen.</summary>
    public void HandleOperationEvent(int opType, int value1, int value2, int value3)
    {
        if (_char is not { } player)
            return;
        switch (opType)
        {
            case GameEnum.BagOperationType.EquipScope:
                if (!EquipScope(value1, value2))
                    return;
                break;
            case GameEnum.BagOperationType.RemoveScope:
                if (!RemoveScope(value1, value2))
                    return;
                break;
            case GameEnum.BagOperationType.ExchangeWeapon:
                player.weaponSystem.ExchangeWeapon12();
                break;
            case GameEnum.BagOperationType.ExchangeScope:
                ExchangeSlot(value1);
                break;
            case GameEnum.BagOperationType.ExchangeFragment:
                ExchangeFragments(value1, value2);
                return;
        }
        SortBag();
        Tell(SystemEvent.ON_UPDATE_BAG);
    }

    bool EquipScope(int itemPvpId, int weaponPos)
    {
        if (GetItemByPvpId(itemPvpId) is not { } item)
        {
            DebugLog.Log("The attachment to put on is no longer there");
            return false;
        }
        if (item is Slot slot && SlotsOf(weaponPos) is { } slots && !Swap(slots, slot))
            return false;
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_ACCESSORIES_CHANGE, weaponPos - 1, item.getItemId());
        return true;
    }

    /// <summary>Fits an attachment out of the bag; what was there takes its slot.</summary>
    bool Swap(SlotSystem slots, Slot slot)
    {
        Slot? fitted = slots.GetSlotByType(slot.itemType);
        if (!Takes(slots.OwnerWeapon, slot) || slots.IsOriginSlot(fitted))
            return false;
        slots.RemoveSlotByType(slot.itemType);
        slots.AddSlot(slot);
        bool ends = fitted is not null && BelongsTo(slots, fitted);
        itemBag[itemBag.IndexOf(slot)] = ends ? null : fitted;
        if (ends)
            fitted!.recycleSelf();
        if (slot.itemType == GameEnum.ItemType.Magazine)
            CheckFronMagazine();
        return true;
    }

    bool RemoveScope(int itemPvpId, int bagSlot)
    {
        if (ObjManager.Instance.GetItemByPvpId(itemPvpId) is not { } item)
        {
            DebugLog.Log("The attachment to take off is no longer there");
            return false;
        }
        if (item is Slot slot && (uint)bagSlot < (uint)itemBag.Count && itemBag[bagSlot] is null && FindFitted(slot) is { } slots)
        {
            Unfit(slots, slot);
            itemBag[bagSlot] = slot;
        }
        if (item.itemType == GameEnum.ItemType.Magazine)
            CheckFronMagazine();
        Tell(SystemEvent.ON_CHANGE_WEAPON_SLOT);
        return true;
    }

    /// <summary>Swaps the attachments of one kind between the two guns, if each can use what it gets.</summary>
    public void ExchangeSlot(int slotPvpId)
    {
        if (ObjManager.Instance.GetItemByPvpId(slotPvpId) is not { } item || GetGunList() is not [{ SlotSystem: { } one }, { SlotSystem: { } two }])
            return;
        GameEnum.ItemType kind = item.itemType;
        Slot? a = one.GetSlotByType(kind), b = two.GetSlotByType(kind);
        if (one.IsOriginSlot(a) || two.IsOriginSlot(b))
            return;
        bool aStays = a is not null && BelongsTo(one, a), bStays = b is not null && BelongsTo(two, b);
        if ((aStays && bStays) || !(bStays || b is null || Takes(tempGuns[0], b)) || !(aStays || a is null || Takes(tempGuns[1], a)))
            return;
        one.RemoveSlotByType(kind);
        two.RemoveSlotByType(kind);
        Move(a, aStays, two);
        Move(b, bStays, one);
        if (kind == GameEnum.ItemType.Magazine)
            CheckFronMagazine();
        if (kind != GameEnum.ItemType.Scope)
            return;
        one.EquipDefaultSlotByType(kind);
        two.EquipDefaultSlotByType(kind);
    }

    static void Move(Slot? slot, bool stays, SlotSystem to)
    {
        if (stays)
            slot!.recycleSelf();
        else if (slot is not null)
            to.AddSlot(slot);
    }

    void ExchangeFragments(int from, int to)
    {
        if ((uint)from < (uint)fragmentBag.Count && (uint)to < (uint)fragmentBag.Count)
            (fragmentBag[from], fragmentBag[to]) = (fragmentBag[to], fragmentBag[from]);
        Tell(SystemEvent.ON_BAG_UPDATE_FRAGMENT);
        UpdateOutsideItems();
    }
}
