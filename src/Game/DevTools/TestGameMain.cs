using System.Collections;

namespace LastCamp.Game.DevTools;

/// <summary>
/// Boots a map that a developer opened directly: managers, content and scripts as in the real game, then a battle on the open scene.
/// Works alone, as a client and as a battle server.
/// </summary>
public sealed class TestGameMain : ComponentSingleton<TestGameMain>
{
    const string TrainingMap = "TrainingMap", NavMesh = "SceneConfig/NavMesh/{0}_NavMesh";
    const float ReadingSeconds = 1;

    readonly List<Component> behaviourList = [];
    float memTimeRefsh;
    bool luainitCom;

    public string LuaMemory = "Lua内存使用量: 0 KB";

    public T AddBehaviour<T>() where T : Component, new()
    {
        T added = Node.Get<T>() ?? Node.Add<T>();
        behaviourList.Add(added);
        return added;
    }

    public void onGameError() { }

    public void Restart() => StartRoutine(RestartInRoutine());

    protected override void OnCreate()
    {
        Node.KeepOnLoad = true;
        if (Scenes.Current.Name == TrainingMap)
            GameSettings.Instance.modeType = GameEnum.BattleModeType.TrainingMode;
    }

    protected override void OnStart() => StartRoutine(StartInRoutine());

    protected override void Tick()
    {
        if (!luainitCom || (memTimeRefsh -= Time.Delta) > 0)
            return;
        memTimeRefsh = ReadingSeconds;
        LuaMemory = $"Lua内存使用量: {LuaManager.Instance?.getGCCount():0}KB";
    }

    IEnumerator StartInRoutine()
    {
        yield return Wait.FrameEnd;
        luainitCom = false;
        InitManagers();
        yield return InitGameAsset();
    }

    void InitManagers()
    {
        EventCenter.init();
        DebugLog.setLogSwitcher(true, true, true);
        GameManagers.AddTo(Node);
        AddBehaviour<BattleManager>();
        GameSettings settings = GameSettings.Instance;
        if (GameSettings.isMultiplayer && settings.isServer)
        {
            DebugLog.Log("isServer");
            ServerMgr server = AddBehaviour<ServerMgr>();
            AddBehaviour<SyncServerGameFrame>();
            AddBehaviour<SyncGameFrame>();
            server.Register();
        }
        else if (GameSettings.isMultiplayer)
        {
            DebugLog.Log("isClient");
            ClientMgr client = AddBehaviour<ClientMgr>();
            AddBehaviour<SyncClientGameFrame>();
            AddBehaviour<SyncGameFrame>();
            client.RegisterDefault();
        }
        settings.ResetFrame();
        CameraManager.Instance!.Init();
    }

    IEnumerator InitGameAsset()
    {
        if (GameSettings.Instance.useAssetBundle)
        {
            yield return PatchManager.Instance!.Initialize(GameSettings.Instance.GetInitWebPath());
            yield return GameAssetManager.Instance!.LoadManifest();
        }
        yield return DataManager.Instance!.ReLoadAllData();
        if (!GameSettings.IsServerPort)
        {
            LuaManager scripts = AddBehaviour<LuaManager>();
            yield return scripts.Init();
            luainitCom = true;
            scripts.StartLua("TestMain");
        }
        DebugLog.Log("initScenes");
        yield return LoadNavMesh(Scenes.Current);
        yield return ExcelData.InitContent();
        ActionManager.instance.initExcelSkillId();
        BattleManager.Instance!.StartTestScene();
        BattleManager.Instance.StartLogic();
    }

    /// <summary>Ways are looked for where battles are decided.</summary>
    static IEnumerator LoadNavMesh(Scene scene)
    {
        if (!GameSettings.isCtrlPort)
            yield break;
        bool answered = false;
        Template? mesh = null;
        GameAssetManager.Instance!.LoadAsset<Template>(string.Format(System.Globalization.CultureInfo.InvariantCulture, NavMesh, scene.Name), found =>
        {
            mesh = found is [Template template, ..] ? template : null;
            answered = true;
        });
        while (!answered)
            yield return null;
        if (mesh is not null)
            scene.Take(mesh.Copy());
    }

    IEnumerator RestartInRoutine()
    {
        yield return null;
        ObjManager.Instance.ClearAll();
        CtrlManager.Instance!.ClearAll();
        GameAssetManager.Instance!.OnRestartGame();
        yield return InitGameAsset();
    }
}
