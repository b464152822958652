using System.Collections;

namespace LastCamp.Game.Battle;

/// <summary>
/// The entry of every battle: brings it up and takes it down in steps, one a frame, so that the loading view keeps moving.
/// It holds the map, the managers that live as long as the battle, and the scene role that runs the rules.
/// </summary>
[AutoRegistLua]
public sealed partial class BattleManager : ComponentSingleton<BattleManager>
{
    readonly List<Component> managers = [];
    MapLoader? loader;
    MapLoader? lobbySceneLoader;
    Routine? starting;
    Routine? stopping;
    Routine? leavingLobby;
    bool waitForRegister;
    Action? onLoadSceneFinished;

    /// <summary>The role of the running battle; none outside.</summary>
    public IBattleScene? BattleScene { get; internal set; }

    public SceneStatus Status { get; private set; }

    /// <summary>The map of the last battle could not be loaded.</summary>
    public bool MapFailed { get; private set; }

    /// <summary>The rules run.</summary>
    public bool LogicStarted { get; private set; }

    public BattleRoyalePhase battleRoyalePhase;

    /// <summary>The battle service knows this battle server.</summary>
    public bool registered;

    public BattlePhase BattlePhase => BattleScene?.logic?.Phase ?? BattlePhase.None;

    /// <summary>How long the fight has lasted, also before this player came.</summary>
    public int FightSeconds => (int)((BattleScene?.logic as BattleLogicBase)?.FightSeconds ?? 0);

    /// <summary>Seconds for which the server still keeps this player's place, when nothing has been heard of it.</summary>
    public float KeepsPlaceFor => ((BattleScene?.logic as BattleLogicBase)?.MaxReconnectedTime ?? 0) * GameSettings.Instance.fixDeltaTime - (SyncGameFrame.Instance?.SilentFor ?? 0);

    protected override void Tick() => ReflashBattleRoyalePhase();

    /// <summary>
    /// Loads the map that the settings name and sets up the battle that <see cref="BattleData"/> describes. A battle that is just being
    /// left is left first.
    /// </summary>
    public void StartBattle(bool waitForRegister, Action? onLoadSceneFinished)
    {
        this.waitForRegister = waitForRegister;
        this.onLoadSceneFinished = onLoadSceneFinished;
        registered = false;
        GameSettings settings = GameSettings.Instance;
        BattleData data = BattleData.Instance;
        settings.MatchModeId = data.ModeID;
        settings.SceneId = data.SceneID;
        TakeModeType();
        StopRoutine(starting);
        starting = StartRoutine(StartInSteps(settings.playMode));
    }

    /// <summary>Leaves the battle, also one that is still loading.</summary>
    public void StopBattle()
    {
        StopRoutine(starting);
        starting = null;
        if (Status != SceneStatus.Unloading)
            stopping = StartRoutine(StopInSteps());
    }

    /// <summary>Takes down the battle and the stage, however far they have come, and ends when both are gone.</summary>
    internal IEnumerator LeaveAll()
    {
        if (Status != SceneStatus.None || BattleScene is not null)
            StopBattle();
        yield return stopping;
        // Who stands on the stage goes before it does.
        ObjManager.Instance.ClearAll();
        UnLoadLobbyScene();
        yield return leavingLobby;
    }

    /// <summary>Starts the rules. On clients the scripts decide when.</summary>
    public void StartLogic()
    {
        if (LogicStarted || BattleScene is not { } scene)
            return;
        LogicStarted = true;
        scene.Init();
        scene.Start();
    }

    /// <summary>Ends the rules, and with them all that this battle has brought along, even if they had not begun.</summary>
    public void StopLogic()
    {
        if (LogicStarted && BattleScene is { } scene)
        {
            scene.Stop();
            scene.Destroy();
        }
        LogicStarted = false;
        BattleScene = null;
        ClearManagers();
    }

    public void ReflashBattleRoyalePhase()
    {
        BattlePhase phase = BattlePhase;
        battleRoyalePhase = phase != BattlePhase.Battle ? (BattleRoyalePhase)phase
            : ParachutingManager.Instance?.Ship?.Status switch
            {
                AirShipStatus.FlyIn => BattleRoyalePhase.AirshipFlyIn,
                AirShipStatus.Parachuting => BattleRoyalePhase.AirshipParachutable,
                _ => BattleRoyalePhase.Battle,
            };
    }

    IEnumerator StartInSteps(GameEnum.PlayMode mode)
    {
        if (stopping is { Done: false })
        {
            yield return stopping;
            // The end of a battle leads back to single play.
            GameSettings.Instance.playMode = mode;
        }
        Status = SceneStatus.Loading;
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_LOADING_START);
        yield return null;

        GameSettings settings = GameSettings.Instance;
        loader = new MapLoader(settings.MapName, loadMaterialsBackground: false);
        loader.SetMapConfig(ExcelData.Map.Find(settings.SceneId));
        foreach (float part in loader.StartLoad())
        {
            Tell(MapShare(part) * MapLoaded);
            yield return null;
        }
        MapFailed = !loader.HasScene;
        if (MapFailed)
        {
            StopBattle();
            yield break;
        }
        Action? loaded = onLoadSceneFinished;
        onLoadSceneFinished = null;
        loaded?.Invoke();

        while (waitForRegister && !registered)
            yield return null;
        TakeModeType();
        while (settings.isServer && settings.IsHostedServer && BattleData.Instance.BattleStatus != BATTLE_STATUS.Start)
            yield return null;

        StartScene();
        if (settings.isServer)
            StartLogic();
        yield return null;
        EventCenter.sendForNativeLua(SystemEvent.OPEN_HUD_BATPANEL);
        GameAssetManager.Instance?.UnloadUnusedAssets();
        yield return null;
        yield return Resources.Sweep();
        float stocked = LaterWorld.IsWanted ? Stocked : 1;
        yield return AddManager<ViewStock>().Fill(share => Tell(SimMath.Lerp(MapLoaded, stocked, share)));
        preloadAll();
        if (LaterWorld.IsWanted)
            yield return AddManager<LaterWorld>().Load();
        Tell(1);
        Status = SceneStatus.Battling;
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_LOADING_END);

        static void Tell(float share) => EventCenter.sendForLua(SystemEvent.BATTLE_ON_LOADING, share);
    }

    IEnumerator StopInSteps()
    {
        Status = SceneStatus.Unloading;
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING_START, 0);
        StopLogic();
        RemoveManager<LaterWorld>();
        Peer.Current.Forget<IOfOneBattle>();
        // What the battle put off must not happen after it.
        TimerManager.Instance.ClearAllTimer();
        AIManager.Instance.ClearAllAI();
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING, 0.01f);
        yield return null;
        ObjManager.Instance.ClearAll();
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING, 0.05f);
        yield return null;
        CtrlManager.Instance?.ClearAll();
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING, 0.1f);
        yield return null;
        SoundManager.ClearAllBanks();
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING, 0.15f);
        yield return null;
        CameraManager.Instance?.ResetMainCamera();
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING, 0.2f);
        yield return null;
        yield return null;

        if (loader is not null)
        {
            foreach (float part in loader.StartUnload())
            {
                EventCenter.sendForLua(SystemEvent.BATTLE_ON_UNLOADING, MapShare(part));
                yield return null;
            }
            loader = null;
        }
        GameQualitySettings.OnSwitchBattle();
        Status = SceneStatus.None;
        GameSettings.Instance.playMode = GameEnum.PlayMode.SingleMode;
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_UNLOADING_END);
        yield return null;
        GameAssetManager.Instance?.UnloadUnusedAssets();
        yield return null;
        yield return Resources.Sweep();
    }

    /// <summary>How far the progress bar is when the map is there, and when all that a fight shows is; a world for replays comes last.</summary>
    const float MapLoaded = 0.4f, Stocked = 0.9f;

    /// <summary>The first fifth of loading a map belongs to what lies around it.</summary>
    static float MapShare(float part) => 0.2f + 0.8f * part;

    static void TakeModeType()
    {
        if (ExcelData.Match.Find(BattleData.Instance.ModeID) is { } row)
            GameSettings.Instance.modeType = (GameEnum.BattleModeType)row.ModeType;
    }

    /// <summary>What happens to the scene of a battle.</summary>
    [AutoRegistLua]
    public enum SceneStatus
    {
        None = 0,
        Loading = 1,
        Battling = 2,
        Unloading = 3,
    }

    /// <summary>The phase of a battle royale as players see it: the air ship's flight counts as well.</summary>
    [AutoRegistLua]
    public enum BattleRoyalePhase
    {
        None = 0,
        Waiting = 1,
        Prepare = 2,
        AirshipFlyIn = 6,
        AirshipParachutable = 7,
        Battle = 3,
        Finished = 4,
        Exited = 5,
    }
}
