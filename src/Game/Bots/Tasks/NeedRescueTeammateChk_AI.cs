namespace LastCamp.Game.Bots;

/// <summary>Chooses a downed teammate whom nobody helps yet.</summary>
public sealed class NeedRescueTeammateChk_AI : BotTask
{
    public float distance = 50;

    protected override void OnTaskReset() { }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.charData.aIState == GameEnum.AIState.Rescue || bot.charData.serverDead != GameEnum.CharDeadState.Live
            || Checks.CampOf(bot) is not { } camp || Downed(bot, camp) is not { } mate)
            return TaskResult.Failure;
        bot.RescuePvpId = mate;
        return TaskResult.Success;
    }

    int? Downed(Player bot, CampBattleInfo camp)
    {
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (member.PvpId == bot.charData.PvpId || ObjManager.Instance.GetCharacterByPvpId(member.PvpId) is not { } mate)
                continue;
            bool down = mate.charData.serverDead == GameEnum.CharDeadState.NearDead || mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath;
            if (down && mate.charData.currentBaseAction is not (GameEnum.ActionLabel.BeRescued or GameEnum.ActionLabel.RescueSelf)
                && SimMath.Distance(mate.trans.Position, bot.trans.Position) < distance && !IsHelped(bot, camp, member.PvpId))
                return member.PvpId;
        }
        return null;
    }

    /// <summary>Whether somebody else is on his way. Whoever has got into a fight is not.</summary>
    static bool IsHelped(Player bot, CampBattleInfo camp, int downed)
    {
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (member.PvpId != bot.charData.PvpId
                && ObjManager.Instance.GetCharacterByPvpId(member.PvpId) is { charData.serverDead: GameEnum.CharDeadState.Live } mate
                && mate.charData.aIState != GameEnum.AIState.Attack && mate.RescuePvpId == downed)
                return true;
        }
        return false;
    }
}
