namespace LastCamp.Game.Battle;

/// <summary>
/// One round of a battle. Every peer counts its time and its kills, but only the side that decides lets it start, go into overtime and end:
/// it orders them, and every peer hears of it.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayRoundDataInfo>(ByHand = "Exist Status RestTime MaxExtraCount ExtraTime VictoryType VictoryParams ResurrectTime InvicibleTime ReadyTime VictoryCamp "
    + "Scores OpenDeadReplay OpenLastDeadReplay RoundTime")]
public sealed partial class BattleRound
{
    const int RoundBuff = 108001002;
    const float SlowSeconds = 3, LastKillSeconds = 5;

    /// <summary>How fast time passes when somebody has won.</summary>
    internal const float SlowScale = 0.5f;

    Transition transition;
    bool isSyncFinished;
    bool finalKillReplay;
    int slowDownFrame, maxSlowdownFrame;

    readonly Subscriptions heard = new();

    LastKill lastKill;

    public BattleRoundData Data { get; private set; } = new();
    public RoundStatus Status { get; private set; }

    /// <summary>The camp that won; 0 for none.</summary>
    public int VictoryCampId { get; private set; }

    /// <summary>Seconds played.</summary>
    public float PassedTime { get; private set; }

    public RoundOptions Options { get; private set; }
    public float AddedExtraTime { get; private set; }
    public int AddedExtraCount { get; private set; }

    /// <summary>The dead come back during the round.</summary>
    public bool Revivable { get; private set; }

    public float ReadyTimeRest { get; private set; }
    public float ExitTimeRest { get; private set; }
    public float TotalRoundTime => Options.RoundTime + AddedExtraTime;

    /// <summary>For so many frames the end of a round is seen at half speed.</summary>
    internal static int SlowFrames => (int)MathF.Ceiling(SlowScale * GameSettings.Instance.FixFrameRate * SlowSeconds);

    static bool IsServer => GameSettings.IsServerPort;
    static bool IsMultiplayer => GameSettings.isMultiplayer;
    static bool Decides => GameSettings.isCtrlPort;

    /// <summary>The scripts and the interface live everywhere but on a battle server.</summary>
    static bool HasInterface => !(IsMultiplayer && IsServer);

    static ObjManager Objects => ObjManager.Instance;
    static SyncServerGameFrame? Orders => SyncServerGameFrame.Instance;

    /// <summary>Clears the field: a round begins without characters and without loose things.</summary>
    public void Init(RoundOptions options)
    {
        Status = RoundStatus.Readying;
        isSyncFinished = false;
        Revivable = options.ResurrectionTime > 0;
        PassedTime = 0;
        Options = options;
        ReadyTimeRest = options.ReadyTime;
        AddedExtraTime = 0;
        AddedExtraCount = 0;
        Data = new BattleRoundData();
        if (IsMultiplayer && !IsServer)
            ObjManager.MyPlayer?.GetCmdPart().On_Joy_Up(false);
        Objects.PlayerPool.recycleAll(true);
        Objects.WeaponPool.recycleAll(true);
        Objects.ItemPool.recycleAll(true);
        if (HasInterface)
            EventCenter.sendForNativeLua(SystemEvent.UI_BAT_ON_ROUND_ENTER, options.ReadyTime);
    }

    public void Start()
    {
        OnAddListener();
        GenerateAllPlayers();
    }

    /// <summary>Goes on where a snapshot says, with what the round's events can't tell.</summary>
    internal void Resume(RoundStatus status, RePlayRoundDataInfo from)
    {
        Load(from);
        (Status, VictoryCampId) = (status, from.VictoryCamp);
    }

    public void Stop() => OnRemoveListener();

    public void OnAddListener()
    {
        heard.Add(SystemEvent.BATTLE_ROUND_START, OnRoundStarted);
        heard.Add<int>(SystemEvent.BATTLE_ROUND_EXTRA_TIME, OnRoundOvertime);
        heard.Add<int, int>(SystemEvent.BATTLE_ROUND_END, OnRoundStopped);
        heard.Add<int>(SystemEvent.CHARACTER_ON_CREATE, OnPlayerCreated);
        heard.Add<int, int>(SystemEvent.CHARACTER_ON_DEAD, OnPlayerDied);
        heard.Add<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, OnPlayerKilled);
        heard.Add<int>(SystemEvent.CHARACTER_REVIVE_ACTIVE, OnPlayerClickReborn);
        heard.Add<int, int, float>(SystemEvent.CHARACTER_ON_WEAPON_BEFORE_DROP, AddWeaponTime);
        heard.Add<int, int, float>(SystemEvent.CHARACTER_ON_WEAPON_EQUIPE_BACK, AddWeaponTime);
        if (IsMultiplayer && !IsServer)
            ClientMgr.Instance?.Register<SyncRoundFinished>(OnRoundFinished);
    }

    public void OnRemoveListener()
    {
        heard.End();
        if (IsMultiplayer && !IsServer)
            ClientMgr.Instance?.Unregister<SyncRoundFinished>(OnRoundFinished);
    }

    /// <summary>One logic frame.</summary>
    public void Update(float dt)
    {
        switch (Status)
        {
            case RoundStatus.Readying:
                ReadyTimeRest -= dt;
                if (transition.IsOpen && ReadyTimeRest <= 0)
                    transition.Order()?.addRoundStart();
                break;
            case RoundStatus.Started or RoundStatus.Overtime when !transition.IsOrdered:
                PassedTime += dt;
                CheckResurrection(dt);
                if (transition.IsOpen && PassedTime >= (Status == RoundStatus.Started ? Options.RoundTime : TotalRoundTime))
                    TimeIsUp();
                break;
            case RoundStatus.Stopped:
                WaitForExit(dt);
                break;
        }
    }

    void TimeIsUp()
    {
        bool extraLeft = AddedExtraCount < Options.MaxExtraCount;
        (bool won, int camp) = CheckVictory();
        // Once in overtime, every overtime there is gets played.
        if (extraLeft && (Status == RoundStatus.Overtime || (!won && camp == 0)))
            transition.Order()?.AddRoundExtraTime(MathHelper.FloatToInt(Options.ExtraTime));
        else
            End(camp);
    }

    void End(int camp)
    {
        VictoryCampId = camp;
        transition.Order()?.addRoundEnd(camp, MathHelper.FloatToInt(Options.ExitTime));
    }

    void WaitForExit(float dt)
    {
        ExitTimeRest -= dt;
        slowDownFrame++;
        if (slowDownFrame >= maxSlowdownFrame && Time.Scale < 1)
        {
            Time.Scale = 1;
            if (!IsServer)
                EventCenter.sendForLua(SystemEvent.UI_BAT_ON_ROUND_STOPPED_CANCEL_SLOWDOWN);
        }
        if (Options.OpenLastDeadReplay && !finalKillReplay && IsMultiplayer && !IsServer && ExitTimeRest is > 0 and <= LastKillSeconds)
        {
            finalKillReplay = true;
            lastKill.Replay();
        }
        if (!transition.IsOpen || ExitTimeRest > 0)
            return;
        Time.Scale = 1;
        transition.Order()?.addRoundExit();
    }

    void OnRoundStarted()
    {
        transition.Done();
        Status = RoundStatus.Started;
        GameSettings.Instance.noDamage = false;
        Time.Scale = 1;
        if (!IsServer)
            EventCenter.sendForNativeLua(SystemEvent.UI_BAT_ON_ROUND_START, TotalRoundTime, PassedTime);
        foreach (Player player in Objects.GetCharOnList())
        {
            player.SetBeginNoBattleCtrl(false);
            player.GetBuffPart().addBuff(RoundBuff, player.charData.PvpId, 0);
        }
        // Nobody needs to search for opponents who have all left the battle.
        if (!Revivable && BattleData.Instance.camps.Count > 1)
            EndWhenWon();
    }

    void OnRoundOvertime(int milliseconds)
    {
        AddedExtraCount++;
        AddedExtraTime += MathHelper.IntToFloat(milliseconds);
        Status = RoundStatus.Overtime;
        transition.Done();
        if (HasInterface)
            EventCenter.sendForLua(SystemEvent.UI_BAT_ON_ROUND_OVERTIME, AddedExtraCount, Options.ExtraTime, TotalRoundTime, PassedTime);
    }

    void OnRoundStopped(int camp, int milliseconds)
    {
        SyncDeadReplay.instance.RelayUpdate(true);
        // Two kills of one frame may both have asked for the end.
        if (Status is RoundStatus.Stopped or RoundStatus.Exited)
            return;
        Status = RoundStatus.Stopped;
        transition.Done();
        ExitTimeRest = MathHelper.IntToFloat(milliseconds);
        VictoryCampId = BattleData.Instance.VictoryCampId = camp;
        if (camp > 0 && BattleData.Instance.GetCamp(camp) is { } winner)
        {
            winner.AddWinTimes(1);
            foreach (TeamBattleInfo team in winner.teams.Values)
                team.AddWinTimes(1);
        }
        if (!IsServer && ObjManager.MyPlayer is { } own)
            TakeControl(own);
        GameSettings.Instance.noDamage = true;
        foreach (Player player in Objects.GetCharOnList())
            Rest(player);
        if (IsServer)
            ServerMgr.Instance?.Broadcast(new SyncRoundFinished());
        if (!HasInterface)
            return;
        EventCenter.sendForLua(SystemEvent.UI_BAT_ON_ROUND_STOPPED);
        SlowDown();
    }

    /// <summary>Without a controller nobody would tell of the keys that are let go.</summary>
    internal static void TakeControl(Player own)
    {
        CmdPart hands = own.GetCmdPart();
        hands.On_Joy_Up(false);
        hands.On_Attack(0, 0);
        hands.On_Aimming(0);
        own.ctrlType = GameEnum.CtrlType.NetCtrl;
    }

    internal static void Rest(Player player)
    {
        bool isOut = player.isDead || player.GetCurStateID() == GameEnum.CharState.Char_Dead || player.charData.HPCur < 1;
        // From now on nobody's keys count, so nobody could be told that he has let go: he would fire on.
        if (!isOut)
            player.GetCmdPart().LetGo();
        player.SetBeginNoBattleCtrl(true);
        if (isOut)
            return;
        player.ChangeState(GameEnum.CharState.Char_Idle, null, false);
        player.ActAnyway(GameEnum.ActionLabel.Stand);
        player.ActAnyway(GameEnum.ActionLabel.UpIdle);
        player.ActAnyway(GameEnum.ActionLabel.AddIdle);
    }

    public void SlowDown()
    {
        Time.Scale = SlowScale;
        slowDownFrame = 0;
        maxSlowdownFrame = SlowFrames;
    }

    /// <summary>The battle server's notice overtakes the frames: whoever watches a replay comes back.</summary>
    void OnRoundFinished(NetworkConnection from, SyncRoundFinished message)
    {
        DebugLog.Log("The server ends the round");
        isSyncFinished = true;
        if (Status is RoundStatus.Stopped or RoundStatus.Exited)
        {
            DebugLog.Log("The round has already ended");
            return;
        }
        if (SyncDeadReplay.instance.replayType != ReplayType.DeadReplay)
            return;
        DebugLog.Log("The replay stops");
        SyncDeadReplay.instance.RelayUpdate(true);
    }

    static void AddWeaponTime(int pvpId, int weaponId, float seconds) => BattleData.Instance.AddWeaponTime(pvpId, weaponId, seconds);
}
