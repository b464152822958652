namespace LastCamp.Game.Battle;

/// <summary>The last camp has won. Nobody can be hurt any more, and after a pause the battle ends.</summary>
public sealed class BattleRoyaleFinishedState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.Finished)
{
    const int PauseRow = 39;

    public override void OnAddListener() => heard.Add<int>(SystemEvent.UI_ENTER_WATCHER, OnEnterWatcher);
    public override void OnPlayerEnter(int pvpId) => WatchOnEnter(pvpId);

    public override void OnEnter(object? param)
    {
        _restTime = Config(PauseRow) + Config(PauseRow, 1) - Objects.GetTimeDiff(Rules.BattleFinishedFrameId);
        ChangeCharaterBeGod(true);
        DebugLog.Log("Last Camp: the battle is over");
        AirDropManager.Instance?.EndAirDrop();
        Rules.DestroyAllPoisonCircle();
    }

    public override void OnLeave() => ChangeCharaterBeGod(false);

    public override void Update()
    {
        base.Update();
        if (transition.IsOpen && _passedTime >= _restTime)
            transition.Order()?.AddBattleEndCmd();
    }

    static void ChangeCharaterBeGod(bool isGod)
    {
        foreach (Player player in Objects.GetCharOnList())
            player.charData.beGod = isGod;
    }

    static void OnEnterWatcher(int pvpId) => WatchPlayer(pvpId);
}
