using System.Collections;

namespace LastCamp.Game.Battle;

public sealed partial class BattleManager
{
    static ReadOnlySpan<int> GunEffects => [7000, 7001, 7002, 7003, 7004, 7005, 1021, 1111001];

    /// <summary>Adds the managers that this program's part in the battle needs, and makes its scene role.</summary>
    public void StartScene()
    {
        TakeModeType();
        GameSettings settings = GameSettings.Instance;
        if (ExcelData.Map.Find(BattleData.Instance.SceneID) is { } map)
            settings.MapName = map.Path;
        switch (settings.playMode)
        {
            case GameEnum.PlayMode.SingleMode:
            case GameEnum.PlayMode.ReplayMode:
                AddManager<SyncClientGameFrame>();
                AddManager<SyncServerGameFrame>();
                AddManager<SyncGameFrame>();
                AddWorldManagers();
                BattleScene = new BattleScene_Single();
                break;
            case GameEnum.PlayMode.MultiplayerMode when settings.isServer:
                ServerMgr server = AddManager<ServerMgr>();
                AddManager<SyncServerGameFrame>();
                AddManager<SyncGameFrame>();
                AddWorldManagers();
                server.Register();
                BattleScene = new BattleScene_Server();
                break;
            case GameEnum.PlayMode.MultiplayerMode:
                StartClientScene();
                break;
        }
    }

    /// <summary>Sets up a battle on a scene that a developer opened directly.</summary>
    public void StartTestScene()
    {
        GameSettings settings = GameSettings.Instance;
        BattleData data = BattleData.Instance;
        data.ModeID = settings.MatchModeId;
        data.SceneID = settings.SceneId;
        if (ExcelData.Map.Find(data.SceneID) is { } map)
            settings.MapName = map.Path;
        AddWorldManagers();
        if (!GameSettings.isMultiplayer)
            BattleScene = new BattleScene();
        else if (settings.isServer)
            BattleScene = new BattleScene_Server();
        else
            StartClientScene();
    }

    void StartClientScene()
    {
        ClientMgr client = AddManager<ClientMgr>();
        AddManager<SyncClientGameFrame>();
        AddManager<SyncGameFrame>();
        AddWorldManagers();
        client.RegisterDefault();
        BattleScene = new BattleScene_Client();
    }

    void AddWorldManagers()
    {
        AddManager<PoisonCircleManager>();
        AddManager<ParachutingManager>();
        AddManager<AirDropManager>();
    }

    /// <summary>Gives the battle a manager that ends with it.</summary>
    public T AddManager<T>() where T : Component, new()
    {
        T manager = Node.Get<T>() ?? Node.Add<T>();
        if (!managers.Contains(manager))
            managers.Add(manager);
        return manager;
    }

    public void RemoveManager<T>() where T : Component
    {
        if (Node.Get<T>() is not { } manager)
            return;
        managers.Remove(manager);
        manager.DestroyNow();
    }

    public void ClearManagers()
    {
        foreach (Component manager in managers)
            manager.DestroyNow();
        managers.Clear();
    }

    /// <summary>Makes what the first shots and pick-ups need, so that none has to load in the middle of a fight.</summary>
    public void preloadAll()
    {
        GameSettings settings = GameSettings.Instance;
        if (settings.isServer)
            return;
        DebugLog.Log("Loading what the battle needs");
        ObjManager objects = ObjManager.Instance;
        Warm(objects.CreatObjBaseByEffectId(Gun.BulletEffect, null, GameEnum.ObjType.Bullet, true, false));
        foreach (int id in ObjManager.TracerEffects)
            Warm(objects.CreatObjBaseByEffectId(id, null, GameEnum.ObjType.BulletFlyEf, true, false));
        objects.PrepareShots();
        foreach (int id in GunEffects)
        {
            EffectBase effect = objects.CreatEffectById(id, null, GameEnum.EffectType.Effect, true);
            effect.initView("");
            effect.recycleSelfImm();
        }
        if (settings.modeType != GameEnum.BattleModeType.BattleRoyale)
        {
            objects.PrepareGuns();
            return;
        }
        foreach (ExcelData.BattleItemRefreshItem row in ExcelData.BattleItemRefresh.Values)
        {
            if (row.IsUse && objects.CreatItemById(row.ItemID, null, 0) is { } item)
                Warm(item);
        }
    }

    static void Warm(ObjBase made)
    {
        made.initView("");
        made.recycleSelfImm();
    }

    /// <summary>Loads the stage behind the menus, unless there is one.</summary>
    public void LoadLobbyScene(string scenePath, Action<float> onLoading, Action onComplete)
    {
        if (lobbySceneLoader is null)
            StartRoutine(LoadLobby(new MapLoader(scenePath, loadMaterialsBackground: false), onLoading, onComplete));
    }

    public void UnLoadLobbyScene()
    {
        if (lobbySceneLoader is { } old)
            leavingLobby = StartRoutine(UnloadLobby(old));
    }

    IEnumerator LoadLobby(MapLoader lobby, Action<float> onLoading, Action onComplete)
    {
        lobbySceneLoader = lobby;
        foreach (float part in lobby.StartLoad())
        {
            onLoading(part);
            yield return null;
            // Whoever unloads it meanwhile takes what is there.
            if (lobbySceneLoader != lobby)
                yield break;
        }
        onComplete();
    }

    IEnumerator UnloadLobby(MapLoader old)
    {
        lobbySceneLoader = null;
        foreach (float _ in old.StartUnload())
            yield return null;
    }
}
