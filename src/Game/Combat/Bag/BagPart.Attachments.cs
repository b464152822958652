namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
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

    bool TryFit(Player player, Item item) => false;
    bool TryUnfit(Item item) => false;
    bool IsBetterThanFitted(Item item) => false;
    bool WantsAttachment(Item item) => false;
    public List<int>? GetSlotList(int weaponPos) => null;
    public void ExchangeSlot(int slotPvpId) { }
    public void HandleOperationEvent(int opType, int value1, int value2, int value3) { }
    public bool CanEquipRavlenItem() => ravlenBag.Contains(null);
}
