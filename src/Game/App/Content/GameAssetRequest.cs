namespace LastCamp.Game.App;

/// <summary>What a caller keeps while it uses the assets it asked for, and unloads when it is done with them.</summary>
[AutoRegistLua]
public sealed class GameAssetRequest(List<LoadAssetRequest>? requests, Action<Asset?[]>? callback, LuaFunction? luaCallback = null) : IDisposable
{
    List<LoadAssetRequest>? requests = requests;
    Action<Asset?[]>? callback = callback;
    LuaFunction? luaCallback = luaCallback;

    public List<LoadAssetRequest>? GetLoadReqeusts() => requests;

    /// <summary>All assets are there or have failed; also true once released.</summary>
    public bool IsLoadComplete()
    {
        if (requests is null)
            return true;
        foreach (LoadAssetRequest request in requests)
        {
            if (!request.isDone)
                return false;
        }
        return requests.Count > 0;
    }

    /// <summary>Gives the assets to whoever asked, once; failed ones are null.</summary>
    public void OnLoadComplete()
    {
        if (requests is null)
            return;
        Action<Asset?[]>? native = callback;
        LuaFunction? script = luaCallback;
        DisposeCallback();
        if (native is null && script is null)
            return;

        var assets = new Asset?[requests.Count];
        for (int i = 0; i < assets.Length; i++)
            assets[i] = requests[i].asset;
        try
        {
            native?.Invoke(assets);
        }
        catch (Exception e)
        {
            // Others wait for their assets too.
            Log.Caught(e);
        }
        script?.Send(assets);
        script?.Dispose();
    }

    /// <summary>Keeps the assets but hears nothing of them.</summary>
    public void DisposeCallback()
    {
        callback = null;
        luaCallback = null;
    }

    /// <summary>Lets go of the assets; they leave memory some time after their last user.</summary>
    public void Unload()
    {
        DisposeCallback();
        List<LoadAssetRequest>? held = requests;
        requests = null;
        foreach (LoadAssetRequest request in held ?? [])
            request.Unload();
    }

    public void Dispose() => Unload();

    public Asset? GetAsset(int index) => At(index)?.asset;

    /// <summary>The bundle that an asset came from, for finding others beside it.</summary>
    public AssetBundleInfo? GetAssetBundleInfo(int index) =>
        At(index) is { } request ? GameAssetManager.Instance?.GetLoadedAssetBundle(request.bundleName) : null;

    LoadAssetRequest? At(int index) => requests is not null && (uint)index < (uint)requests.Count ? requests[index] : null;
}
