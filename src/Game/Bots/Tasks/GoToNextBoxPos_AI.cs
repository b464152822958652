namespace LastCamp.Game.Bots;

/// <summary>Walks to the nearest place for a chest that the bot has not seen yet.</summary>
public sealed class GoToNextBoxPos_AI : GoToPointTask
{
    public float Sight = 100;

    const float InFront = 1.2f, Above = 0.3f;

    protected override float OverTime => 0.4f;
    protected override float StuckTime => 1.5f;
    protected override float Radius => 1.3f;

    protected override bool Go(Player bot)
    {
        CharData data = bot.charData;
        data.currentItemPointID = 0;
        bool isAtEase = Checks.IsAtEase(bot);
        float nearest = 999;
        foreach (Node point in GameSceneManager.Instance?.BoxPointList ?? [])
        {
            float distance = SimMath.Distance(point.Position, bot.trans.Position);
            if (distance <= 0 || distance > Sight || distance >= nearest || !IsNew(bot, point))
                continue;
            V3 before = point.Position + point.Forward * InFront + point.Up * Above;
            if (isAtEase && SeesNothing(bot, point, before))
                continue;
            nearest = distance;
            data.currentItemPointID = point.Id;
            data.AFC_Pos = before;
        }
        if (data.currentItemPointID == 0)
            return false;
        bot.CameraFocusChangeType(LookSpeed, GameEnum.CameraFocusType.Forward, false);
        Walk(bot, data.AFC_Pos, fullPath: false, addEnd: false, dash: !isAtEase);
        return true;
    }
}
