/*
 * Turns asset paths into shared loads, of which at most ten run at a time. LoadAsset finds or
 * creates one request per path, groups them in a handle, and answers at once or parks the handle
 * in waitingHandles. New requests pass from waitQueue into loading, where LoadAssetInRoutine
 * fetches the bundle and then the asset. Each load that ends, even in failure, starts the next one
 * and then checks the parked handles.
 */
using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    const int MostLoading = 10;

    /// <summary>How much of what was asked for has neither come nor failed yet.</summary>
    public int Awaited => loading.Count + waitQueue.Count;

    public bool IsLoading => Awaited > 0;

    /// <summary>Loads an asset. The callback runs once it is there or has failed, at once if it is there already.</summary>
    public GameAssetRequest LoadAsset<T>(string path, Action<Asset?[]>? callback = null, LoadPriority priority = LoadPriority.Normal) where T : Asset =>
        LoadAsset([path], typeof(T), priority, callback, null);

    public GameAssetRequest LoadAsset<T>(IReadOnlyList<string> paths, Action<Asset?[]>? callback = null, LoadPriority priority = LoadPriority.Normal) where T : Asset =>
        LoadAsset(paths, typeof(T), priority, callback, null);

    public GameAssetRequest LoadAssetLua(string path, Type type, LuaFunction? callback, LoadPriority priority) =>
        LoadAsset([path], type, priority, null, callback);

    public GameAssetRequest LoadAssetLua(IReadOnlyList<string> paths, Type type, LuaFunction? callback, LoadPriority priority) =>
        LoadAsset(paths, type, priority, null, callback);

    /// <summary>Loads the bundles of scenes, which can then be opened by name.</summary>
    public GameAssetRequest LoadScene(IReadOnlyList<string> paths, Action? callback, LoadPriority priority = LoadPriority.Normal) =>
        LoadAsset(paths, typeof(Scene), priority, callback is null ? null : _ => callback(), null);

    /// <summary>The common form: one answer for all paths, each of which counts once.</summary>
    public GameAssetRequest LoadAsset(
        IReadOnlyList<string> paths, Type type, LoadPriority priority, Action<Asset?[]>? callback, LuaFunction? luaCallback)
    {
        var requests = new List<LoadAssetRequest>(paths.Count);
        foreach (string path in paths)
        {
            // A new request starts with one user, and Reuse adds one to a known request. A path
            // repeated within this call adds none, because the handle lets go of each entry once.
            // So the paths a, b, a give two entries, and the callback gets two assets, in order of
            // first appearance.
            if (!loadRequests.TryGetValue(path, out LoadAssetRequest? request))
                request = Enqueue(path, type, priority);
            else if (!requests.Contains(request))
                Reuse(request, priority);
            if (!requests.Contains(request))
                requests.Add(request);
        }

        var handle = new GameAssetRequest(requests, callback, luaCallback);
        // If all is done already, the callback runs before the caller has received the handle.
        if (handle.IsLoadComplete())
            handle.OnLoadComplete();
        else
            waitingHandles.Add(handle);
        return handle;
    }

    LoadAssetRequest Enqueue(string path, Type type, LoadPriority priority)
    {
        var request = new LoadAssetRequest(path, GetBundleNameByPath(path), GetAssetNameByPath(path), type) { priority = priority };
        // Registered before the queue is served, so that a later ask for this path shares the
        // request while it waits or loads.
        loadRequests[path] = request;
        MoveForward(waitQueue.AddLast(request));
        CheckNextLoading();
        return request;
    }

    /// <summary>
    /// Adds a user, which also resets the unload time. Priority only rises: a Low ask leaves a High
    /// request as it is. A request already loading or done has no node in the queue, so there only
    /// the field changes.
    /// </summary>
    void Reuse(LoadAssetRequest request, LoadPriority priority)
    {
        request.Reload();
        if (priority <= request.priority)
            return;
        request.priority = priority;
        if (waitQueue.Find(request) is { } node && node != waitQueue.First)
            MoveForward(node);
    }

    /// <summary>Puts a request before those of lower priority; the first in the queue keeps its place.</summary>
    void MoveForward(LinkedListNode<LoadAssetRequest> node)
    {
        // Walks back past lower priorities and stops at an equal one, which keeps the order of
        // arrival. With Normal A, Normal B, Low C and a new High D, the walk passes C and B and
        // stops at A, the first, giving A, D, B, C.
        LinkedListNode<LoadAssetRequest>? before = node.Previous;
        while (before is not null && before != waitQueue.First && before.Value.priority < node.Value.priority)
            before = before.Previous;
        if (before is null || before == node.Previous)
            return;
        waitQueue.Remove(node);
        waitQueue.AddAfter(before, node);
    }

    /// <summary>Starts the next load, if there is room. Who lost all users while waiting is never loaded.</summary>
    void CheckNextLoading()
    {
        // One call starts at most one load; the loop goes round again only after dropping an
        // abandoned request.
        while (loading.Count < MostLoading && waitQueue.First is { } first)
        {
            waitQueue.RemoveFirst();
            if (first.Value.IsUnloaded)
            {
                // Its path must go too, or the next ask would reuse a request that is no longer
                // queued and would never be done.
                loadRequests.Remove(first.Value.path);
                continue;
            }
            // Added before the routine starts, so that the limit counts it and the unloading of
            // idle assets passes it over.
            loading.Add(first.Value);
            StartRoutine(LoadAssetInRoutine(first.Value));
            return;
        }
    }

    IEnumerator LoadAssetInRoutine(LoadAssetRequest request)
    {
        if (GameSettings.Instance.useAssetBundle)
            yield return LoadFromBundle(request);
        // Set after failures too, or their handles would wait forever. The slot is freed before
        // CheckNextLoading, which would otherwise still count this load.
        request.isDone = true;
        loading.Remove(request);
        CheckNextLoading();
        CheckGameAssetReqeust();
    }

    IEnumerator LoadFromBundle(LoadAssetRequest request)
    {
        AssetBundleInfo? info = GetLoadedAssetBundle(request.bundleName);
        if (info is not null)
        {
            info.referencedCount++;
        }
        else
        {
            bool isManifest = request.assetType == typeof(BundleManifest) && request.bundleName.StartsWith(ABManifest, StringComparison.Ordinal);
            if (Log)
                DebugLog.Log("star Load  bundleName: " + request.bundleName, "loadReqeust.path: ", request.path, "loadReqeust.assetType: ", request.assetType);
            yield return LoadBundleInRoutine(request.bundleName, isManifest ? BundleLoadType.Manifeset : BundleLoadType.Default,
                clearOtherCacheVersion: false, retryNoCache: true);
            info = GetLoadedAssetBundle(request.bundleName);
            if (info is null)
            {
                request.error = "Load bundle failed:" + request.bundleName;
                DebugLog.LogError(request.error);
                yield break;
            }
        }
        // Set only once a bundle was found, because Forget calls UnloadBundle for just those
        // requests that have this mark.
        request.HoldsBundle = true;
        while (!info.isFinish)
            yield return null;
        // A scene bundle has no asset to take out, so the request ends with a null asset and no
        // error.
        if (info.assetBundle is not { } bundle || bundle.IsScene)
            yield break;
        if (request.assetName.Length == 0)
        {
            request.error = "Load assetName null asset failed:" + request.path;
            DebugLog.LogError("loadReqeust.assetName null", request.bundleName, request.path);
            yield break;
        }

        AssetLoad load = bundle.LoadAsync(info.GetAssetPath(request.assetName, request.assetType), request.assetType);
        yield return load;
        request.asset = load.Asset;
        if (request.asset is not null)
            yield break;
        request.error = "Load asset failed:" + request.path;
        DebugLog.LogWarning("Load asset null:", request.bundleName, request.path);
    }

    /// <summary>Tells who waits for assets that are all there, those who asked last first.</summary>
    void CheckGameAssetReqeust()
    {
        // Runs backwards, so that removing a handle shifts only those already checked. Released
        // handles count as complete and leave the list here too.
        for (int i = waitingHandles.Count - 1; i >= 0; i--)
        {
            // A callback may restart the game, which empties the list.
            if (i >= waitingHandles.Count || !waitingHandles[i].IsLoadComplete())
                continue;
            GameAssetRequest handle = waitingHandles[i];
            // Removed before the callback runs, since that may change the list by asking for more
            // assets.
            waitingHandles.RemoveAt(i);
            handle.OnLoadComplete();
        }
    }
}
