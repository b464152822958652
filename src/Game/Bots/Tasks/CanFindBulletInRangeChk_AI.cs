namespace LastCamp.Game.Bots;

/// <summary>Finds ammunition for a bot that is short of it.</summary>
public sealed class CanFindBulletInRangeChk_AI : FindItemTask
{
    public CanFindBulletInRangeChk_AI() => Radius = 30;

    protected override bool Begin(Player bot) => bot.charData.AIfindItemID != 0;
    protected override bool Wants(Player bot, Item item) => (item.getItemId() == bot.charData.AIfindItemID || Checks.IsEmptyWithout(bot, item)) && IsWorthTheWay(bot, item);
    protected override void Take(Player bot, Item item) => TakeOnce(bot, item);
}
