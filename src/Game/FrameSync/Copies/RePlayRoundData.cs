namespace LastCamp.Game.FrameSync;

/// <summary>A copy of the running round, or of the time between two.</summary>
public sealed class RePlayRoundData : Kept<RePlayRoundDataInfo>
{
    /// <summary>How long a round's end is shown.</summary>
    const float ExitSeconds = 5;

    public void initData(BattleRound? round)
    {
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
            Record.Scores[camp.Camp] = camp.KillTimes;
        if (round is null)
            return;
        RoundOptions rules = round.Options;
        Record.Exist = true;
        Record.Status = (int)round.Status;
        Record.RestTime = MathHelper.FloatToInt(round.Status switch
        {
            RoundStatus.Readying => round.ReadyTimeRest,
            RoundStatus.Started or RoundStatus.Overtime => round.TotalRoundTime - round.PassedTime,
            RoundStatus.Stopped => round.ExitTimeRest,
            _ => 0,
        });
        Record.MaxExtraCount = rules.MaxExtraCount;
        Record.ExtraTime = MathHelper.FloatToInt(rules.ExtraTime);
        Record.VictoryType = (int)rules.VictoryType;
        Record.VictoryParams = rules.VictoryParams;
        Record.ResurrectTime = MathHelper.FloatToInt(rules.ResurrectionTime);
        Record.InvicibleTime = MathHelper.FloatToInt(rules.InvincibleTime);
        Record.ReadyTime = MathHelper.FloatToInt(rules.ReadyTime);
        Record.VictoryCamp = round.VictoryCampId;
        Record.OpenDeadReplay = rules.OpenDeadReplay;
        Record.OpenLastDeadReplay = rules.OpenLastDeadReplay;
        Record.RoundTime = rules.RoundTime;
        round.Save(Record);
    }

    /// <summary>Enters the round and tells everybody who listens what has happened in it; then sets its clocks.</summary>
    public void ApplyData()
    {
        if (Record.Exist)
            Enter();
        foreach ((int camp, int kills) in Record.Scores)
        {
            if (BattleData.Instance.GetCamp(camp) is not { } known)
                continue;
            known.KillTimes = kills;
            EventCenter.sendForLua(SystemEvent.BATTLE_SYNC_KILL_TIMES, camp);
        }
    }

    void Enter()
    {
        var status = (RoundStatus)Record.Status;
        DebugLog.Log("A running round is entered:", status);
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_ENTER, new RoundOptions
        {
            RoundTime = Record.RoundTime,
            MaxExtraCount = Record.MaxExtraCount,
            ExtraTime = MathHelper.IntToFloat(Record.ExtraTime),
            VictoryType = (VictoryType)Record.VictoryType,
            VictoryParams = Record.VictoryParams,
            ResurrectionTime = MathHelper.IntToFloat(Record.ResurrectTime),
            InvincibleTime = MathHelper.IntToFloat(Record.InvicibleTime),
            ReadyTime = MathHelper.IntToFloat(Record.ReadyTime),
            OpenDeadReplay = Record.OpenDeadReplay,
            OpenLastDeadReplay = Record.OpenLastDeadReplay,
            ExitTime = ExitSeconds,
        });
        if (status >= RoundStatus.Started)
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_START);
        if (status >= RoundStatus.Stopped)
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_END, Record.VictoryCamp, Record.RestTime);
        if (status == RoundStatus.Exited)
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_EXIT);
        (BattleManager.Instance?.BattleScene?.logic as BattleLogicBase)?.CurrentRound?.Resume(status, Record);
        foreach (PlayerBattleInfo player in BattleData.Instance.players.Values.ToArray())
        {
            if (player.Status == PlayerBattleStatus.Entered && player.PvpId > 0)
                EventCenter.sendForNative(SystemEvent.PLAYER_ENTER, player.PvpId);
        }
    }
}
