namespace LastCamp.Game.Ui;

/// <summary>
/// Fetches the picture of one widget. A new path drops the load before it with its callbacks; the old picture stays until the new one is there.
/// </summary>
sealed class PictureFetch<T>(T widget, Action<Texture?> show) where T : Component
{
    GameAssetRequest? lastRequest;
    Action<T>? callback;
    LuaFunction? luaCallback;

    internal AsyncStatus Status { get; set; }
    internal string? Path { get; private set; }

    internal void Load(string? path, Action<T>? done, LuaFunction? told)
    {
        if (path == Path)
        {
            (callback, luaCallback) = (done, told);
            if (Status is AsyncStatus.Succeeded or AsyncStatus.Failed)
                Finish();
            return;
        }
        Dismiss();
        (callback, luaCallback, Path) = (done, told, path);
        if (string.IsNullOrEmpty(path))
        {
            show(null);
            Status = AsyncStatus.None;
            Finish();
            return;
        }
        Status = AsyncStatus.Loading;
        GameAssetRequest? request = GameAssetManager.Instance?.LoadAsset<Texture>(path, OnLoaded);
        // The load may have ended already, and what was called then may have asked for another picture.
        if (Path == path && lastRequest is null)
            lastRequest = request;
        else
            request?.Unload();
    }

    internal void OnLoaded(Asset?[] assets)
    {
        bool found = assets is [{ } first, ..] && first;
        Status = found ? AsyncStatus.Succeeded : AsyncStatus.Failed;
        if (!EngineObject.Gone(widget))
            show(found ? assets[0] as Texture : null);
        Finish();
    }

    internal void Finish()
    {
        (Action<T>? done, LuaFunction? told) = (callback, luaCallback);
        (callback, luaCallback) = (null, null);
        done?.Invoke(widget);
        told?.Send(widget);
    }

    internal void Dismiss()
    {
        lastRequest?.Unload();
        (lastRequest, Path, callback, luaCallback) = (null, null, null, null);
    }
}
