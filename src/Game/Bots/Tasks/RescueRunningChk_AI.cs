namespace LastCamp.Game.Bots;

/// <summary>Stays with the rescue until it is done, or was broken off.</summary>
public sealed class RescueRunningChk_AI : BotTask
{
    const float Patience = 1.5f;

    public Shared executeRescue;

    DynamicDelegate.Callback<bool>? started;
    EventDispatcher? heard;
    bool onFinish;
    float idle;

    // The end may come while the bot does something else; the flag must fall all the same.
    protected override void OnTaskAwake()
    {
        started ??= OnRescueStart;
        heard?.removeListener(SystemEvent.ON_RESCUE_START, started);
        heard = Bot?.GetEvent();
        heard?.addListener(SystemEvent.ON_RESCUE_START, started);
    }

    protected override void OnTaskStart()
    {
        onFinish = false;
        idle = 0;
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (onFinish)
            return TaskResult.Success;
        // A rescue that never began, or ended unheard, would hold the bot for ever.
        idle = bot.charData.currentBaseAction == GameEnum.ActionLabel.Rescue ? 0 : idle + Step;
        if (idle > Patience)
        {
            Set(ref executeRescue, 0);
            bot.RescuePvpId = 0;
            return TaskResult.Failure;
        }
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
