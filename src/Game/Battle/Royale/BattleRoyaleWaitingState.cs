namespace LastCamp.Game.Battle;

/// <summary>Everybody comes in: people, then the bots that fill the squads. Meanwhile the loot is laid out.</summary>
public sealed class BattleRoyaleWaitingState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.Waiting)
{
    public override void OnEnter(object? param)
    {
        _restTime = (Rules.config?.BattleWaitingTime ?? 0) - Objects.GetTimeDiff(Rules.BattleBeginFrameId);
        DebugLog.Log("Last Camp: waiting for players");
        Settings.noDamage = true;
        if (GameSettings.IsSingleMode)
            Squads.AddOwn(Rules.config);
        if (Decides)
            GenerateAI();
        Rules.InitAllRefreshItem();
        if (!GameSettings.IsServerPort)
            Map.CreateAchievementManager();
    }

    void GenerateAI()
    {
        // A battle service names its bots itself, and without one it is open how many people come.
        if (GameSettings.IsSingleMode)
            Squads.AddEnemies(Rules.config);
        Orders?.EnterBots();
    }

    public override void Update()
    {
        base.Update();
        if (!transition.IsOpen)
            return;
        (int people, int ready) = Data.CountPeople(static p => p.Status == PlayerBattleStatus.Entered && (p.Ready || GameSettings.IsSingleMode));
        // With nobody to wait for, the time alone decides.
        float share = Rules.config?.ReadyPer ?? 1;
        if (_passedTime < _restTime && (people == 0 || (float)ready / people < share))
            return;
        DebugLog.Log($"Last Camp: {ready} of {people} are here after {_passedTime} s");
        transition.Order()?.AddBattleReadyCmd();
    }
}
