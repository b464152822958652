using System.Collections;

namespace LastCamp.Game.App;

/// <summary>
/// Brings the player's program from a cold start to the point where the scripts take over: managers, content, tables, sound, scripts.
/// Scripts may ask it to start anew.
/// </summary>
[AutoRegistLua]
public sealed partial class GameMain : ComponentSingleton<GameMain>
{
    const int StoredFrameRate = 2201, DefaultFrameRate = 45;

    /// <summary>Steps of the progress bar for the start of the scripts.</summary>
    const int ScriptSteps = 10;

    /// <summary>So long after their start the scripts must have shown something.</summary>
    const float PatienceSeconds = 2;

    // Keys of texts.
    const int Again = 83, Exit = 84, NoStart = 109, NoStartWhy = 110;

    // For the scripts' developer display.
    public string LuaMemory = "Lua内存使用量: 0 KB";
    public int loadIdx;
    public int loadTotal;

    /// <summary>Writes a line for every bundle that is loaded after the start.</summary>
    public bool assetLog;

    FirstLoadingView? view;

    /// <summary>The main script has run.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Prepares a program with a window: what it needs stands there when its first frame begins.</summary>
    public static void Launch()
    {
        ComponentTypes.Register(typeof(GameMain).Assembly);
        Render.RenderFeatures.Install();
        Engine.App.AtStart(GameLooper.InstallFrameHooks);
        new Node(nameof(GameMain)).Add<GameMain>();
        Boost.InitializeScene();
    }

    protected override void OnCreate()
    {
        Time.TargetFrameRate = 60;
        GameSettings.Instance.isServer = false;
        Node.KeepOnLoad = true;
        Localization.Instance.SetDefultLanguage();
    }

    protected override void OnStart()
    {
        OpenFirstLoadingView();
        StartRoutine(StartInRoutine());
    }

    /// <summary>Starts the program anew, from whatever it is doing.</summary>
    public void Restart()
    {
        StopRoutines();
        StartRoutine(RestartInRoutine());
    }

    /// <summary>The scripts show their first screen.</summary>
    public void CloseFirstLoadingView()
    {
        if (view)
            view.Node.Destroy();
        else
            Log.Write(Level.Warning, "First loading view is null");
        view = null;
    }

    /// <summary>Notes how far players get before they leave.</summary>
    public void sendHttpsStepAction(string EventToken) => DebugLog.Log("Boot step", EventToken);

    /// <summary>Applies the stored picture rate, else that of the settings menu.</summary>
    public static void InitFrameRate()
    {
        int rate = LocalCache.GetInt($"setting_{StoredFrameRate}", 0);
        if (rate == 0 && ExcelData.SettingConfig.Find(StoredFrameRate) is { } row && (uint)(row.State - 1) < (uint)row.FPS.Length)
            rate = row.FPS[row.State - 1];
        GameSettings.Instance.FrameRate = rate > 0 ? rate : DefaultFrameRate;
        GameSettings.Instance.ResetFrame();
    }

    IEnumerator StartInRoutine()
    {
        yield return Wait.FrameEnd;
        Engine.App.NeverSleeps = true;
        InitManagers();
        yield return InitGameAssets();
    }

    void InitManagers()
    {
        Step(1);
        EventCenter.init();
        DebugLog.setLogSwitcher(true, true, true);
        GameManagers.AddTo(Node);
        CameraManager.Instance!.Init();
    }

    IEnumerator InitGameAssets()
    {
        GameSettings settings = GameSettings.Instance;
        if (!view)
            OpenFirstLoadingView();
        if (view)
        {
            view.ResetProgress();
            view.smoothValue = 0.4f;
        }
        loadIdx = 0;
        loadTotal = settings.preLoadCharBoneList.Count + settings.preLoadOldCharBoneList.Count + settings.preLoadAITreeList.Count
            + DataManager.BundleName.Length + ScriptSteps + GameAssetManager.ShaderProgressTotal + 2;
        // After a restart it may listen already.
        EventCenter.eventDispatcher.removeListener(SystemEvent.PRELOAD_ONE_FINISH, onAddFin);
        EventCenter.eventDispatcher.addListener(SystemEvent.PRELOAD_ONE_FINISH, onAddFin);
        if (settings.useAssetBundle)
        {
            Step(2);
            yield return PatchManager.Instance!.Initialize(settings.GetInitWebPath());
            Step(3);
            yield return GameAssetManager.Instance!.LoadManifest();
        }
        yield return startLogicRoutine();
    }

    IEnumerator startLogicRoutine()
    {
        Step(7);
        yield return ExcelData.InitContent();
        onAddFin();
        Step(8);
        SoundManager.Activate();
        Step(9);
        yield return DataManager.Instance!.ReLoadAllData();
        onAddFin();
        EventCenter.eventDispatcher.removeListener(SystemEvent.PRELOAD_ONE_FINISH, onAddFin);
        int shaders = 0;
        if (GameSettings.Instance.useAssetBundle)
            yield return GameAssetManager.Instance!.LoadAllShadersAsync(_ => { shaders++; onAddFin(); });
        // Without their bundle there are no steps, but the bar must reach its end.
        for (; shaders < GameAssetManager.ShaderProgressTotal; shaders++)
            onAddFin();
        Step(11);
        Localization.Instance.ApplyLanguageSettings();
        LuaManager scripts = Node.Add<LuaManager>();
        Node.AddMissingComponent<BattleManager>();
        if (view)
        {
            view.setStateTips(GameEnum.FirstLoadingState.InitGamePreLoad);
            view.smoothValue = 0.2f;
        }
        Step(12);
        yield return scripts.Init();
        for (int i = 0; i < ScriptSteps; i++)
            onAddFin();
        yield return new Wait(0.1f);

        Step(14);
        IsRunning = true;
        scripts.StartLua("Main");
        ActionManager.instance.initExcelSkillId();
        view?.SetTargetProgress(1, "");
        GameSettings.Instance.playMode = GameEnum.PlayMode.SingleMode;
        InitFrameRate();
        GameAssetManager.Instance!.Log = assetLog;
        yield return new Wait(PatienceSeconds);
        if (view)
            TellOfBrokenScripts();
    }

    /// <summary>The scripts have opened no screen: nobody shall look at a full bar for ever.</summary>
    void TellOfBrokenScripts()
    {
        Localization texts = Localization.Instance;
        Log.Write(Level.Error, "The scripts have not opened their first screen");
        BuiltinDialog.Show(texts.GetLocalizedText(NoStart), texts.GetLocalizedText(NoStartWhy), texts.GetLocalizedText(Again), texts.GetLocalizedText(Exit),
            Restart, Engine.App.Quit);
    }

    IEnumerator RestartInRoutine()
    {
        // The wish may come out of the scripts that are about to end.
        yield return null;
        ResetManager();
        yield return InitGameAssets();
    }

    void ResetManager()
    {
        IsRunning = false;
        if (LuaManager.Instance is { } scripts)
            scripts.DestroyNow();
        EventCenter.UnbindScripts();
        EventCenter.eventDispatcher.removeListener(SystemEvent.LUA_INIT_COMPLETE, EventCenter.initLuaTable);
        EventCenter.init();
        ObjManager.Instance.ClearAll();
        CtrlManager.Instance!.ClearAll();
        GameAssetManager.Instance!.OnRestartGame();
    }

    void OpenFirstLoadingView()
    {
        Node? made = Resources.Load<Template>("View/FirstLoadingView")?.Copy(Node.Find("UIRoot")?.Child("content"));
        view = made?.GetBelow<FirstLoadingView>();
        if (made is not null && view is null)
            Log.Write(Level.Error, "First Loading View is null");
    }

    void onAddFin()
    {
        loadIdx++;
        view?.SetTargetProgress((float)loadIdx / loadTotal, "");
    }

    void Step(int number) => sendHttpsStepAction(number.ToString(System.Globalization.CultureInfo.InvariantCulture));
}
