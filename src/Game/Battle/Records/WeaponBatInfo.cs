namespace LastCamp.Game.Battle;

/// <summary>One gun of a player's loadout, with the attachments he owns for it and those that are fitted.</summary>
[AutoRegistLua]
public sealed class WeaponBatInfo
{
    public int WeaponId;
    public List<int> SlotList = [];
    public List<int> EquipSlotList = [];
}
