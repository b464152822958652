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

    /// <summary>Changed settings are written so often, lest a crash take them along.</summary>
    const float SaveSeconds = 2;

    readonly Troubles troubles;
    FirstLoadingView? view;
    double nextSave;

    public GameMain() => troubles = new Troubles(Restart);

    // For the scripts' developer display.
    public string LuaMemory => LuaManager.MemoryText;
    public int loadIdx;
    public int loadTotal;

    /// <summary>Writes a line for every bundle that is loaded after the start.</summary>
    public bool assetLog;

    /// <summary>The main script has run.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Prepares the player's program for its first frame; false when it can't run.</summary>
    public static bool Launch() => Boost.Launch<GameMain>();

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
        if (GameSettings.Instance.isDebugModel)
            LogViewer.Instance?.Offer("Log");
        StartRoutine(StartInRoutine());
    }

    protected override void Tick()
    {
        if (!IsRunning || Time.RealSeconds < nextSave)
            return;
        nextSave = Time.RealSeconds + SaveSeconds;
        Prefs.Save();
        troubles.CheckSettings();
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
    public void sendHttpsStepAction(string EventToken) => GameLuaManager.UseAttributionEvent(EventToken);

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
        yield return BringUp();
    }

    /// <summary>In a routine of its own, the loading may even end by an exception: the player hears of it.</summary>
    IEnumerator BringUp()
    {
        yield return StartRoutine(InitGameAssets());
        if (IsRunning)
            yield return new Wait(PatienceSeconds);
        if (view || !IsRunning)
            troubles.GiveUp();
    }

    void InitManagers()
    {
        Step(1);
        EventCenter.init();
        DebugLog.setLogSwitcher(true, true, true);
        GameManagers.AddTo(Node);
        GameAssetManager.Instance!.FileFailed += troubles.OfFile;
    }

    IEnumerator InitGameAssets()
    {
        GameSettings settings = GameSettings.Instance;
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
            if (settings.isLoadRemoteAsset)
                yield return UpdateContent();
            Step(3);
            yield return GameAssetManager.Instance!.LoadManifest();
            if (!GameAssetManager.Instance.HasManifest)
                yield break;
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
        Step(10);
        yield return GameAssetManager.Instance!.LoadDownloadConfigData();
        onAddFin();
        EventCenter.eventDispatcher.removeListener(SystemEvent.PRELOAD_ONE_FINISH, onAddFin);
        Step(11);
        Localization.Instance.ApplyLanguageSettings();
        LuaManager scripts = Node.Add<LuaManager>();
        scripts.Failed += troubles.OfScript;
        Node.Add<BattleManager>();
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

        // After the scripts, which have set the quality: it decides which shaders are needed.
        Step(13);
        int afterShaders = loadIdx + GameAssetManager.ShaderProgressTotal;
        if (GameSettings.Instance.useAssetBundle)
            yield return GameAssetManager.Instance!.LoadAllShadersAsync(_ => onAddFin());
        // Without their bundle there are no steps, but the bar must reach its end.
        while (loadIdx < afterShaders)
            onAddFin();

        Step(14);
        IsRunning = true;
        scripts.StartLua("Main");
        ActionManager.instance.initExcelSkillId();
        view?.SetTargetProgress(1, "");
        GameSettings.Instance.playMode = GameEnum.PlayMode.SingleMode;
        InitFrameRate();
        GameAssetManager.Instance!.Log = assetLog;
    }

    IEnumerator RestartInRoutine()
    {
        // The wish may come out of the scripts that are about to end.
        yield return null;
        IsRunning = false;
        if (!view)
            OpenFirstLoadingView();
        yield return GameManagers.Reset();
        troubles.Forget();
        yield return BringUp();
    }

    void OpenFirstLoadingView()
    {
        Node? made = Boost.CreateInUI("View/FirstLoadingView", "content");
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
