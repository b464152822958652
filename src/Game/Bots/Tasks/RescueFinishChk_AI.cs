namespace LastCamp.Game.Bots;

/// <summary>Waits while the bot lies downed, until somebody has helped it up.</summary>
public sealed class RescueFinishChk_AI : ListeningTask
{
    public Shared m_BeRescued;

    DynamicDelegate.Callback<bool>? rescued;
    bool onFinish;

    protected override void OnTaskAwake() => rescued ??= OnBeRescued;

    protected override void OnTaskStart()
    {
        onFinish = false;
        base.OnTaskStart();
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        return onFinish || bot.GetCurStateID() != GameEnum.CharState.Char_NearDeath ? TaskResult.Success : TaskResult.Running;
    }

    protected override void OnTaskReset() { }

    protected override void Listen(EventDispatcher events) => events.addListener(SystemEvent.ON_BERESCUED_STATE, rescued);
    protected override void Deafen(EventDispatcher events) => events.removeListener(SystemEvent.ON_BERESCUED_STATE, rescued);

    void OnBeRescued(bool helped)
    {
        Set(ref m_BeRescued, helped ? 1 : 0);
        onFinish |= !helped && Bot is { charData.serverDead: GameEnum.CharDeadState.Live };
    }
}
