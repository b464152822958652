/*
 * Takes Step off left at each thought, the first included, so zero or negative seconds succeed at
 * once.
 */
namespace LastCamp.Game.Bots;

/// <summary>Does nothing for some seconds.</summary>
public sealed class WaitTask : BotTask
{
    public float seconds = 1;

    float left;

    protected override void OnTaskStart() => left = seconds;

    protected override TaskResult OnTaskUpdate()
    {
        left -= Step;
        return left <= 0 ? TaskResult.Success : TaskResult.Running;
    }
}
