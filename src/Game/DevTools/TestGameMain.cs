using System.Collections;

namespace LastCamp.Game.DevTools;

/// <summary>
/// Boots straight into a map, for developers: managers, content and scripts as in the real game, then a battle of what the map holds.
/// Works alone, as a client and as a battle server.
/// </summary>
public sealed class TestGameMain : ComponentSingleton<TestGameMain>
{
    const string TrainingMap = "TrainingMap";
    const float ReadingSeconds = 1;

    MapLoader? loader;
    float memTimeRefsh;
    bool luainitCom;

    /// <summary>The name of the map's scene.</summary>
    public string map = TrainingMap;

    /// <summary>There is no such map.</summary>
    public bool Failed { get; private set; }

    public string LuaMemory = "Memory of the scripts: 0 KB";

    /// <summary>Prepares a program with a window for its first frame; false when it can't run.</summary>
    public static bool Launch(string map)
    {
        TestGameMain? boot = Boost.Launch<TestGameMain>();
        boot?.map = map;
        return boot;
    }

    public void Restart()
    {
        StopRoutines();
        StartRoutine(RestartInRoutine());
    }

    protected override void OnCreate() => Node.KeepOnLoad = true;

    protected override void OnStart()
    {
        LogViewer.Instance?.Offer("REPOORT");
        if (!GameSettings.IsServerPort)
            Boost.CreateInUI(nameof(TestRemoteLua), "tips")?.Active = true;
        StartRoutine(StartInRoutine());
    }

    protected override void Tick() => LuaMemoryShow();

    void LuaMemoryShow()
    {
        if (!luainitCom || (memTimeRefsh -= Time.Delta) > 0)
            return;
        memTimeRefsh = ReadingSeconds;
        LuaMemory = LuaManager.MemoryText;
        LogViewer.Instance?.label?.Value = LuaMemory;
    }

    IEnumerator StartInRoutine()
    {
        yield return Wait.FrameEnd;
        InitManagers();
        yield return InitGameAsset();
    }

    void InitManagers()
    {
        EventCenter.init();
        DebugLog.setLogSwitcher(true, true, true);
        GameManagers.AddTo(Node);
        GameSettings settings = GameSettings.Instance;
        settings.ResetFrame();
        if (GameSettings.isCtrlPort)
            Node.Add<SyncServerGameFrame>();
        if (!GameSettings.isMultiplayer)
            return;
        DebugLog.Log(settings.isServer ? "isServer" : "isClient");
        if (settings.isServer)
        {
            Node.Add<ServerMgr>().Register();
        }
        else
        {
            Node.Add<ClientMgr>().RegisterDefault();
            Node.Add<SyncClientGameFrame>();
        }
        Node.Add<SyncGameFrame>();
    }

    IEnumerator InitGameAsset()
    {
        if (GameSettings.Instance.useAssetBundle)
        {
            yield return PatchManager.Instance!.Initialize(GameSettings.Instance.GetInitWebPath());
            if (GameSettings.Instance.isLoadRemoteAsset)
                yield return PatchManager.Instance.TakeNewest();
            yield return GameAssetManager.Instance!.LoadManifest();
        }
        yield return startLogic();
    }

    IEnumerator startLogic()
    {
        if (map == TrainingMap)
            GameSettings.Instance.modeType = GameEnum.BattleModeType.TrainingMode;
        BattleManager battles = Node.Add<BattleManager>();
        SoundManager.Activate();
        yield return ExcelData.InitContent();
        yield return DataManager.Instance!.ReLoadAllData();
        if (!GameSettings.IsServerPort)
        {
            LuaManager scripts = Node.Add<LuaManager>();
            yield return scripts.Init();
            luainitCom = true;
            scripts.StartLua("TestMain");
        }
        ActionManager.instance.initExcelSkillId();
        DebugLog.Log("initScenes", GameSettings.Instance.playMode);
        if (ExcelData.Map.Values.FirstOrDefault(row => MapLoader.GetSceneName(row.Path) == map) is not { } found)
        {
            DebugLog.LogError("There is no map called", map);
            Failed = true;
            Engine.App.Quit();
            yield break;
        }
        GameSettings settings = GameSettings.Instance;
        settings.SceneId = found.Id;
        // Nobody wins here, so the HUD is that of free practice.
        if (settings.modeType is GameEnum.BattleModeType.TestMode or GameEnum.BattleModeType.TrainingMode)
            settings.MatchModeId = ExcelData.Match.Values.First(static mode => mode.ModeType == (int)GameEnum.BattleModeType.TrainingMode).ModeId;
        loader = new MapLoader(found.Path, loadMaterialsBackground: false);
        loader.SetMapConfig(found);
        foreach (float _ in loader.StartLoad())
            yield return null;
        MakeRoomForDeveloper();
        battles.StartTestScene();
        // The HUD must stand before the rules start, or it misses their first events.
        EventCenter.sendForNativeLua(SystemEvent.OPEN_HUD_BATPANEL);
        while (GameAssetManager.Instance!.LoadingRequestCount > 0)
            yield return null;
        battles.StartLogic();
    }

    /// <summary>Maps for matches have no fighter of their own: one begins where a match would put him.</summary>
    static void MakeRoomForDeveloper()
    {
        List<PlayerDisplay> placed = [];
        All(placed);
        List<Node> own = [], starts = [];
        Node.WithTag(TagHelper.Player, own);
        Node.WithTag(TagHelper.BornPoint, starts);
        if (own.Count == 0 && !placed.Exists(static marker => marker.isMyPlayer) && starts.Count > 0)
        {
            PlayerDisplay marker = new Node("Developer") { World = starts[0].World }.Add<PlayerDisplay>();
            (marker.isMyPlayer, marker.ctrlType) = (true, GameEnum.CtrlType.JoyCtrl);
        }
    }

    IEnumerator RestartInRoutine()
    {
        yield return null;
        luainitCom = false;
        if (GameSettings.isMultiplayer)
        {
            SyncServerGameFrame.Instance?.StopFrame();
            SyncGameFrame.Instance?.StopFrame();
        }
        yield return GameManagers.Reset();
        if (loader is not null)
        {
            foreach (float _ in loader.StartUnload())
                yield return null;
        }
        yield return InitGameAsset();
    }
}
