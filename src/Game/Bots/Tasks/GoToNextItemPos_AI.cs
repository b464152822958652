namespace LastCamp.Game.Bots;

/// <summary>Walks to a place where items appear, one of the nearest that the bot has not searched yet.</summary>
public sealed class GoToNextItemPos_AI : GoToPointTask
{
    const int TriesUntilAgain = 10;

    /// <summary>The square around the bot in which it looks.</summary>
    public float Side = 200;

    /// <summary>Chooses among so many of the nearest; 0 takes the nearest itself.</summary>
    public int NearRandomCount;

    List<Node>? points;
    Comparison<Node>? byDistance;
    V3 from;

    protected override float OverTime => 0.7f;
    protected override float StuckTime => 1;
    protected override float Radius => 0.5f;

    protected override void OnTaskAwake()
    {
        base.OnTaskAwake();
        points ??= [];
        byDistance ??= (a, b) => SimMath.DistanceSquared(a.Position, from).CompareTo(SimMath.DistanceSquared(b.Position, from));
    }

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        data.currentItemPointID = 0;
        if (Choose(bot) is not { } point)
        {
            if (++data.cannotFindItemTime >= TriesUntilAgain)
            {
                data.AI_SearchedPointInsIdDic.Clear();
                data.cannotFindItemTime = 0;
            }
            return false;
        }
        data.AFC_Pos = point.Position;
        data.currentItemPointID = point.Id;
        data.cannotFindItemTime = 0;
        bot.CameraFocusChangeType(LookSpeed, GameEnum.CameraFocusType.Forward, false);
        Walk(bot, data.AFC_Pos, fullPath: true, addEnd: false);
        return true;
    }

    Node? Choose(Player bot)
    {
        from = bot.trans.Position;
        points!.Clear();
        GameSceneManager.Instance?.itemPointListQuadTree?.Search(new Rect(from.X - Side / 2, from.Z - Side / 2, Side, Side), points);
        for (int i = points.Count - 1; i >= 0; i--)
        {
            if (!IsNew(bot, points[i]))
                points.RemoveAt(i);
        }
        if (NearRandomCount < 1)
            return Nearest();
        if (points.Count > NearRandomCount)
            points.InsertionSort(byDistance!);
        return points.Count switch
        {
            0 => null,
            1 => points[0],
            _ => points[RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, Math.Min(NearRandomCount, points.Count) - 1)],
        };
    }

    Node? Nearest()
    {
        Node? best = null;
        float nearest = 999;
        foreach (Node point in points!)
        {
            float distance = SimMath.Distance(point.Position, from);
            if (distance <= 0 || distance >= nearest)
                continue;
            best = point;
            nearest = distance;
        }
        return best;
    }
}
