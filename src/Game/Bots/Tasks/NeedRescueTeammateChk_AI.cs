namespace LastCamp.Game.Bots;

/// <summary>Chooses a downed teammate whom nobody helps yet.</summary>
public sealed class NeedRescueTeammateChk_AI : BotTask
{
    const float Reach = 2.5f, SamePlace = 3, Pause = 15;

    /// <summary>Beside a mate a shot may break the help off; in water it can't even begin.</summary>
    const int Tries = 3;

    public float distance = 50;

    V3 from;
    int since, wanted, tries;

    protected override void OnTaskReset() { }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.charData.aIState == GameEnum.AIState.Rescue || bot.charData.serverDead != GameEnum.CharDeadState.Live
            || Checks.IsAtRisk(bot))
            return TaskResult.Failure;
        bot.RescuePvpId = Downed(bot);
        if (bot.RescuePvpId == 0)
            return TaskResult.Failure;
        tries = IsAgain(bot, bot.RescuePvpId) ? tries + 1 : 1;
        wanted = bot.RescuePvpId;
        from = bot.trans.Position;
        since = ObjManager.CurrRenderFrameId;
        return TaskResult.Success;
    }

    /// <summary>The bot still stands where he set out for this mate a moment ago.</summary>
    bool IsAgain(Player bot, int mate) =>
        mate == wanted && ObjManager.Instance.GetTimeDiff(since) is > 0 and < Pause && SimMath.Distance(bot.trans.Position, from) < SamePlace;

    /// <summary>Whoever got nowhere should do something else for a while.</summary>
    bool IsInVain(Player bot, Player mate) =>
        IsAgain(bot, mate.charData.PvpId) && (tries >= Tries || SimMath.Distance(bot.trans.Position, mate.trans.Position) > Reach);

    int Downed(Player bot)
    {
        foreach (Player mate in new Squad(bot))
        {
            bool down = mate != bot && (mate.charData.serverDead == GameEnum.CharDeadState.NearDead || mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath);
            if (down && mate.charData.currentBaseAction is not (GameEnum.ActionLabel.BeRescued or GameEnum.ActionLabel.RescueSelf)
                && SimMath.Distance(mate.trans.Position, bot.trans.Position) < distance && !IsInVain(bot, mate) && !IsHelped(bot, mate)
                && Checks.WatcherOf(bot, mate) is null)
                return mate.charData.PvpId;
        }
        return 0;
    }

    /// <summary>Whether another bot is on his way and nearer. Whoever has to fight or hide is not, and a person may have other plans.</summary>
    static bool IsHelped(Player bot, Player downed)
    {
        float own = SimMath.Distance(bot.trans.Position, downed.trans.Position);
        foreach (Player mate in new Squad(bot))
        {
            if (mate != bot && mate.charData is { serverDead: GameEnum.CharDeadState.Live, Is_AI: true, aIState: not (GameEnum.AIState.Attack or GameEnum.AIState.FindCover) } && mate.RescuePvpId == downed.charData.PvpId
                && SimMath.Distance(mate.trans.Position, downed.trans.Position) < own)
                return true;
        }
        return false;
    }
}
