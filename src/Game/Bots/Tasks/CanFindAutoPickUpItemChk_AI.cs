namespace LastCamp.Game.Bots;

/// <summary>Finds an item, other than ammunition, that the bot would pick up in passing.</summary>
public sealed class CanFindAutoPickUpItemChk_AI : FindItemTask
{
    protected override bool Wants(Player bot, Item item) =>
        item is not Weapon && item.itemType != GameEnum.ItemType.Bullet && IsInView(bot, item) && bot.GetBagPart().checkCanAutoPickUpItem(item);
}
