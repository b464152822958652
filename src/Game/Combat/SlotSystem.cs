namespace LastCamp.Game.Combat;

/// <summary>The attachments of a gun and what they change.</summary>
public class SlotSystem
{
    readonly List<Item> removed = [];

    public float GetDashFireTimeRate() => 1;
    public float GetScopeTimeRate() => 1;
    public float GetReloadTimeRate() => 1;
    public float GetCurMagnification() => 2;
    public float GetSpeedRate() => 1;
    public float GetAimSpeedRate() => 1;
    public float GetHitUpRate() => 1;

    /// <summary>Takes off everything that can be dropped; the list lives until the next call.</summary>
    public List<Item> RemoveAllSlot()
    {
        removed.Clear();
        return removed;
    }
    public void OnRecycle() { }
    public void InitDefault() { }
    public Item? GetSlotByType(GameEnum.ItemType type) => null;
    public bool IsDefaultSlot(Item slot) => false;
    public void AddSlot(Item slot) { }
    public void RemoveSlot(GameEnum.ItemType type) { }
    public void RemoveSlotByType(GameEnum.ItemType type) { }
    public void EquipOutsideSlotByPlayer(int pvpId) { }
}
