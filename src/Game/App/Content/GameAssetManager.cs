using System.Collections;

namespace LastCamp.Game.App;

/// <summary>
/// Loads what the game shows and knows out of content bundles. Whoever needs an asset asks by its path and keeps the answer while using it;
/// ten seconds after the last user let go, it leaves memory.
/// </summary>
public sealed partial class GameAssetManager : ComponentSingleton<GameAssetManager>
{
    const float UnloadInterval = 0.5f;

    readonly Dictionary<string, LoadAssetRequest> loadRequests = [];
    readonly List<GameAssetRequest> waitingHandles = [];
    readonly LinkedList<LoadAssetRequest> waitQueue = new();
    readonly HashSet<LoadAssetRequest> loading = [];
    float maxCacheTime = 10;

    /// <summary>Writes a line for every bundle that is loaded.</summary>
    public bool Log { get; set; }

    /// <summary>A file that belongs to the content is missing or damaged; the text is its name.</summary>
    public event Action<string>? FileFailed;

    public bool HasManifest => manifest is not null;
    public int LoadingAssetsCount => waitQueue.Count;
    public int LoadingRequestCount => waitingHandles.Count;
    public int LoadedAssetsCount => loadRequests.Count - waitQueue.Count;

    protected override void OnStart() => StartRoutine(CheckLoadAssetRequests());

    /// <summary>How long an asset stays after its last user.</summary>
    public void SetMaxCacheTime(float seconds) => maxCacheTime = seconds;

    /// <summary>Unloads at once what nobody uses, as before and after a battle.</summary>
    public void UnloadUnusedAssets()
    {
        List<LoadAssetRequest> unused = ListPool<LoadAssetRequest>.Get();
        foreach (LoadAssetRequest request in loadRequests.Values)
        {
            if (request.IsUnloaded && !loading.Contains(request))
                unused.Add(request);
        }
        foreach (LoadAssetRequest request in unused)
            Forget(request);
        ListPool<LoadAssetRequest>.Release(unused);
    }

    /// <summary>Lets go of everything before the program starts anew; objects made from it live on.</summary>
    public void OnRestartGame()
    {
        // Loads under way would go on with bundles that are no longer there.
        StopRoutines();
        StartRoutine(CheckLoadAssetRequests());
        defaultDownloadData = null;
        downloadConfigData = null;
        downloadedList.Clear();
        ClearShaderCache();
        UnloadUnusedAssets();
        unloadAllLoadedObjects = false;
        foreach (GameAssetRequest handle in waitingHandles)
            handle.Unload();
        waitingHandles.Clear();
        waitQueue.Clear();
        foreach (LoadAssetRequest request in loadRequests.Values)
            request.Destroy();
        loadRequests.Clear();
        foreach (string name in loadedBundles.Keys.ToArray())
            UnloadBundleInternal(name, force: true);
        loading.Clear();
        dependencies.Clear();
        manifest = null;
        unloadAllLoadedObjects = true;
    }

    IEnumerator CheckLoadAssetRequests()
    {
        var wait = new Wait(UnloadInterval);
        while (true)
        {
            yield return wait;
            UnloadOneIdle();
        }
    }

    /// <summary>One at a time, so that no frame has to unload many.</summary>
    void UnloadOneIdle()
    {
        foreach (LoadAssetRequest request in loadRequests.Values)
        {
            if (request.IsUnloaded && Time.Seconds - request.unloadTime > maxCacheTime
                && waitQueue.First?.Value != request && !loading.Contains(request))
            {
                Forget(request);
                return;
            }
        }
    }

    void Forget(LoadAssetRequest request)
    {
        waitQueue.Remove(request);
        loadRequests.Remove(request.path);
        // One that never began to load counts among nobody's users.
        if (request.HoldsBundle)
            UnloadBundle(request.bundleName);
        request.HoldsBundle = false;
        request.Destroy();
    }
}
