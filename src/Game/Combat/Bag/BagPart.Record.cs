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

    /// <summary>Takes over what a snapshot names; all of it must be there.</summary>
    internal void Load(RePlayBagPartDataInfo from, Player owner)
    {
        Fill(itemBag, from.ItemBag, owner);
        Fill(fragmentBag, from.FragmentBag, owner);
        Fill(ravlenBag, from.RavlenBag, owner);
        curBagVolume = itemBag.Count;
        curBag = Taken(from.CurBagPvpId, owner) ?? curBag;
        curHelmet = Taken(from.CurHelmetPvpId, owner) ?? curHelmet;
        curArmor = Taken(from.CurArmorPvpId, owner) ?? curArmor;
        ravlenStone = Taken(from.RavlenStonePvpId, owner) ?? ravlenStone;
    }

    static void Fill(List<Item?> bag, RepeatedField<int> ids, Player owner)
    {
        bag.Clear();
        foreach (int id in ids)
            bag.Add(Taken(id, owner));
    }

    static Item? Taken(int id, Player owner)
    {
        Item? item = id == 0 ? null : ObjManager.Instance.GetItemByPvpId(id);
        item?.OnPickUp(owner);
        return item;
    }

    static void CopyIds(List<Item?> from, RepeatedField<int> to)
    {
        to.Clear();
        foreach (Item? item in from)
            to.Add(item?.getItemPvpId() ?? 0);
    }
}
