namespace LastCamp.Game.Bots;

/// <summary>Walks to the nearest place where items appear that the bot has not searched yet; what lies ahead comes first, and then the same floor.</summary>
public sealed class GoToNextItemPos_AI : GoToPointTask
{
    const int TriesUntilAgain = 10;
    const float Ahead = 3, Upstairs = 3;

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
        byDistance ??= (a, b) => Far(a).CompareTo(Far(b));
    }

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        data.currentItemPointID = 0;
        Look(bot);
        bool isAtEase = Checks.IsAtEase(bot);
        int chosen = 0;
        while (isAtEase && chosen < points!.Count && SeesNothing(bot, points[chosen], points[chosen].Position))
            chosen++;
        int among = Math.Min(NearRandomCount, points!.Count - chosen);
        if (among > 1)
            chosen += RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, among - 1);
        if (chosen == points.Count)
        {
            if (++data.cannotFindItemTime >= TriesUntilAgain)
            {
                data.AI_SearchedPointInsIdDic.Clear();
                data.cannotFindItemTime = 0;
            }
            return false;
        }
        data.AFC_Pos = points[chosen].Position;
        data.currentItemPointID = points[chosen].Id;
        data.cannotFindItemTime = 0;
        bot.CameraFocusChangeType(LookSpeed, GameEnum.CameraFocusType.Forward, false);
        Walk(bot, data.AFC_Pos, fullPath: true, addEnd: false, dash: !isAtEase);
        return true;
    }

    /// <summary>Gathers the places that are left, the nearest first.</summary>
    void Look(Player bot)
    {
        V3 at = bot.trans.Position;
        from = at + bot.trans.Forward * Ahead;
        points!.Clear();
        GameSceneManager.Instance?.itemPointListQuadTree?.Search(new Rect(at.X - Side / 2, at.Z - Side / 2, Side, Side), points);
        for (int i = points.Count - 1; i >= 0; i--)
        {
            if (!IsNew(bot, points[i]))
                points.RemoveAt(i);
        }
        points.InsertionSort(byDistance!);
    }

    float Far(Node point)
    {
        V3 way = point.Position - from;
        way.Y *= Upstairs;
        return SimMath.LengthSquared(way);
    }
}
