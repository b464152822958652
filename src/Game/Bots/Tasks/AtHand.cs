namespace LastCamp.Game.Bots;

/// <summary>Feels an enemy beside or behind the bot.</summary>
public sealed class AtHand : SenseTask
{
    protected override bool Notices(Player bot, Player enemy) => Feels(bot, enemy);
}
