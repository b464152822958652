namespace LastCamp.Game.Bots;

/// <summary>Waits while the bot lies downed, until somebody has helped it up.</summary>
public sealed class RescueFinishChk_AI : ListeningTask
{
    public Shared m_BeRescued;

    protected override TaskResult OnTaskUpdate() =>
        CanAct(out Player? bot) && bot.GetCurStateID() != GameEnum.CharState.Char_NearDeath ? TaskResult.Success : base.OnTaskUpdate();

    protected override void OnTaskReset() { }

    protected override (string Event, Delegate Listener) Hears() => (SystemEvent.ON_BERESCUED_STATE, new DynamicDelegate.Callback<bool>(OnBeRescued));

    void OnBeRescued(bool helped)
    {
        Set(ref m_BeRescued, helped ? 1 : 0);
        isOver |= !helped && Bot is { charData.serverDead: GameEnum.CharDeadState.Live };
    }
}
