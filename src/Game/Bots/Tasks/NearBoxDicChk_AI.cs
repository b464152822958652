namespace LastCamp.Game.Bots;

/// <summary>Whether a place for a chest is near that the bot has not seen yet.</summary>
public sealed class NearBoxDicChk_AI : BotTask
{
    public float FovAngle = 180;
    public float Radius = 20;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        foreach (Node point in GameSceneManager.Instance?.BoxPointList ?? [])
        {
            if (!bot.charData.AI_SearchedPointInsIdDic.ContainsKey(point.Id)
                && MyMath.withinSight(point.Position, bot.trans.Position, bot.trans.Forward, Radius, FovAngle) > 0)
                return TaskResult.Success;
        }
        return TaskResult.Failure;
    }

    protected override void OnTaskReset() { }
}
