namespace LastCamp.Game.Bots;

/// <summary>Stays with the rescue until it is done, or was broken off.</summary>
public sealed class RescueRunningChk_AI : BotTask
{
    public Shared executeRescue;

    DynamicDelegate.Callback<bool>? started;
    EventDispatcher? heard;
    bool onFinish;

    // The end may come while the bot does something else; the flag must fall all the same.
    protected override void OnTaskAwake()
    {
        started ??= OnRescueStart;
        heard?.removeListener(SystemEvent.ON_RESCUE_START, started);
        heard = Bot?.GetEvent();
        heard?.addListener(SystemEvent.ON_RESCUE_START, started);
    }

    protected override void OnTaskStart() => onFinish = false;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (onFinish)
            return TaskResult.Success;
        if (Get(executeRescue) != 0)
            return TaskResult.Running;
        return ObjManager.Instance.GetCharacterByPvpId(bot.RescuePvpId) is { } mate
            && (mate.charData.currentBaseAction == GameEnum.ActionLabel.BeRescued || mate.charData.serverDead != GameEnum.CharDeadState.NearDead)
            ? TaskResult.Success : TaskResult.Failure;
    }

    protected override void OnTaskReset() { }

    void OnRescueStart(bool begins)
    {
        if (begins)
            return;
        Set(ref executeRescue, 0);
        if (Bot is { } bot)
            bot.RescuePvpId = 0;
        onFinish = true;
    }
}
