namespace LastCamp.Game.Bots;

/// <summary>Never succeeds, so that older trees which name it go on with their next task.</summary>
public sealed class LookNearTarget_AI : BotTask
{
    protected override void OnTaskAwake() => DebugLog.LogError("LookNearTarget_AI OnAwake", CanAct(out Player? bot) ? bot.charData.PvpId : 0);

    protected override TaskResult OnTaskUpdate() => TaskResult.Failure;
}
