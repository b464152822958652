namespace LastCamp.Game.Combat;

/// <summary>An item of the bag: armour, ammunition, medicine, coins.</summary>
public class BattleItem : Item
{
    public ExcelData.BattleItemItem? batItemData;

    public int itemCount
    {
        get => itemData.ItemCount;
        set => itemData.ItemCount = value;
    }

    /// <summary>Milliseconds that using it takes.</summary>
    public virtual int CastTime() => batItemData?.CastTime ?? 0;

    public virtual void UseItem(int count) { }
}
