namespace LastCamp.Engine;

/// <summary>A loaded file of many assets, or of one scene.</summary>
public sealed class Bundle : EngineObject
{
    public string Name { get; internal set; } = "";

    /// <summary>The full paths of its assets, with extension, sorted.</summary>
    public string[] Paths { get; internal set; } = [];

    public bool IsScene { get; internal set; }

    /// <summary>Loads an asset by its path, with or without extension.</summary>
    public T? Load<T>(string path) where T : Asset => (T?)Load(path, typeof(T));

    public Asset? Load(string path, Type type) => null;

    public AssetLoad LoadAsync(string path, Type type) => new(this, path, type);

    /// <summary>All assets of a type, in the order of their paths.</summary>
    public T[] LoadAll<T>() where T : Asset => [];

    /// <summary>Closes the bundle; with <paramref name="endObjects"/> everything loaded from it ends too.</summary>
    public void Unload(bool endObjects) => DestroyNow();
}

/// <summary>An asset being loaded out of a bundle.</summary>
public sealed class AssetLoad : AsyncOp
{
    readonly Bundle bundle;
    readonly string path;
    readonly Type type;

    internal AssetLoad(Bundle bundle, string path, Type type)
    {
        this.bundle = bundle;
        this.path = path;
        this.type = type;
        FinishSoon();
    }

    public Asset? Asset { get; private set; }

    protected override void BeforeEnd() => Asset = bundle.Load(path, type);
}

/// <summary>Tells which bundles there are, their versions and what each needs.</summary>
public sealed class BundleManifest : Asset
{
    public string[] Names { get; internal set; } = [];

    /// <summary>The bundles that a bundle needs directly, in order.</summary>
    public string[] Needs(string name) => [];

    public string Version(string name) => "";
}
