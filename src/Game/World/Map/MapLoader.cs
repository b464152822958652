using System.Collections;

namespace LastCamp.Game.World;

/// <summary>
/// Loads a map and unloads it again: its scenes and, for each, the colliders, the walkable ground and the textures that lie beside it.
/// Both are sequences that their owner advances once a frame and that tell how far they have come, from 0 to 1.
/// </summary>
[AutoRegistLua]
public sealed partial class MapLoader
{
    const string BattleFolder = "Scene/Battle/", ServerFolder = "Scene/Server/";
    const float Creep = 0.01f; // keeps the bar moving while others work

    readonly string activeScene;
    readonly List<string> requiredSceneList;
    readonly bool loadMaterialsBackground;
    readonly Queue<IEnumerator<float>> routines = [];
    readonly Dictionary<string, List<GameAssetRequest>> loadRequest = [];

    RoutineHandler? mainRoutine;
    AsyncOp? opening;
    float reflectionIntensity = -1;

    /// <summary>The row of the map; without one, reflections stay as they are.</summary>
    ExcelData.MapItem? mapConfig;

    public MapLoader(string activeScene, bool loadMaterialsBackground, params string[] requiredScenes)
        : this(activeScene, (IEnumerable<string>)requiredScenes, loadMaterialsBackground) { }

    public MapLoader(string activeScene, IEnumerable<string> requiredScenes, bool loadMaterialsBackground)
    {
        this.activeScene = activeScene;
        this.loadMaterialsBackground = loadMaterialsBackground;
        requiredSceneList = [.. requiredScenes];
    }

    // Whoever has no display needs no more of a map than a battle server.
    static bool IsServer => GameSettings.IsServerPort || Peer.Current.Headless;

    /// <summary>The map is there. Without its files nothing comes, and what was to stand on it would fall for ever.</summary>
    public bool HasScene => Scenes.Get(GetSceneName(GetRealScenePath(activeScene, IsServer))) is not null;

    public void SetMapConfig(ExcelData.MapItem? row) => mapConfig = row;

    /// <summary>Where a map's scene lies for this role: the battle server has copies of its own.</summary>
    public static string GetRealScenePath(string path, bool isServer) =>
        isServer && path.Length >= BattleFolder.Length ? ServerFolder + path[BattleFolder.Length..] : path;

    public static string GetSceneName(string path)
    {
        int cut = path.LastIndexOf('/');
        return path[((cut < 0 ? path.LastIndexOf('\\') : cut) + 1)..];
    }

    public IEnumerator<float> StartLoad()
    {
        float done = 0, share = 1f / (requiredSceneList.Count + 1);
        if (!IsServer && CameraManager.Instance?.mainCameraTrans is { } camera)
        {
            // Nothing half loaded is seen from up here.
            camera.Position = new V3(0, 500, 0);
            camera.LocalEuler = new V3(-90, 0, 0);
        }
        foreach (float part in LoadSceneAsync(activeScene, active: true))
            yield return done + share * part;
        done += share;
        yield return done;
        foreach (string path in requiredSceneList)
        {
            foreach (float part in LoadSceneAsync(path, active: false))
                yield return done + share * part;
            done += share;
            yield return done;
        }
        DebugLog.Log("The map is loaded");
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_QUALITY_LEVEL_CHANGED, OnQualityLevelChanged);
        yield return 1;
    }

    /// <summary>Also takes away a map whose loading was broken off.</summary>
    public IEnumerator<float> StartUnload()
    {
        EventCenter.eventDispatcher.removeListener(SystemEvent.ON_QUALITY_LEVEL_CHANGED, OnQualityLevelChanged);
        ForgetSceneQuality();
        float done = 0, share = 1f / (requiredSceneList.Count + 1);
        foreach (string path in requiredSceneList)
        {
            foreach (float part in UnloadSceneAsync(path))
                yield return done + share * part;
            done += share;
            yield return done;
        }
        foreach (float part in UnloadSceneAsync(activeScene))
            yield return done + share * part;
        yield return 1;
    }

    public void OnQualityLevelChanged()
    {
        if (!IsServer)
            ApplySceneQuality();
    }

    IEnumerator<float> LoadSceneAsync(string path, bool active)
    {
        DebugLog.Log("Loading", path);
        path = GetRealScenePath(path, IsServer);
        foreach (float part in OpenSceneAsync(path))
            yield return 0.2f * part;
        DebugLog.Log("Loaded", path);
        Track(200002);
        if (Scenes.Get(GetSceneName(path)) is not { } scene)
            yield break;
        if (active)
        {
            ApplyLightmapSettings(scene);
            Scenes.Current = scene;
            ApplySceneQuality();
        }
        Track(200003);
        if (!IsServer)
            GameQualitySettings.ApplyGrassInstancing();
        Track(200004);

        foreach (float part in LoadSceneColliders(path, scene))
            yield return 0.2f + 0.2f * part;
        Track(200005);
        foreach (float part in LoadNavMesh(path, scene))
            yield return 0.4f + 0.2f * part;
        Track(200006);
        IEnumerator<float> materials = LoadSceneMaterials(path, scene);
        if (loadMaterialsBackground)
        {
            routines.Enqueue(materials);
        }
        else
        {
            foreach (float part in materials)
                yield return 0.6f + 0.2f * part;
        }
        mainRoutine = RoutineEx.Start(SceneExtraRoutine());
        Track(200007);
        yield return 1;
    }

    IEnumerator<float> OpenSceneAsync(string path)
    {
        if (!GameSettings.Instance.useAssetBundle)
            yield break;
        GameAssetRequest request = GameAssetManager.Instance!.LoadScene([path], null);
        AddRequest(path, request);
        float shown = 0;
        while (!request.IsLoadComplete())
        {
            yield return shown;
            shown = MathF.Min(shown + Creep, 0.5f);
        }
        // Why it is missing has been told.
        if (request.GetAssetBundleInfo(0)?.assetBundle is null)
            yield break;
        shown = 0.5f;
        opening = Scenes.Load(path, additive: true);
        while (!opening.Done)
        {
            yield return shown;
            shown = MathF.Min(shown + Creep, 1);
        }
        opening = null;
    }

    IEnumerator<float> LoadSceneColliders(string path, Scene scene) =>
        LoadBeside(path, scene, $"SceneConfig/{GetSceneName(path)}/{(IsServer ? "Server" : "Client")}/Colliders");

    IEnumerator<float> LoadNavMesh(string path, Scene scene) =>
        LoadBeside(path, scene, $"SceneConfig/{GetSceneName(path)}/{GetSceneName(path)}_NavMesh");

    /// <summary>Copies a template that belongs to the scene into it. Without one, the scene goes without.</summary>
    IEnumerator<float> LoadBeside(string path, Scene scene, string asset)
    {
        bool finished = false;
        AddRequest(path, GameAssetManager.Instance!.LoadAsset<Template>(asset, found =>
        {
            finished = true;
            if (found.Length > 0 && found[0] is Template template)
                scene.Take(template.Copy());
        }));
        for (float shown = 0; !finished; shown = MathF.Min(shown + Creep, 1))
            yield return shown;
        yield return 1;
    }

    IEnumerator SceneExtraRoutine()
    {
        while (routines.TryPeek(out IEnumerator<float>? first))
        {
            if (first.MoveNext())
                yield return null;
            else
                routines.Dequeue();
        }
    }

    IEnumerator<float> UnloadSceneAsync(string path)
    {
        DebugLog.Log("Unloading", path);
        path = GetRealScenePath(path, IsServer);
        mainRoutine?.Stop();
        mainRoutine = null;
        routines.Clear();
        // A scene that is just being opened would come after its own end.
        while (opening is { Done: false })
            yield return 0;
        opening = null;
        foreach (float part in UnloadRequests(path))
            yield return 0.5f * part;
        if (Scenes.Get(path) is not null)
        {
            AsyncOp closing = Scenes.Unload(path);
            while (!closing.Done)
                yield return 0.5f + 0.5f * closing.Progress;
        }
        DebugLog.Log("Unloaded", path);
        yield return 1;
    }

    IEnumerator<float> UnloadRequests(string path)
    {
        if (loadRequest.Remove(path, out List<GameAssetRequest>? requests))
        {
            int batch = Math.Max(10, requests.Count / 300), released = 0;
            for (int i = 0; i < requests.Count; i++)
            {
                requests[i].Unload();
                if (++released < batch)
                    continue;
                released = 0;
                yield return (float)i / requests.Count;
            }
        }
        yield return 1;
    }

    void AddRequest(string path, GameAssetRequest request)
    {
        if (!loadRequest.TryGetValue(path, out List<GameAssetRequest>? requests))
            loadRequest[path] = requests = [];
        requests.Add(request);
    }

    /// <summary>Tells how far a player comes in his first battle.</summary>
    static void Track(int code)
    {
        if (GameSettings.Instance.isFirstBattle)
            EventCenter.sendForNativeLua(SystemEvent.ON_SEND_EVENT_TARCKING, code);
    }
}
