namespace LastCamp.Game.Combat;

/// <summary>What is carried in the bag and used up: medicine, ammunition, armour, backpacks, coins. One object is a whole stack.</summary>
[AutoRegistLua]
public class BattleItem : Item
{
    const float Height = 0.3f, SeenFrom = 45;

    public ExcelData.BattleItemItem? batItemData;
    public bool isCanOutSide;

    /// <summary>How many one stack holds.</summary>
    public int maxCount;

    int _RavlenBuffID;

    public BattleItem() => charType = GameEnum.ObjType.BattleItem;

    public int itemCount
    {
        get => itemData != null ? itemData.ItemCount : 0;
        set
        {
            if (itemData != null)
                itemData.ItemCount = value;
        }
    }

    public int RavlenBuffID => _RavlenBuffID;

    public override void initData()
    {
        base.initData();
        batItemData = ExcelData.BattleItem.Find(ItemId);
        _RavlenBuffID = 0;
        if (batItemData is { } row)
        {
            itemCount = BattleItemRefreshData()?.RefreshNumber ?? 1;
            TakeRow(row);
            onGroundEffectId = row.OnGroundEffectId;
        }
        itemData.ItemHeight = Height;
        SeeDic = SeenFrom;
    }

    void TakeRow(ExcelData.BattleItemItem row)
    {
        batItemData = row;
        maxCount = row.Column;
        itemData.ItemName = row.Name;
        isCanOutSide = row.IsOutSide;
        _RavlenBuffID = row.RavlenItemBuffID;
    }

    protected override void OnUpgraded(ExcelData.BattleItemItem row) => TakeRow(row);

    public override void ReName() => Name("batItem_");

    protected void Name(string kind)
    {
        _name = kind + getItemId() + "_" + getItemPvpId();
        nodeTrans.Name = _name;
    }

    /// <summary>Adds to the stack; returns what does not fit.</summary>
    public int AddCount(int count)
    {
        itemCount += count;
        int over = itemCount - maxCount;
        if (over <= 0)
            return 0;
        itemCount = maxCount;
        return over;
    }

    public bool SubCount(int count)
    {
        if (itemCount < count)
            return false;
        itemCount -= count;
        return true;
    }

    public bool CanUse(int count) => itemCount >= count && itemCount > 0;

    /// <summary>Milliseconds that using it takes.</summary>
    public virtual int CastTime() => batItemData?.CastTime ?? 0;

    /// <summary>Does what the item is for. Everybody sees the effect at once, but only whoever decides the battle counts the stack down.</summary>
    public virtual void UseItem(int count)
    {
        if (ownerPlayer is not { } owner)
            return;
        if (!CanUse(count))
        {
            DebugLog.LogError("The item can't be used");
            return;
        }
        if (batItemData is { BuffId: not 0 } row)
            owner.GetBuffPart().addBuff(row.BuffId, owner.charData.PvpId, 0);
        SyncServerGameFrame.Instance?.addItemUse(getItemPvpId(), count);
    }

    internal override (int First, int Second) Holds => (itemCount, maxCount);

    public override void onRecycle()
    {
        batItemData = null;
        isCanOutSide = false;
        base.onRecycle();
    }

    public override void onRelease()
    {
        batItemData = null;
        base.onRelease();
    }
}
