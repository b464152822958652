namespace LastCamp.Engine;

/// <summary>A loaded file of many assets, or of one scene.</summary>
public sealed class Bundle : EngineObject
{
    readonly AssetStore store;

    internal Bundle(string name, AssetStore store)
    {
        this.store = store;
        Name = name;
        Paths = store.Entries.Select(static e => e.FullPath).ToArray();
        Peer.Current.Get<AssetFinder>().Add(store);
    }

    public string Name { get; }

    /// <summary>The full paths of its assets, with extension, sorted.</summary>
    public string[] Paths { get; }

    public bool IsScene => store.IsScene;

    /// <summary>Loads an asset by its path, with or without extension. Null when there is none of that type.</summary>
    public T? Load<T>(string path) where T : Asset => (T?)Load(path, typeof(T));

    public Asset? Load(string path, Type type) => Alive() ? store.Load(path, type) : null;

    /// <summary>Loads an asset in the next frame.</summary>
    public AssetLoad LoadAsync(string path, Type type) => new(this, path, type);

    /// <summary>All assets of a type, in the order of their paths.</summary>
    public T[] LoadAll<T>() where T : Asset
    {
        if (!Alive())
            return [];
        AssetLoaders loaders = Peer.Current.Get<AssetLoaders>();
        var all = new List<T>();
        foreach (AssetEntry e in store.Entries)
        {
            if (loaders.Fits(e, typeof(T)) && store.Load(e, typeof(T)) is T asset)
                all.Add(asset);
        }
        return all.ToArray();
    }

    /// <summary>Closes the bundle. With <paramref name="endObjects"/> everything loaded from it ends too; else that lives on.</summary>
    public void Unload(bool endObjects)
    {
        if (!Alive())
            return;
        Peer.Current.Get<AssetFinder>().Remove(store);
        if (endObjects)
        {
            store.EndAssets();
            store.Dispose();
        }
        DestroyNow();
    }

    protected override void OnEnd()
    {
        Peer.Current.Get<AssetFinder>().Remove(store);
        base.OnEnd();
    }

    public override string ToString() => Name;
}
