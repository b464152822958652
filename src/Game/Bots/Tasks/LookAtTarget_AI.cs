namespace LastCamp.Game.Bots;

/// <summary>Turns the bot's eyes to something and lets them follow it.</summary>
public sealed class LookAtTarget_AI : BotTask
{
    public GameEnum.CameraFocusType focusType = GameEnum.CameraFocusType.PlayTargetChest;
    public Shared focusSpeed = new(4);

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        bot.CameraFocusChangeType(Get(focusSpeed), focusType, false);
        return TaskResult.Success;
    }
}
