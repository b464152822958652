namespace LastCamp.Game.Battle;

/// <summary>Team mode: a fixed number of rounds, of which the last one decides.</summary>
[AutoRegistLua]
public sealed class BattleLogic_TeamMode : RoundBattleLogic
{
    const int KillsBeforeEnd = 9;

    /// <summary>Whoever came later would have loaded the map for nothing.</summary>
    const float SecondsBeforeEnd = 30;

    /// <summary>People may still join the running battle.</summary>
    bool midwayJoin = true;

    protected override void OnInit()
    {
        DebugLog.Log(isSinglePlayer ? "Team battle, alone" : "Team battle, with others");
        base.OnInit();
    }

    protected override void PrepareField()
    {
        ClearAllWeaponInScene();
        base.PrepareField();
    }

    protected override void AfterRound()
    {
        Objects.RecycleAll(true);
        if (!isCtrlPort)
            return;
        if (history.Count >= (config?.RoundCount ?? 0))
            EndBattle();
        else
            CreateNewRoundCmd(RoundRules());
    }

    protected override void OnUpdate(float dt)
    {
        base.OnUpdate(dt);
        CheckMidwayJoin();
    }

    /// <summary>Near its end a battle takes nobody in any more.</summary>
    void CheckMidwayJoin()
    {
        if (!midwayJoin || !isServer || !Settings.IsHostedServer || history.Count != (config?.RoundCount ?? 0) - 1
            || currentRound is not { Options.VictoryType: VictoryType.KillNumber } round)
            return;
        foreach (CampRoundInfo camp in round.Data.Camps.Values)
        {
            if (round.Options.VictoryParams - camp.KillTimes > KillsBeforeEnd && round.TotalRoundTime - round.PassedTime > SecondsBeforeEnd)
                continue;
            midwayJoin = false;
            DebugLog.Log("Nobody can join any more");
            ServerMsgHandler.Instance.Send(Md.BATTLE_CMD.CloseMidway, new CloseMidway { BattleId = Data.BattleID, ModeId = Data.ModeID });
            return;
        }
    }
}
