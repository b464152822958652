namespace LastCamp.Game.Objects;

// The attachments of a gun that is new in his hands.
public partial class Player
{
    /// <summary>Fits a new gun with attachments out of the bag.</summary>
    public void EquipBagSlot(Weapon? weapon)
    {
        if (weapon is not Gun { SlotSystem: { } slots } gun)
            return;
        List<Item?> bag = GetBagPart().itemBag;
        for (int i = 0; i < bag.Count; i++)
        {
            if (bag[i] is not Slot slot)
                continue;
            if (slots.GetSlotByType(slot.itemType) is { } worn && !slots.IsDefaultSlot(worn))
                continue;
            if (!BagPart.IsCanUseSlot(gun.getItemId(), slot.getItemId()))
                continue;
            slots.RemoveSlot(slot.itemType);
            slots.AddSlot(slot);
            bag[i] = null;
        }
    }

    /// <summary>Moves attachments from the gun that is given up to the new one; what does not fit is dropped.</summary>
    public void InheritSlot(Gun? newGun, Gun? oldGun)
    {
        if (newGun?.SlotSystem is not { } to || oldGun?.SlotSystem is not { } from)
            return;
        List<Item> left = from.RemoveAllSlot();
        for (int i = left.Count - 1; i >= 0; i--)
        {
            var slot = (Slot)left[i];
            Item? worn = to.GetSlotByType(slot.itemType);
            if (!BagPart.IsCanUseSlot(newGun.getItemId(), slot.getItemId()) || to.IsDefaultSlot(slot) || (worn is not null && !to.IsDefaultSlot(worn)))
                continue;
            to.RemoveSlotByType(slot.itemType);
            worn?.recycleSelf();
            to.AddSlot(slot);
            left.RemoveAt(i);
        }
        foreach (Item slot in left)
        {
            if (from.IsDefaultSlot(slot))
                slot.recycleSelf();
            else
                slot.DropItem();
        }
    }
}
