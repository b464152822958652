namespace LastCamp.Game.Battle;

/// <summary>
/// Rules of the modes in which two camps play rounds: players come in, everybody gets ready, the rounds follow one another, the result stands,
/// the battle ends. The modes differ in when it is won and in what a round brings.
/// </summary>
public abstract class RoundBattleLogic : BattleLogicBase
{
    const float SettlementSeconds = 5;

    /// <summary>Milliseconds for which the result stands.</summary>
    internal const int StopDelay = 5000;

    float BattleWaitingTimeRest, ReadyTimeRest, BattleSettlementTimeRest;

    Transition transition;
    LastKill lastKill;

    static bool IsFollower => isMultiplayer && !isServer;

    /// <summary>Rounds that were ordered before the battle ended change nothing.</summary>
    protected bool Ignores => Phase == BattlePhase.Finished;

    /// <summary>A round is over and filed; the mode goes on to the next or ends the battle.</summary>
    protected abstract void AfterRound();

    /// <summary>Things of the map that a new round needs.</summary>
    protected virtual void SetRoundUp() { }

    /// <summary>Without the pauses before and after each round.</summary>
    public override float FightSeconds => history.Sum(static round => round.PassedTime) + (currentRound?.PassedTime ?? 0);

    protected virtual RoundOptions RoundRules(float exitTime = 5) => config is not { } mode ? default : new RoundOptions
    {
        RoundTime = Settings.RoundSeconds > 0 ? Settings.RoundSeconds : mode.RoundTime,
        MaxExtraCount = Settings.RoundSeconds > 0 ? 0 : mode.MaxExtraCount,
        ExtraTime = mode.ExtraTime,
        VictoryType = (VictoryType)mode.VictoryType,
        VictoryParams = mode.VictoryPar,
        ResurrectionTime = mode.ResurrectionTime,
        InvincibleTime = mode.InvincibleTime,
        ReadyTime = mode.ReadyTime,
        OpenDeadReplay = true,
        ExitTime = exitTime,
    };

    protected override void OnInit()
    {
        BattleSettlementTimeRest = SettlementSeconds;
        BattleWaitingTimeRest = Settings.WaitingSeconds > 0 ? Settings.WaitingSeconds : config?.BattleWaitingTime ?? 0;
        ReadyTimeRest = mapConfig?.DesTime ?? 0;
        Settings.noDamage = true;
        transition.Done();
    }

    protected override void OnAddListener()
    {
        heard.Add<RoundOptions>(SystemEvent.BATTLE_ROUND_ENTER, OnRoundEnter);
        heard.Add<int, int>(SystemEvent.BATTLE_ROUND_END, OnRoundStopped);
        heard.Add(SystemEvent.BATTLE_ROUND_EXIT, OnRoundExit);
        if (isSinglePlayer)
            heard.Add<int, object>(SystemEvent.CHARACTER_ON_USEREQUIP_WEAPONSLOT, OnGunChosen);
    }

    protected override void OnStart()
    {
        OpenFrames();
        PrepareField();
        if (isCtrlPort)
            GenerateAI();
        if (isSinglePlayer)
            SinglePlay.AddOwnPlayer();
    }

    protected virtual void PrepareField() => ClearAllPlayer();

    static void GenerateAI()
    {
        if (isSinglePlayer)
            SinglePlay.AddBots();
        Orders?.EnterBots();
    }

    protected override void OnUpdate(float dt)
    {
        switch (Phase)
        {
            case BattlePhase.Waiting:
                BattleWaitingUpdate(dt);
                break;
            case BattlePhase.Prepare:
                ReadyTimeRest -= dt;
                if (transition.IsOpen && ReadyTimeRest <= 0)
                    transition.Order()?.AddBattleStartCmd();
                break;
            case BattlePhase.Battle when currentRound is { } round:
                round.Update(dt);
                break;
            case BattlePhase.Battle when transition.IsOpen && history.Count == 0:
                transition.Order()?.addRoundEnter(RoundRules());
                break;
            case BattlePhase.Finished:
                BattleFinishedUpdate(dt);
                break;
        }
    }

    void BattleWaitingUpdate(float dt)
    {
        BattleWaitingTimeRest -= dt;
        if (!transition.IsOpen)
            return;
        (int people, int entered) = Data.CountPeople(static p => p.Status == PlayerBattleStatus.Entered);
        // Nobody has announced the players of a server that anybody may join.
        if (isServer && !Settings.IsHostedServer && entered < Settings.PlayersExpected)
            return;
        if (BattleWaitingTimeRest <= 0 || (people > 0 && config is { } mode && mode.ReadyPer <= (float)entered / people))
            transition.Order()?.AddBattleReadyCmd();
    }

    void BattleFinishedUpdate(float dt)
    {
        BattleSettlementTimeRest -= dt;
        if (transition.IsOpen && BattleSettlementTimeRest <= 0)
            transition.Order()?.AddBattleEndCmd();
    }

    protected void EndBattle() => transition.Order()?.AddBattleStopCmd(StopDelay);

    protected override void OnBattleReadying()
    {
        transition.Done();
        ReadyTimeRest = (mapConfig?.DesTime ?? 0) - Objects.GetTimeDiff(BattlePrepareFrameId);
        DebugLog.Log("The round begins in, seconds:", ReadyTimeRest);
        foreach (Player player in Objects.GetCharOnList())
        {
            // He may have fired about while he waited for the others, and from now on nobody hears that he lets go.
            player.GetCmdPart().LetGo();
            player.SetBeginNoBattleCtrl(true);
            player.ActAnyway(GameEnum.ActionLabel.Stand);
        }
        if (!isServer)
        {
            ObjManager.MyPlayer?.GetCmdPart().On_Joy_Up(false);
            Map.CreateAchievementManager();
            StartPreview();
        }
        Map.initPathFinder();
    }

    protected override void OnBattleStart()
    {
        transition.Done();
        if (isServer)
            return;
        StopPreview();
        SoundManager.PlayBackGroundSound();
    }

    protected override void OnBattleFinished()
    {
        transition.Done();
        BattleSettlementTimeRest = SettlementSeconds - Objects.GetTimeDiff(BattleFinishedFrameId);
        if (IsFollower)
            lastKill.Replay();
    }

    protected static void CreateNewRoundCmd(RoundOptions options) => Orders?.addRoundEnter(options);

    void OnRoundEnter(RoundOptions options)
    {
        if (Ignores)
            return;
        transition.Done();
        if (currentRound is { } old)
        {
            DebugLog.LogError("A round is to begin while one is running");
            old.OnRemoveListener();
        }
        var round = new BattleRound();
        currentRound = round;
        round.Init(options);
        SetRoundUp();
        round.Start();
        if (!IsFollower)
            return;
        SyncDeadReplay.instance.CloseDeadRePlay();
        SyncDeadReplay.instance.OpenDeadRePlay();
    }

    /// <summary>The round sees to its own end. Its last kill may have decided the battle, which is only known later.</summary>
    void OnRoundStopped(int camp, int milliseconds)
    {
        if (IsFollower)
            SyncDeadReplay.instance.Keep(lastKill.End);
    }

    void OnRoundExit()
    {
        if (Ignores)
            return;
        transition.Done();
        if (currentRound is not { } round)
        {
            DebugLog.LogError("No round is running");
            return;
        }
        LeaveRound();
        round.OnRemoveListener();
        history.Add(round);
        Data.VictoryCampId = round.VictoryCampId;
        currentRound = null;
        CameraManager.Instance?.FocusPlayer(null);
        if (!isServer)
            SoundManager.ClearAllBanks();
        AfterRound();
    }

    protected virtual void LeaveRound() { }

    protected override void OnPlayerEnter(int pvpId)
    {
        base.OnPlayerEnter(pvpId);
        if (currentRound is { } round)
            round.OnPlayerEnter(pvpId);
        else if (Data.GetPlayerByPvpId(pvpId) is { } player && Objects.GetCharacterByPvpId(pvpId) is null)
            Orders?.addCreatCharCmd(pvpId, player.Camp, player.IsAI);
    }

    protected override void OnPlayerExit(int pvpId)
    {
        base.OnPlayerExit(pvpId);
        Objects.GetCharacterByPvpId(pvpId)?.recycleSelfImm();
        currentRound?.OnPlayerExit(pvpId);
    }

    protected override void OnPlayerKilled(KillInfo kill)
    {
        base.OnPlayerKilled(kill);
        lastKill.Take(kill);
    }

    static void OnGunChosen(int gun, object attachments)
    {
        if (Data.GetPlayerByPvpId(Map.MypvpId) is { } own)
            Orders?.ChooseGun(own, gun);
    }

    protected override void OnStop()
    {
        currentRound?.OnRemoveListener();
        currentRound = null;
        if (isServer)
            Orders?.StopFrame();
    }

    protected override void OnRelease()
    {
        history.Clear();
        if (isMultiplayer && isServer)
            ServerMgr.Instance?.StopServer();
        Map.RemoveAchievementManager();
    }
}
