namespace LastCamp.Game.Bots;

/// <summary>Walks to a place that another task has chosen, or to the bot's enemy.</summary>
public sealed class GoToTargetPos_AI : WalkTask
{
    const float ItemReach = 1, Reach = 0.6f;
    const float Patience = 3;

    public GameEnum.AIMovePosType moveType = GameEnum.AIMovePosType.Focus_Target;
    public bool isAllMap; // however far it is
    public bool isGetItemPos; // near enough to pick up will do

    float untilGivenUp;

    protected override float OverTime => 1;
    protected override float StuckTime => 1.5f;

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        if (moveType == GameEnum.AIMovePosType.Focus_Target && bot.FocusTarget is null)
            return false;
        untilGivenUp = Patience;
        V3 goal = data.AFC_Pos;
        switch (moveType)
        {
            case GameEnum.AIMovePosType.AFC_Pos:
                break;
            case GameEnum.AIMovePosType.Target:
                if (bot.Target is not { } target)
                    return false;
                goal = target.trans.Position;
                break;
            default:
                goal = bot.FocusTarget!.trans.Position;
                break;
        }
        Walk(bot, goal, isAllMap, !isGetItemPos);
        bot.CameraFocusChangeType(LookSpeed, GameEnum.CameraFocusType.Forward, false);
        return true;
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (isOver)
            return TaskResult.Success;
        CharData data = bot.charData;
        if (IsWalkOver(data))
        {
            data.currentPatrolPos = null;
            return TaskResult.Success;
        }
        bool arrived = HasArrived(bot, isGetItemPos ? ItemReach : Reach, flat: !isGetItemPos);
        bool stuck = IsStuck(bot);
        untilGivenUp = data.isMoving ? Patience : untilGivenUp - Step;
        if (stuck && !(isGetItemPos && SimMath.Distance(bot.trans.Position, data.targetPos) <= ItemReach))
        {
            TellStuck(bot);
            return TaskResult.Success;
        }
        if (!arrived && !stuck && untilGivenUp > 0)
            return TaskResult.Running;
        StopWalk(bot);
        data.currentPatrolPos = null;
        return TaskResult.Success;
    }
}
