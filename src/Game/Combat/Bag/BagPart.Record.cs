namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    internal void Save(RePlayBagPartDataInfo to)
    {
        CopyIds(itemBag, to.ItemBag);
        CopyIds(fragmentBag, to.FragmentBag);
        CopyIds(ravlenBag, to.RavlenBag);
        to.CurBagPvpId = curBag?.getItemPvpId() ?? 0;
        to.CurHelmetPvpId = curHelmet?.getItemPvpId() ?? 0;
        to.CurArmorPvpId = curArmor?.getItemPvpId() ?? 0;
        to.RavlenStonePvpId = ravlenStone?.getItemPvpId() ?? 0;
    }

    static void CopyIds(List<Item?> from, RepeatedField<int> to)
    {
        to.Clear();
        foreach (Item? item in from)
            to.Add(item?.getItemPvpId() ?? 0);
    }
}
