namespace LastCamp.Game.Bots;

/// <summary>Finds an item of a kind.</summary>
public sealed class CanFindItemInRangeChk_AI : FindItemTask
{
    public GameEnum.ItemType itemType = GameEnum.ItemType.Gun;

    /// <summary>Chooses among so many of the nearest; 0 takes the nearest itself.</summary>
    public int NearRandomCount;

    protected override bool Weapons => itemType is GameEnum.ItemType.Gun or GameEnum.ItemType.Melee;
    protected override int Among => NearRandomCount;
    protected override bool Wants(Player bot, Item item) => item.itemType == itemType && IsWorthTheWay(bot, item) && IsInView(bot, item);
    protected override void Take(Item item) => TakeOnce(item);
}
