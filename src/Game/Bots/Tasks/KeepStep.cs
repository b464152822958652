namespace LastCamp.Game.Bots;

/// <summary>
/// Two of a squad on the same way would run in one another. Whoever comes later in it falls back to a slower pace until there is an arm's length
/// between them; nobody slows a person down.
/// </summary>
public sealed class KeepStep : BotTask
{
    const float Touch = 1, ArmsLength = 1.7f;

    bool fallsBack;
    V3 goal;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.GetCurStateID() != GameEnum.CharState.Char_Idle || bot.charData is not { isMoving: true, targetPosList: [.., var end] } data)
            return TaskResult.Failure;
        // Every new way has a pace of its own.
        fallsBack &= !data.isDashing && end == goal;
        bool crowds = (fallsBack || data.isDashing) && Crowds(bot, fallsBack ? ArmsLength : Touch);
        if (crowds != fallsBack)
            bot.ChangePace(isDashing: fallsBack);
        (fallsBack, goal) = (crowds, end);
        return TaskResult.Success;
    }

    protected override void OnTaskReset() { }

    /// <summary>Whether a mate whose number is lower goes the same way so near.</summary>
    static bool Crowds(Player bot, float room)
    {
        List<Player> all = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < all.Count; i++)
        {
            Player mate = all[i];
            if (mate.charData.camp == bot.charData.camp && mate.charData.PvpId < bot.charData.PvpId && mate.charData.isMoving && !mate.IsDeadState()
                && SimMath.Distance(mate.trans.Position, bot.trans.Position) < room && SimMath.Dot(mate.charData.dirPos, bot.charData.dirPos) > 0)
                return true;
        }
        return false;
    }
}
