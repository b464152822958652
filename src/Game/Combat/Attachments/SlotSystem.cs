namespace LastCamp.Game.Combat;

/// <summary>The attachments of one gun, and the factors by which they change it.</summary>
[AutoRegistLua]
public sealed partial class SlotSystem
{
    const int MultiScopeRow = 66;

    /// <summary>What is fitted, in the order of fitting.</summary>
    public readonly List<Slot> Slots = [];

    public readonly Gun? OwnerWeapon;
    public readonly List<int> defaultSlotIdList = [];

    /// <summary>From this magnification on a scope fills the screen.</summary>
    public readonly int UI_ScopeNum;

    readonly List<Item> stripped = [];

    public SlotSystem(Weapon weapon)
    {
        OwnerWeapon = weapon as Gun;
        UI_ScopeNum = ExcelData.BattleConfig.Find(MultiScopeRow) is { Para: [float least, ..] } ? (int)least : 0;
    }

    /// <summary>Fits the sight that the gun comes with.</summary>
    public void InitDefault()
    {
        if (OwnerWeapon?.gunD is not { } gun)
            return;
        if (ExcelData.WeaponSlot.Find(gun.Gundata?.WeaponLink ?? (int)gun.GunLinkType) is not { } row)
            return;
        defaultSlotIdList.Clear();
        defaultSlotIdList.AddRange(row.DefultSlot);
        EquipDefaultSlotByType(GameEnum.ItemType.Scope);
    }

    public void EquipDefaultSlotByType(GameEnum.ItemType type)
    {
        for (int i = 0; i < defaultSlotIdList.Count && GetSlotByType(type) is null; i++)
        {
            if (SlotHelper.GetSlotItemType(defaultSlotIdList[i]) == type)
                AddSlot(defaultSlotIdList[i]);
        }
    }

    /// <summary>Fits built-in attachments in place of everything there is.</summary>
    public void ResetSlot(List<int>? equipSlotList)
    {
        OnRecycle();
        AddBuiltIn(equipSlotList);
    }

    /// <summary>Fits picked-up and built-in attachments in place of everything there is.</summary>
    public void ResetSlotByPvpId(List<int>? equipSlotPvpList, List<int>? equipSlotIdList)
    {
        OnRecycle();
        for (int i = 0; i < equipSlotPvpList?.Count; i++)
            AddSlotByPvpId(equipSlotPvpList[i]);
        AddBuiltIn(equipSlotIdList);
    }

    void AddBuiltIn(List<int>? ids)
    {
        for (int i = 0; i < ids?.Count; i++)
            AddSlot(ids[i]);
        EquipDefaultSlotByType(GameEnum.ItemType.Scope);
    }

    /// <summary>Fits what the player has chosen for this family of guns outside the battle.</summary>
    public void EquipOutsideSlotByPlayer(int playerPvpId)
    {
        if (OwnerWeapon is null || BattleData.Instance.GetPlayerByPvpId(playerPvpId) is not { } player)
            return;
        int family = OwnerWeapon.getItemId() / 1000;
        if (player.GunList.Find(gun => gun.WeaponId / 1000 == family)?.SlotList is not { } chosen)
            return;
        // What is fitted now keeps its place; two chosen ones of a kind may both come.
        int before = Slots.Count;
        for (int i = 0; i < chosen.Count; i++)
        {
            if (ExcelData.SlotProperties.Find(chosen[i]) is { } row && !Holds((GameEnum.ItemType)row.SlotType, before))
                AddSlot(chosen[i]);
        }
    }

    bool Holds(GameEnum.ItemType type, int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (Slots[i].itemType == type)
                return true;
        }
        return false;
    }

    /// <summary>The ids of what exists on this gun only.</summary>
    public List<int> getEquipSlotList()
    {
        List<int> ids = [];
        foreach (Slot slot in Slots)
        {
            if (slot.IsBuiltIn)
                ids.Add(slot.getItemId());
        }
        return ids;
    }

    /// <summary>The battle ids of what was picked up.</summary>
    public List<int> getEquipSlotPvpIdList()
    {
        List<int> ids = [];
        foreach (Slot slot in Slots)
        {
            if (!slot.IsBuiltIn)
                ids.Add(slot.getItemPvpId());
        }
        return ids;
    }

    public void OnRecycle()
    {
        foreach (Slot slot in Slots)
            slot.PutAway();
        Slots.Clear();
        OwnerWeapon?.ShowFittings();
    }

    /// <summary>Fits a new attachment that exists on this gun only.</summary>
    public Slot? AddSlot(int slotId)
    {
        if (ObjManager.Instance.CreateSlot(slotId, 0) is not { } slot)
            return null;
        AddSlot(slot);
        return slot;
    }

    public void AddSlot(Slot slot)
    {
        if (OwnerWeapon is not null)
            slot.Equip(OwnerWeapon);
        Slots.Add(slot);
        OwnerWeapon?.ShowFittings();
    }

    public void AddSlotByPvpId(int slotPvpId)
    {
        if (ObjManager.Instance.GetItemByPvpId(slotPvpId) is Slot slot)
            AddSlot(slot);
        else
            DebugLog.LogError("There is no such attachment to put on:", slotPvpId, OwnerWeapon?.getItemPvpId(), OwnerWeapon?.getItemName());
    }

    /// <summary>Puts away the first attachment of this id.</summary>
    public void RemoveSlot(int slotId) => Take(Slots.FindIndex(slot => slot.getItemId() == slotId))?.PutAway();

    /// <summary>Puts away the first attachment of a kind.</summary>
    public void RemoveSlot(GameEnum.ItemType type) => Take(IndexOf(type))?.PutAway();

    /// <summary>Takes the first attachment of a kind off and leaves it to the caller.</summary>
    public void RemoveSlotByType(GameEnum.ItemType type) => Take(IndexOf(type))?.UnEquip();

    public Slot? GetSlotByType(GameEnum.ItemType itemType) => IndexOf(itemType) is >= 0 and var at ? Slots[at] : null;

    public bool IsDefaultSlot(Item? item) => item is not null && defaultSlotIdList.Contains(item.getItemId());

    /// <summary>A perk, which belongs to its gun.</summary>
    public bool IsOriginSlot(Item? item) => item is not null && ExcelData.SlotProperties.Find(item.getItemId()) is { IsPerk: true };

    /// <summary>
    /// Takes off everything that is no default. Perks end; the others are returned, last fitted first, in a list that lives until the
    /// next call.
    /// </summary>
    public List<Item> RemoveAllSlot()
    {
        stripped.Clear();
        for (int i = Slots.Count - 1; i >= 0; i--)
        {
            Slot slot = Slots[i];
            if (IsDefaultSlot(slot))
                continue;
            slot.UnEquip();
            Slots.RemoveAt(i);
            if (IsOriginSlot(slot))
                slot.recycleSelf();
            else
                stripped.Add(slot);
        }
        OwnerWeapon?.ShowFittings();
        return stripped;
    }

    internal bool Holds(int slotId)
    {
        foreach (Slot slot in Slots)
        {
            if (slot.getItemId() == slotId)
                return true;
        }
        return false;
    }

    int IndexOf(GameEnum.ItemType type)
    {
        for (int i = 0; i < Slots.Count; i++)
        {
            if (Slots[i].itemType == type)
                return i;
        }
        return -1;
    }

    Slot? Take(int at)
    {
        if (at < 0)
            return null;
        Slot slot = Slots[at];
        Slots.RemoveAt(at);
        OwnerWeapon?.ShowFittings();
        return slot;
    }
}
