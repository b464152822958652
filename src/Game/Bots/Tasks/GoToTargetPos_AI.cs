namespace LastCamp.Game.Bots;

/// <summary>Walks to a place that another task has chosen, or to the bot's enemy.</summary>
public sealed class GoToTargetPos_AI : WalkTask
{
    const float ItemReach = 1, Reach = 0.6f;

    public GameEnum.AIMovePosType moveType = GameEnum.AIMovePosType.Focus_Target;
    public bool isAllMap; // however far it is
    public bool isGetItemPos; // near enough to pick up will do

    protected override float OverTime => 1;
    protected override float StuckTime => 1.5f;

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        if (moveType == GameEnum.AIMovePosType.Focus_Target && bot.FocusTarget is null)
            return false;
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
        Walk(bot, goal, isAllMap, !isGetItemPos, dash: !isGetItemPos || !Checks.IsAtEase(bot));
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
        bool givenUp = HasGivenUp(data);
        if (stuck && !(isGetItemPos && SimMath.Distance(bot.trans.Position, data.targetPos) <= ItemReach))
        {
            TellStuck(bot);
            return TaskResult.Success;
        }
        if (!arrived && !stuck && !givenUp)
            return TaskResult.Running;
        StopWalk(bot);
        data.currentPatrolPos = null;
        return TaskResult.Success;
    }
}
