namespace LastCamp.Game.Bots;

/// <summary>Begins to help the teammate at the bot's feet up.</summary>
public sealed class Rescue_AI : BotTask
{
    public Shared executeRescue;

    protected override void OnTaskReset() { }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.RescuePvpId == 0)
            return TaskResult.Failure;
        Set(ref executeRescue, 1);
        bot.StartRescue();
        return TaskResult.Success;
    }
}
