namespace LastCamp.Game.Bots;

/// <summary>Walks to the nearest place where items appear that the bot has not searched yet; what lies ahead comes first, and then the same floor.</summary>
public sealed class GoToNextItemPos_AI : GoToPointTask
{
    const int TriesUntilAgain = 10;
    const float Ahead = 3, Upstairs = 3, Sight = 10, Around = 1;

    /// <summary>The square around the bot in which it looks.</summary>
    public float Side = 200;

    List<Node>? points;
    List<Item>? things;

    protected override float OverTime => 0.7f;
    protected override float StuckTime => 1;
    protected override float Radius => 0.5f;

    protected override void OnTaskAwake()
    {
        base.OnTaskAwake();
        points ??= [];
        things ??= [];
    }

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        data.currentItemPointID = 0;
        bool isAtEase = Checks.IsAtEase(bot);
        Node? point = Nearest(bot);
        for (; isAtEase && point is not null && SeesNothing(bot, point.Position); point = Nearest(bot))
            data.AI_SearchedPointInsIdDic[point.Id] = true;
        if (point is null)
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
        Walk(bot, data.AFC_Pos, fullPath: true, addEnd: false, dash: !isAtEase);
        return true;
    }

    Node? Nearest(Player bot)
    {
        V3 at = bot.trans.Position, from = at + bot.trans.Forward * Ahead;
        points!.Clear();
        GameSceneManager.Instance?.itemPointListQuadTree?.Search(new Rect(at.X - Side / 2, at.Z - Side / 2, Side, Side), points);
        Node? best = null;
        float nearest = float.MaxValue;
        foreach (Node point in points)
        {
            V3 way = point.Position - from;
            way.Y *= Upstairs;
            float distance = SimMath.LengthSquared(way);
            if (distance >= nearest || !IsNew(bot, point))
                continue;
            best = point;
            nearest = distance;
        }
        return best;
    }

    /// <summary>Whoever has time looks before he walks, and saves himself the way to where nothing lies.</summary>
    bool SeesNothing(Player bot, V3 place)
    {
        V3 eyes = bot.cameraCtrl.Node.Position, above = place + new V3(0, 0.3f, 0);
        if (SimMath.Distance(eyes, above) > Sight || Physics.Line(eyes, above, out _, LayerHelper.GetGroundLayerMask()))
            return false;
        things!.Clear();
        var around = new Rect(place.X - Around, place.Z - Around, 2 * Around, 2 * Around);
        GameSceneManager.Instance?.itemQuadTree?.Search(around, things);
        GameSceneManager.Instance?.wpQuadTree?.Search(around, things);
        return things.TrueForAll(static thing => thing.isRecycleState);
    }
}
