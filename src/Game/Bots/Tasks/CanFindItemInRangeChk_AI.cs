namespace LastCamp.Game.Bots;

/// <summary>Finds an item of a kind.</summary>
public sealed class CanFindItemInRangeChk_AI : FindItemTask
{
    public GameEnum.ItemType itemType = GameEnum.ItemType.Gun;

    /// <summary>Chooses among so many of the nearest; 0 takes the nearest itself.</summary>
    public int NearRandomCount;

    /// <summary>Whoever was broken off on his way sets out anew, but not for ever for what he can't reach.</summary>
    const int Tries = 3;

    int wanted, tries;

    protected override bool Weapons => itemType is GameEnum.ItemType.Gun or GameEnum.ItemType.Melee;
    protected override int Among => NearRandomCount;
    protected override bool Wants(Player bot, Item item) =>
        item.itemType == itemType && (item is not Gun gun || Checks.IsOfUse(bot, gun)) && IsWorthTheWay(bot, item) && IsInView(bot, item);

    protected override void Take(Player bot, Item item)
    {
        int id = item.getItemPvpId();
        tries = id == wanted ? tries + 1 : 1;
        wanted = id;
        bot.charData.AFC_Pos = item.trans.Position;
        if (tries >= Tries)
            TakeOnce(bot, item);
    }
}
