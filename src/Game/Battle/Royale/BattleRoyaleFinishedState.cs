namespace LastCamp.Game.Battle;

/// <summary>The last camp has won, and cheers. Nobody can be hurt any more, and after a pause the battle ends.</summary>
public sealed class BattleRoyaleFinishedState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.Finished)
{
    const int PauseRow = 39, Cheer = 2;

    const float FirstCheer = 1, CheerEvery = 3.2f;

    /// <summary>How often the winners have cheered.</summary>
    int cheers;

    static float SlowSeconds => BattleRound.SlowFrames * Settings.fixDeltaTime;

    /// <summary>Seconds after the end.</summary>
    float Since => Objects.GetTimeDiff(Rules.BattleFinishedFrameId);

    int CheersDue => (int)((Since - FirstCheer) / CheerEvery + 1);

    public override void OnAddListener() => heard.Add<int>(SystemEvent.UI_ENTER_WATCHER, OnEnterWatcher);
    public override void OnPlayerEnter(int pvpId) => WatchOnEnter(pvpId);

    public override void OnEnter(object? param)
    {
        _restTime = Config(PauseRow) + Config(PauseRow, 1) - Since;
        ChangeCharaterBeGod(true);
        LiftTheDowned();
        DebugLog.Log("Last Camp: the battle is over");
        AirDropManager.Instance?.EndAirDrop();
        Rules.DestroyAllPoisonCircle();
        cheers = CheersDue;
        // Whoever comes in later finds them as they are.
        if (cheers == 0)
            Celebrate();
    }

    public override void OnLeave()
    {
        ChangeCharaterBeGod(false);
        Time.Scale = 1;
    }

    public override void Update()
    {
        base.Update();
        if (Since >= SlowSeconds)
            Time.Scale = 1;
        StopBots();
        if (cheers < CheersDue)
        {
            cheers = CheersDue;
            foreach (Player winner in Objects.GetCharOnList())
            {
                if (HasWon(winner) && winner.charData.currentBaseAction is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Display)
                    winner.PlayForView(Cheer);
            }
        }
        if (transition.IsOpen && _passedTime >= _restTime)
            transition.Order()?.AddBattleEndCmd();
    }

    /// <summary>Whoever dives or swims goes on until he has ground under his feet. People are stopped by their own devices, which are ahead of the battle.</summary>
    static void StopBots()
    {
        foreach (Player player in Objects.GetCharOnList())
        {
            if (HasWon(player) && player.charData is { Is_AI: true, isBeginNoCtrl: false } && player.GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch)
                BattleRound.Rest(player);
        }
    }

    static void Celebrate()
    {
        if (GameSettings.isMultiplayer && GameSettings.IsServerPort)
            return;
        if (ObjManager.MyPlayer is { } own && HasWon(own))
            BattleRound.TakeControl(own);
        // The last one falls as slowly as at the end of a round.
        Time.Scale = BattleRound.SlowScale;
    }

    static bool HasWon(Player player) => player.charData.camp == Data.VictoryCampId && !player.IsDeadState();

    /// <summary>All who have won cheer on their feet.</summary>
    static void LiftTheDowned()
    {
        foreach (Player player in Objects.GetCharOnList())
        {
            if (HasWon(player) && player.GetCurStateID() == GameEnum.CharState.Char_NearDeath)
                player.StandUp();
        }
    }

    static void ChangeCharaterBeGod(bool isGod)
    {
        foreach (Player player in Objects.GetCharOnList())
            player.charData.beGod = isGod;
    }

    static void OnEnterWatcher(int pvpId) => WatchPlayer(pvpId);
}
