namespace LastCamp.Game.Bots;

/// <summary>Finds ammunition for a bot that is short of it.</summary>
public sealed class CanFindBulletInRangeChk_AI : FindItemTask
{
    int bulletId;

    public CanFindBulletInRangeChk_AI() => Radius = 30;

    protected override bool Begin(Player bot)
    {
        if (bot.charData.AIfindItemID == 0)
            return false;
        Gun? gun = bot.weaponSystem.getGunByPos(1) ?? bot.weaponSystem.getGunByPos(2);
        bulletId = gun?.gunD.Gundata?.BulletID ?? 0;
        return bulletId != 0;
    }

    protected override bool Wants(Player bot, Item item) => item.getItemId() == bulletId && IsWorthTheWay(bot, item);
    protected override void Take(Player bot, Item item) => TakeOnce(bot, item);
}
