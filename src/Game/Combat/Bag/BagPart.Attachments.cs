namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>
    /// A better attachment takes the place of a worse one. Among several players everybody must do the same, whatever the settings of a
    /// device; there the setting only decides what is picked up by itself.
    /// </summary>
    static bool ReplacesFitted => GameSettings.isMultiplayer || InputSetting.Instance.NeedReplaceHighSlot;

    /// <summary>Whether the gun has a place for this attachment.</summary>
    public static bool IsCanUseSlot(int weaponId, int scopeId)
    {
        if (ExcelData.BrWeaponSlot.Find(weaponId) is not { } row || ExcelData.SlotProperties.Find(scopeId) is not { } slot)
            return false;
        int[] fitting = (GameEnum.ItemType)slot.SlotType switch
        {
            GameEnum.ItemType.Muzzle => row.Muzzle,
            GameEnum.ItemType.Scope => row.Optic,
            GameEnum.ItemType.Stock => row.Stock,
            GameEnum.ItemType.Magazine => row.Ammunition,
            _ => row.Specialparts,
        };
        return fitting.Contains(scopeId);
    }

    /// <summary>The attachments that a gun brought along.</summary>
    public List<int>? GetSlotList(int weaponPos) => SlotsOf(weaponPos)?.getEquipSlotList();

    SlotSystem? SlotsOf(int weaponPos) => (_char?.weaponSystem.getWeaponByPos(weaponPos) as Gun)?.SlotSystem;

    /// <summary>Fits a found attachment to the first gun that lacks one, or else has a worse one.</summary>
    bool TryFit(Player player, Item item)
    {
        if (item is not Slot slot || ChooseGun(slot) is not (>= 0 and var at))
            return false;
        SlotSystem slots = tempGuns[at]!.SlotSystem!;
        Slot? worse = slots.GetSlotByType(slot.itemType);
        slots.RemoveSlotByType(slot.itemType);
        slots.AddSlot(slot);
        slot.OnPickUp(player);
        if (worse is not null)
        {
            if (BelongsTo(slots, worse))
                worse.recycleSelf();
            else
                DropItem(worse);
        }
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_ACCESSORIES_CHANGE, at, slot.getItemId(), true);
        return true;
    }

    int ChooseGun(Slot slot)
    {
        Gun?[] guns = GetGunList();
        for (int i = 0; i < guns.Length; i++)
        {
            if (Takes(guns[i], slot) && guns[i]!.SlotSystem!.GetSlotByType(slot.itemType) is null)
                return i;
        }
        for (int i = 0; i < guns.Length && ReplacesFitted; i++)
        {
            if (Takes(guns[i], slot) && IsWorse(guns[i]!.SlotSystem!.GetSlotByType(slot.itemType), slot))
                return i;
        }
        return -1;
    }

    static bool Takes(Gun? gun, Item slot) => gun is { SlotSystem: not null } && IsCanUseSlot(gun.getItemId(), slot.getItemId());

    static bool IsWorse(Slot? fitted, Item than) => fitted is null || fitted.PickupPriority() < than.PickupPriority();

    /// <summary>Defaults, perks and what came with the gun are nothing without it.</summary>
    static bool BelongsTo(SlotSystem slots, Slot fitted) => fitted.IsBuiltIn || slots.IsDefaultSlot(fitted) || slots.IsOriginSlot(fitted);

    bool IsBetterThanFitted(Item item)
    {
        foreach (Gun? gun in GetGunList())
        {
            if (Takes(gun, item) && IsWorse(gun!.SlotSystem!.GetSlotByType(item.itemType), item))
                return true;
        }
        return false;
    }

    /// <summary>Scopes are a matter of taste: by itself one only takes the place of a default.</summary>
    bool WantsAttachment(Item item)
    {
        foreach (Gun? gun in GetGunList())
        {
            if (!Takes(gun, item))
                continue;
            SlotSystem slots = gun!.SlotSystem!;
            Slot? fitted = slots.GetSlotByType(item.itemType);
            if (fitted is null)
                return true;
            if (!slots.IsOriginSlot(fitted) && (item.itemType != GameEnum.ItemType.Scope || slots.IsDefaultSlot(fitted))
                && InputSetting.Instance.NeedReplaceHighSlot && IsWorse(fitted, item))
                return true;
        }
        return false;
    }

    /// <summary>Takes an attachment off its gun and drops it.</summary>
    bool TryUnfit(Item item)
    {
        if (item is not Slot slot || FindFitted(slot) is not { } slots)
            return false;
        Unfit(slots, slot);
        if (slot.itemType == GameEnum.ItemType.Magazine)
            CheckFronMagazine();
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_ACCESSORIES_CHANGE, 3, slot.getItemId());
        DropItem(slot);
        return true;
    }

    SlotSystem? FindFitted(Slot slot)
    {
        foreach (Gun? gun in GetGunList())
        {
            if (gun?.SlotSystem is { } slots && slots.GetSlotByType(slot.itemType) == slot)
                return slots;
        }
        return null;
    }

    static void Unfit(SlotSystem slots, Slot slot)
    {
        slots.RemoveSlotByType(slot.itemType);
        if (slot.itemType == GameEnum.ItemType.Scope)
            slots.EquipDefaultSlotByType(GameEnum.ItemType.Scope);
    }
}
