namespace LastCamp.Game.Bots;

/// <summary>Finds a gun that the bot would pick up in passing.</summary>
public sealed class CanFindAutoPickUpGunChk_AI : FindItemTask
{
    protected override bool Weapons => true;
    protected override bool Wants(Player bot, Item item) => IsInView(bot, item) && bot.weaponSystem.checkCanAutoPickUpWeapon_Gun(item);
}
