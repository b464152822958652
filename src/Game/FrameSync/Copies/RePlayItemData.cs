namespace LastCamp.Game.FrameSync;

/// <summary>A copy of something that can be picked up.</summary>
public sealed class RePlayItemData : Kept<RePlayItemDataInfo>
{
    public void initData(Item item)
    {
        Record.ItemId = item.getItemId();
        Record.ItemPvpId = item.getItemPvpId();
        Record.Count = item.getItemCount();
        Record.IsOnGround = item.itemData.isOnGround;
        Record.OwnerBoxPvpId = item.ownerBox?.getPvpId() ?? 0;
        (Record.LocalPos, Record.RotateY, Record.Turn) = Kept.Place(item);
    }

    /// <summary>Puts it where it was: on the ground, or into its box, which has to be there.</summary>
    public void SetData(Item item)
    {
        item.itemData.setItemCount(Record.Count);
        Kept.PutDown(item, Record.LocalPos, Record.Turn, Record.IsOnGround);
        if (Record.OwnerBoxPvpId != 0 && ObjManager.Instance.BattleBuildingDic.GetValueOrDefault(Record.OwnerBoxPvpId) is ChestBox box)
            box.addOneItem(item);
    }
}
