namespace LastCamp.Game.Bots;

/// <summary>
/// Fails where the bot has come by a moment ago. Whoever is back in the same place has found no way to what he wanted, and should want
/// something else.
/// </summary>
public sealed class NewHere : BotTask
{
    const float SamePlace = 5, Pause = 30;

    V3 from;
    int since;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || (SimMath.Distance(bot.trans.Position, from) < SamePlace && ObjManager.Instance.GetTimeDiff(since) is >= 0 and < Pause))
            return TaskResult.Failure;
        from = bot.trans.Position;
        since = ObjManager.CurrRenderFrameId;
        return TaskResult.Success;
    }

    protected override void OnTaskReset() { }
}
