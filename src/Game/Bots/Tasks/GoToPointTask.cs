namespace LastCamp.Game.Bots;

/// <summary>Walks to a place where loot may lie, and remembers having been there.</summary>
public abstract class GoToPointTask : WalkTask
{
    const float Far = 4, Sight = 10, Around = 1.5f;

    List<Item>? things;

    protected abstract float Radius { get; }

    protected override void OnTaskAwake()
    {
        base.OnTaskAwake();
        things ??= [];
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (isOver)
            return Visited(bot.charData) ? TaskResult.Success : TaskResult.Failure;
        if (!IsWalkOver(bot.charData))
        {
            if (HasArrived(bot, Radius) || HasGivenUp(bot.charData))
                StopWalk(bot);
            else if (IsStuck(bot))
                TellStuck(bot);
            else
                return TaskResult.Running;
        }
        else if (MathHelper.HorizontalDistance(bot.trans.Position, lastPos) < LeastWay && SimMath.Distance(bot.trans.Position, bot.charData.AFC_Pos) > Far)
        {
            // There is no way from here: the bot is caught somewhere.
            TellStuck(bot);
        }
        Visited(bot.charData);
        return TaskResult.Success;
    }

    protected override void OnTaskEnd()
    {
        base.OnTaskEnd();
        if (Bot is { } bot)
            bot.charData.currentItemPointID = 0;
    }

    /// <summary>Neither has the bot searched the place, nor is a mate on his way there.</summary>
    protected static bool IsNew(Player bot, Node point) =>
        !bot.charData.AI_SearchedPointInsIdDic.ContainsKey(point.Id) && PoisonCircleManager.Instance?.InCircle(point.Position) != false
        && Checks.IsWithSquad(bot, point.Position) && !IsLeftToMate(bot, point);

    /// <summary>Whoever has time looks before he walks, and saves himself the way to where nothing lies and no closed chest stands.</summary>
    protected bool SeesNothing(Player bot, Node point, V3 place)
    {
        V3 eyes = bot.cameraCtrl.Node.Position, above = place + new V3(0, 0.3f, 0);
        if (SimMath.Distance(eyes, above) > Sight || Physics.Line(eyes, above, out _, LayerHelper.GetGroundLayerMask()))
            return false;
        things!.Clear();
        var around = new Rect(place.X - Around, place.Z - Around, 2 * Around, 2 * Around);
        GameSceneManager.Instance?.itemQuadTree?.Search(around, things);
        GameSceneManager.Instance?.wpQuadTree?.Search(around, things);
        if (!things.TrueForAll(static thing => thing.isRecycleState))
            return false;
        foreach (BattleBuilding chest in ObjManager.Instance.GetBuildingOnList())
        {
            if (!chest.buildingData.isOpen && SimMath.Distance(chest.nodeTrans.Position, place) < Around)
                return false;
        }
        bot.charData.AI_SearchedPointInsIdDic[point.Id] = true;
        return true;
    }

    static bool IsLeftToMate(Player bot, Node point)
    {
        foreach (Player mate in new Squad(bot))
        {
            if (mate != bot && mate.charData.currentItemPointID == point.Id)
                return true;
        }
        return false;
    }

    static bool Visited(CharData data)
    {
        if (data.currentItemPointID == 0)
            return false;
        data.AI_SearchedPointInsIdDic[data.currentItemPointID] = true;
        data.currentItemPointID = 0;
        return true;
    }
}
