namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>All slots hold Ravlen items, and all are of one group.</summary>
    public bool CanUnlockRavlenItem()
    {
        int? group = null;
        foreach (Item? item in ravlenBag)
        {
            if (item is null)
                return false;
            if (item is not BattleItem held || ExcelData.RavlenSkill.Find(held.RavlenBuffID) is not { } row)
                continue;
            if (group is { } first && first != row.GroupType)
                return false;
            group = row.GroupType;
        }
        return true;
    }

    public bool hasSameRavlenItemInRavlenBag(int ravlenID) => HasRoomFor(ravlenBag, ravlenID);
    public bool hasSameRavlenItemInBag(int ravlenID) => HasRoomFor(itemBag, ravlenID);

    static bool HasRoomFor(List<Item?> bag, int ravlenID)
    {
        foreach (Item? item in bag)
        {
            if (item is BattleItem held && held.RavlenBuffID == ravlenID && held.itemCount < held.maxCount)
                return true;
        }
        return false;
    }

    public void addSameRavlenItemInRavlenBag(int ravlenID)
    {
        foreach (Item? item in ravlenBag)
        {
            if (Grow(item, ravlenID))
                UpdateRavlenSkill(true, item!);
        }
    }

    public void addSameRavlenItemInBag(int ravlenID)
    {
        foreach (Item? item in itemBag)
        {
            if (Grow(item, ravlenID))
                UpdateRavlenSkillIsFull(item!);
        }
    }

    static bool Grow(Item? item, int ravlenID)
    {
        if (item is not BattleItem held || held.RavlenBuffID != ravlenID)
            return false;
        held.AddCount(1);
        return true;
    }

    public bool CanEquipRavlenItem() => ravlenBag.Contains(null);
    public bool CanTakeRavlenItem() => itemBag.Contains(null);
    public bool StoneBagIsNotFull() => CanEquipRavlenItem() || CanTakeRavlenItem();
    public bool TryEquipRavlenItem(Item item) => false;
    public void ResetRavlenSkill() { }
}
