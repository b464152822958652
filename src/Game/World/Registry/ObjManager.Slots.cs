namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    /// <summary>Makes an attachment; one without a table row has no body.</summary>
    public Slot CreateSlot(int slotId, int itemPvpiD)
    {
        GameEnum.ItemType type = SlotHelper.GetSlotItemType(slotId);
        string path = SlotHelper.GetSlotItemPath(slotId);
        Slot slot = type == GameEnum.ItemType.Scope ? ItemPool.get<Scope>(path) : ItemPool.get<Slot>(path);
        ExcelData.SlotPropertiesItem? row = ExcelData.SlotProperties.Find(slotId);
        slot.noViewBody = row is not { ModelUrl.Length: > 0 };
        Prepare(slot, slotId, type, row?.Quality ?? 0);
        File(slot, itemPvpiD);
        Present(slot);
        return slot;
    }
}
