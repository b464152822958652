/*
 * Shows a texture in a RawImage by its asset path and leaves the loading to PictureFetch, which
 * sets Picture through the action given in the constructor. Asking for the current path again does
 * not load it twice: the new callbacks replace the old, and run at once if that load has ended.
 */
namespace LastCamp.Game.Ui;

/// <summary>The same as <see cref="AsyncImage"/> for pictures of which a window is shown.</summary>
[AutoRegistLua]
public sealed class AsyncRawImage : RawImage
{
    readonly PictureFetch<AsyncRawImage> fetch;

    public AsyncRawImage() => fetch = new PictureFetch<AsyncRawImage>(this, picture => Picture = picture);

    public AsyncStatus Status { get => fetch.Status; set => fetch.Status = value; }
    public string? assetPath => fetch.Path;
    public int depth => Depth;

    public override void Build(MeshSink sink)
    {
        if (Picture)
            base.Build(sink);
    }

    public void SetTexturePath(string? path) => SetTexturePath(path, null, null);
    public void SetTexturePath(string? path, Action<AsyncRawImage>? callback) => SetTexturePath(path, callback, null);
    public void SetTexturePath(string? path, LuaFunction? luaCallback) => SetTexturePath(path, null, luaCallback);
    public void SetTexturePath(string? path, Action<AsyncRawImage>? callback, LuaFunction? luaCallback) => fetch.Load(path, callback, luaCallback);

    public void SetTexture(Texture? texture)
    {
        // Dropping the load first keeps a late result from replacing this texture. It also clears
        // the path, so asking for the same path later loads it again.
        DismissRequest();
        Picture = texture;
    }

    public void OnTextureLoaded(Asset?[] assets) => fetch.OnLoaded(assets);
    public void CallOnFinished() => fetch.Finish();
    public void DismissRequest() => fetch.Dismiss();

    protected override void OnDispose()
    {
        base.OnDispose();
        DismissRequest();
    }
}
