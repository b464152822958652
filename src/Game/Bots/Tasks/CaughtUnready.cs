namespace LastCamp.Game.Bots;

/// <summary>Feels an enemy beside the bot while its gun is empty or being loaded.</summary>
public sealed class CaughtUnready : SenseTask
{
    protected override TaskResult OnTaskUpdate() =>
        CanAct(out Player? bot) && Checks.IsUnready(bot) ? Choose(bot) : TaskResult.Failure;

    protected override bool Notices(Player bot, Player enemy) => Feels(bot, enemy);
}
