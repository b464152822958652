namespace LastCamp.Game.Ui;

/// <summary>A picture that menus name by its asset path.</summary>
[AutoRegistLua]
public class AsyncImage : Image
{
    readonly PictureFetch<AsyncImage> fetch;

    public AsyncImage() => fetch = new PictureFetch<AsyncImage>(this, picture => Picture = picture);

    /// <summary>Seen only outside the masks above it.</summary>
    public bool revertMask;

    public AsyncStatus Status { get => fetch.Status; set => fetch.Status = value; }
    public string? assetPath => fetch.Path;
    public int depth => Depth;

    protected override bool ShunsMasks => revertMask;

    /// <summary>Nothing is seen while there is no picture, and not a white rectangle.</summary>
    public override void Build(MeshSink sink)
    {
        if (Picture)
            base.Build(sink);
    }

    public void SetImagePath(string? path) => SetImagePath(path, null, null);
    public void SetImagePath(string? path, Action<AsyncImage>? callback) => SetImagePath(path, callback, null);
    public void SetImagePathLuaCallback(string? path, LuaFunction? luaCallback) => SetImagePath(path, null, luaCallback);
    public void SetImagePath(string? path, Action<AsyncImage>? callback, LuaFunction? luaCallback) => fetch.Load(path, callback, luaCallback);

    /// <summary>Keeps the picture's shape inside a box.</summary>
    public void SetImagePathWithLimitSize(string? path, float width, float height) =>
        SetImagePath(path, image => ImageHelper.MakeImageLimitSize(image, width, height));

    public void SetSprite(Texture? sprite)
    {
        DismissRequest();
        Picture = sprite;
    }

    public void OnImageLoaded(Asset?[] assets) => fetch.OnLoaded(assets);
    public void CallOnFinished() => fetch.Finish();
    public void DismissRequest() => fetch.Dismiss();

    protected override void OnDispose()
    {
        base.OnDispose();
        DismissRequest();
    }
}
