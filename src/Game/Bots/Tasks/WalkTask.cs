namespace LastCamp.Game.Bots;

/// <summary>A way on foot: the bot walks it by itself, and the task watches whether it arrives, or gets nowhere.</summary>
public abstract class WalkTask : ListeningTask
{
    protected const float LookSpeed = 3;

    /// <summary>Nobody runs so far between two thoughts.</summary>
    const float Leap = 8;

    /// <summary>Whoever gets anywhere at all gets this far before he counts as stuck.</summary>
    protected const float LeastWay = 0.5f;

    const float Patience = 3;

    protected float untilThere, untilStuck;
    protected V3 lastPos;
    float untilGivenUp;

    /// <summary>On a server the way is a command like any other, and begins only after this thought.</summary>
    bool isSettingOff;

    /// <summary>Seconds near the goal that count as having arrived.</summary>
    protected abstract float OverTime { get; }

    /// <summary>Seconds without getting anywhere after which the bot is stuck.</summary>
    protected abstract float StuckTime { get; }

    /// <summary>It waits for the end of the way, which may be none.</summary>
    protected override void OnTaskStart()
    {
        untilThere = OverTime;
        isOver = Bot is not { } bot || bot.IsDeadState() || !Go(bot);
    }

    /// <summary>Sets the bot going; false when there is nowhere to go.</summary>
    protected abstract bool Go(Player bot);

    protected void Walk(Player bot, V3 goal, bool fullPath, bool addEnd, bool dash = true)
    {
        base.OnTaskStart();
        bot.MoveToTargetPoint(goal, dash, true, fullPath, addEnd);
        isSettingOff = !GameSettings.IsSingleMode;
        untilStuck = StuckTime;
        untilGivenUp = Patience;
        lastPos = bot.trans.Position;
    }

    protected override (string Event, Delegate Listener) Hears() => (CharEvent.Move_End, new DynamicDelegate.Callback(OnMoveEnd));

    protected virtual void OnMoveEnd() => isOver = true;

    protected bool IsWalkOver(CharData data)
    {
        if (isSettingOff)
        {
            isSettingOff = false;
            return false;
        }
        return !data.isfindingPath && data.targetPos == default && data.targetPosList.Count == 0;
    }

    /// <summary>Whether the bot has been near its next corner for long enough. A portal ends the way, too: the rest of it begins elsewhere.</summary>
    protected bool HasArrived(Player bot, float radius, bool flat = false)
    {
        if (SimMath.Distance(bot.trans.Position, lastPos) > Leap)
            return true;
        V3 way = bot.charData.targetPos - bot.trans.Position;
        if (flat)
            way.Y = 0;
        untilThere = bot.charData.targetPos != default && SimMath.Length(way) <= radius ? untilThere - Step : OverTime;
        return untilThere <= 0;
    }

    /// <summary>Whether a moving bot has stayed in one place for too long. Whoever runs into a wall trembles there.</summary>
    protected bool IsStuck(Player bot)
    {
        if (!bot.charData.isMoving)
            return false;
        V3 at = bot.trans.Position;
        if (MathHelper.HorizontalDistance(at, lastPos) < LeastWay && bot.GetCurStateID() != GameEnum.CharState.Char_Ladder)
            return (untilStuck -= Step) <= 0;
        lastPos = at;
        untilStuck = StuckTime;
        return false;
    }

    /// <summary>Whether a bot has stood for too long that has a way to go: a strike, for one, can swallow its beginning.</summary>
    protected bool HasGivenUp(CharData data) => (untilGivenUp = data.isMoving ? Patience : untilGivenUp - Step) <= 0;

    protected static void StopWalk(Player bot) => bot.GetCmdPart().On_Joy_Up(false);

    protected static void TellStuck(Player bot) => bot.GetEvent().send(CharEvent.Char_KA_ZHU);
}
