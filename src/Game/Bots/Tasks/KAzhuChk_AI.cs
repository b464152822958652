namespace LastCamp.Game.Bots;

/// <summary>Waits until the bot finds no way, or gets nowhere.</summary>
public sealed class KAzhuChk_AI : ListeningTask
{
    DynamicDelegate.Callback? stuck;
    bool onKAzhu;

    protected override void OnTaskAwake() => stuck ??= OnKaZhu;

    protected override void OnTaskStart()
    {
        onKAzhu = false;
        base.OnTaskStart();
    }

    protected override TaskResult OnTaskUpdate() => !CanAct(out _) ? TaskResult.Failure : onKAzhu ? TaskResult.Success : TaskResult.Running;

    protected override void Listen(EventDispatcher events) => events.addListener(CharEvent.Char_KA_ZHU, stuck);
    protected override void Deafen(EventDispatcher events) => events.removeListener(CharEvent.Char_KA_ZHU, stuck);

    void OnKaZhu() => onKAzhu = true;
}
