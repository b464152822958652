namespace LastCamp.Game.Battle;

/// <summary>
/// What the rules of all modes share: phases, the seed, who is present, kills, the preview, and what lies in the map. The side that decides
/// orders a phase; every peer then hears of it here and calls the mode's hook.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayLogicDataInfo>]
public abstract partial class BattleLogicBase : IBattleLogic
{
    /// <summary>How many random numbers a battle goes round in.</summary>
    internal const int SeedTable = 10000;

    public virtual BattlePhase Phase { get; set; }

    // The logic frame in which each phase began
    public int BattleBeginFrameId;
    public int BattlePrepareFrameId;
    public int BattleStartFrameId;
    public int BattleFinishedFrameId;
    public int BattleExitFrameId;

    /// <summary>Since when no person has been present; 0 while somebody is.</summary>
    public int EmptyPlayerFrameId;

    public ExcelData.MatchItem? config { get; private set; }
    public ExcelData.MapItem? mapConfig { get; private set; }

    /// <summary>Enters the present phase, when a snapshot has moved it there without its event.</summary>
    internal virtual void Resume() { }

    /// <summary>The rounds played so far.</summary>
    protected readonly List<BattleRound> history = [];

    protected BattleRound? currentRound;

    /// <summary>Events that the rules follow until they are released.</summary>
    protected readonly Subscriptions heard = new();

    /// <summary>Where the named random streams began.</summary>
    protected int SceneBeginSeedIndex { get; private set; }

    public BattleRound? CurrentRound => currentRound;

    public int PlayedRounds => history.Count;

    /// <summary>How long has been fought.</summary>
    public virtual float FightSeconds => Objects.GetTimeDiff(BattleStartFrameId);

    protected static GameSettings Settings => GameSettings.Instance;
    protected static bool isServer => GameSettings.IsServerPort;

    /// <summary>The battle is decided here.</summary>
    protected static bool isCtrlPort => GameSettings.isCtrlPort;

    protected static bool isMultiplayer => GameSettings.isMultiplayer;
    protected static bool isSinglePlayer => GameSettings.IsSingleMode;
    protected static int Now => ObjManager.CurrRenderFrameId;
    protected static ObjManager Objects => ObjManager.Instance;
    protected static GameSceneManager Map => GameSceneManager.Instance!;
    protected static BattleData Data => BattleData.Instance;
    protected static SyncServerGameFrame? Orders => SyncServerGameFrame.Instance;

    // What a mode adds
    protected virtual void OnInit() { }
    protected virtual void OnAddListener() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate(float dt) { }
    protected virtual void OnStop() { }
    protected virtual void OnRelease() { }
    protected virtual void OnBattleBegin() { }
    protected virtual void OnBattleReadying() { }
    protected virtual void OnBattleStart() { }
    protected virtual void OnBattleFinished() { }
    protected virtual void OnBattleEnd() { }

    public void Init()
    {
        Phase = BattlePhase.None;
        // Others get the seed with the command that begins the battle.
        if (isServer || isSinglePlayer)
        {
            if (isSinglePlayer)
                Objects.ResetClock();
            SceneBeginSeedIndex = Seed();
        }
        Time.Scale = 1;
        config = ExcelData.Match.Find(Data.ModeID);
        mapConfig = ExcelData.Map.Find(Data.SceneID);
        OnInit();
        AddListeners();
        OnAddListener();
    }

    public void Start()
    {
        Data.BattleStartTime = GameUtils.GetTimeStamp();
        GetAllBronPoint();
        OnStart();
        if (!isServer)
            DamageTextManager.Instance.Init();
    }

    public void Update(float dt)
    {
        OnUpdate(dt);
        CheckPlayerDisconnect();
        creatCheck();
    }

    public void Stop()
    {
        // The map outlives the players by some frames; a flight that ended then would give the camera to somebody who is gone.
        StopPreview();
        OnStop();
        Data.BattleStopTime = GameUtils.GetTimeStamp();
    }

    public void Release()
    {
        Time.Scale = 1;
        OnRemoveListener();
        OnRelease();
    }

    /// <summary>Opens the frames of a battle that is fought in them, and orders its begin.</summary>
    protected void OpenFrames()
    {
        if (isServer)
            Orders?.StartFrame();
        else if (isMultiplayer)
            SyncClientGameFrame.Instance?.StartFrame();
        Orders?.addBattleBeginCmd(RandomSeed.inst.getBeginSeed(), SceneBeginSeedIndex);
    }

    /// <summary>Starts the simulation of this device anew.</summary>
    public void initSeed()
    {
        Objects.ResetClock();
        Seed();
    }

    /// <summary>Begins the battle's numbers anew. Gives where the named random streams start.</summary>
    internal static int Seed()
    {
        Map.ResetPvpIdIndex();
        Map.PvpCount = 0;
        RandomSeed.inst.Init(Chance.Int(1, SeedTable), SeedTable);
        int index = Chance.Int(1, SeedTable);
        RandomSeed.inst.InitAllSeedIndex(index);
        return index;
    }

    void AddListeners()
    {
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_BEGIN, BattleBegin);
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_READYING, BattleReadying);
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_START, BattleStart);
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_STOP, BattleFinished);
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_END, BattleEnd);
        heard.Add<int, int>(SystemEvent.PLAYER_CONNECTED, OnPlayerConnected);
        heard.Add<int, int>(SystemEvent.PLAYER_DISCONNECTED, OnPlayerDisconnected);
        heard.Add<int>(SystemEvent.PLAYER_ENTER, OnPlayerEnter);
        heard.Add<int>(SystemEvent.PLAYER_EXIT, OnPlayerExit);
        heard.Add<int>(SystemEvent.CHARACTER_ON_CREATE, OnPlayerCreated);
        heard.Add<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, OnPlayerKilled);
        if (!isServer)
            return;
        ServerMsgHandler service = ServerMsgHandler.Instance;
        service.Register<UserQuitBattlePush>(OnPlayerQuitPush);
        service.Register<KickOutBattleRsp>(OnPlayerKickoutRsp);
        service.Register<MidwayJoinPush>(OnPlayerJoinPush);
    }

    protected virtual void OnRemoveListener()
    {
        heard.End();
        if (isServer)
        {
            ServerMsgHandler service = ServerMsgHandler.Instance;
            service.Unregister<UserQuitBattlePush>();
            service.Unregister<KickOutBattleRsp>();
            service.Unregister<MidwayJoinPush>();
        }
    }
}
