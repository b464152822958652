namespace LastCamp.Game.Bots;

/// <summary>Waits until the bot has a character that lives and may move.</summary>
public sealed class RebornChk_AI : BotTask
{
    protected override TaskResult OnTaskUpdate() => CanAct(out _) ? TaskResult.Success : TaskResult.Running;
}
