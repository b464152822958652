namespace LastCamp.Game.Bots;

/// <summary>Walks on along a road. At its end the bot turns round and takes any road.</summary>
public sealed class GoToNextPatrolPos_AI : WalkTask
{
    const float Radius = 0.25f, ArmsLength = 1.5f, Lane = 1.1f;
    const int Lanes = 5;

    protected override float OverTime => 0.7f;
    protected override float StuckTime => 1;

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        if (data.currentPatrolPos is not { } present)
        {
            TakeAnyRoad(bot);
            if (data.PatrolDirBycamp == 0)
                bot.changeDirPatrolBycamp();
        }
        else if (present.getNextPatrolPos(data.PatrolDirBycamp) is { } next)
        {
            data.currentPatrolPos = next;
        }
        else
        {
            bot.changeDirPatrolBycamp();
            TakeAnyRoad(bot);
        }
        if (data.currentPatrolPos is not { } goal)
            return false;
        bot.CameraFocusChangeType(LookSpeed, GameEnum.CameraFocusType.Forward, false);
        Walk(bot, OnOwnSide(bot, goal.Node.Position), fullPath: false, addEnd: true, dash: !LetsMateAhead(bot));
        return true;
    }

    /// <summary>Of mates who run in each other's steps, one falls back.</summary>
    static bool LetsMateAhead(Player bot)
    {
        List<Player> all = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < all.Count && all[i] != bot; i++)
        {
            if (all[i].charData.camp == bot.charData.camp && !all[i].IsDeadState() && SimMath.Distance(all[i].trans.Position, bot.trans.Position) < ArmsLength)
                return true;
        }
        return false;
    }

    /// <summary>Where there is room, each has a side of the road.</summary>
    static V3 OnOwnSide(Player bot, V3 goal)
    {
        V3 ahead = SimMath.Normalize((goal - bot.trans.Position) with { Y = 0 });
        float beside = (bot.charData.PvpId % Lanes - Lanes / 2) * Lane;
        return NavMesh.Nearest(goal + new V3(ahead.Z, 0, -ahead.X) * beside, Lane, out V3 place) ? place : goal;
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (isOver)
            return TaskResult.Success;
        if (IsWalkOver(bot.charData))
        {
            bot.charData.currentPatrolPos = null;
            return TaskResult.Success;
        }
        if (HasArrived(bot, Radius))
        {
            StopWalk(bot);
            bot.charData.currentPatrolPos = null;
            return TaskResult.Success;
        }
        if (!IsStuck(bot))
            return TaskResult.Running;
        TellStuck(bot);
        return TaskResult.Success;
    }

    /// <summary>Joins a road where it passes nearest.</summary>
    static void TakeAnyRoad(Player bot)
    {
        if (GameSceneManager.Instance is not { RoadList: { Count: > 0 } roads })
            return;
        float nearest = 9999;
        foreach (PatrolPosDisplay point in roads[RandomSeed.inst.Random(GameEnum.RandomType.AI, roads.Count)])
        {
            float distance = bot.getDic(point.Node.Position, 0, true, true);
            if (distance >= nearest)
                continue;
            nearest = distance;
            bot.charData.currentPatrolPos = point;
        }
    }
}
