namespace LastCamp.Game.Battle;

/// <summary>One gun of a player's loadout, with the attachments he owns for it and those that are fitted.</summary>
[AutoRegistLua]
public sealed class WeaponBatInfo
{
    public int WeaponId;
    public List<int> SlotList = [];
    public List<int> EquipSlotList = [];

    internal WeaponOne ToRoster() => new() { WeaponId = WeaponId, Slots = { SlotList }, EquipSlots = { EquipSlotList } };

    internal static WeaponBatInfo Of(WeaponOne? told) =>
        told is null ? new WeaponBatInfo() : new WeaponBatInfo { WeaponId = told.WeaponId, SlotList = [.. told.Slots], EquipSlotList = [.. told.EquipSlots] };
}
