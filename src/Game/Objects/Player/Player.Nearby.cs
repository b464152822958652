namespace LastCamp.Game.Objects;

// The names by which scripts, boxes and bots know what he has found.
public partial class Player
{
    internal readonly Nearby Nearby;

    public List<BattleBuilding> nearChestList => Nearby.Chests;
    public List<Item> canPickUpChestItemList => Nearby.InChests;
    public List<Item> canPickUpList => Nearby.Lying;
    public Item? canPickupItem { get => Nearby.Offered; set => Nearby.Offered = value; }
    public float chkItemTime { get => Nearby.SinceLook; set => Nearby.SinceLook = value; }
    public float chkPickUpTime { get => Nearby.SincePickUp; set => Nearby.SincePickUp = value; }

    public int canPickupItemCount() => canPickUpList.Count;
    public void chkNearItem() => Nearby.Look();
    public void doChkNearItem() => Nearby.LookForItems();
    public void doChkNearBuilding() => Nearby.LookForBoxes();
    public void doChkRmoveNearItem() => Nearby.LoseItems();
    public void doChkRmoveNearBox() => Nearby.LoseChests();
    public Item? getNextTipsItem(bool aiUse) => Nearby.Tip(aiUse);
    public Item? getNearItem(float dic) => Nearby.Nearest(dic);
    public Item? getNearCanPickUpItem() => Nearby.Best();
    public static int SortCompare(Item a, Item b) => Nearby.Compare(a, b);
    public int SortItemByDistance(Item a, Item b) => Nearby.CompareDistance(a, b);
    public void checkPickUpNearItem(Item? onPickUpItem) => Nearby.PickUp(onPickUpItem);
    public void doPickUpNearChest_BattleRoyale() => Nearby.PickUpFromChest();
    public void doPickUpNearItem_BattleRoyale(Item? onPickUpItem) => Nearby.PickUpLying(onPickUpItem);
    public void onOpenBattleBuilding() => Nearby.WaitAfterOpening();

    /// <summary>Looks around and picks up at once.</summary>
    public void AI_CheckNear()
    {
        chkPickUpTime = chkItemTime = 1;
        chkNearItem();
    }
}
