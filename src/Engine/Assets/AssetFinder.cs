namespace LastCamp.Engine;

/// <summary>All files a peer can load from: its packaged resources and the bundles that are open.</summary>
sealed class AssetFinder : IDisposable
{
    readonly List<AssetStore> bundles = [];
    List<AssetStore>? packaged;

    /// <summary>"Resources.pak" and, while developing, the folder "Resources".</summary>
    internal List<AssetStore> Packaged => packaged ??= OpenPackaged();

    internal void Add(AssetStore bundle) => bundles.Add(bundle);
    internal void Remove(AssetStore bundle) => bundles.Remove(bundle);

    /// <summary>Loads what an authored "@path" names: from the same bundle, from other open ones, or from the packaged resources.</summary>
    internal Asset? Load(string path, Type wanted, AssetStore? near)
    {
        if (near?.Load(path, wanted) is { } found)
            return found;
        foreach (AssetStore bundle in bundles)
        {
            if (bundle.Load(path, wanted) is { } other)
                return other;
        }
        return LoadPackaged(path, wanted);
    }

    internal Asset? LoadPackaged(string path, Type wanted)
    {
        foreach (AssetStore store in Packaged)
        {
            if (store.Load(path, wanted) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>A file by its path and extension, in the same order.</summary>
    internal AssetEntry? Find(string path, string extension, AssetStore? near)
    {
        if (near?.Find(path, extension) is { } found)
            return found;
        foreach (AssetStore store in bundles.Concat(Packaged))
        {
            if (store.Find(path, extension) is { } other)
                return other;
        }
        return null;
    }

    /// <summary>A scene by its path or by the last part of it.</summary>
    internal SceneFile? LoadScene(string name)
    {
        foreach (AssetStore store in bundles.Concat(Packaged))
        {
            if (store.Load(name, typeof(SceneFile)) is SceneFile exact)
                return exact;
            AssetEntry? entry = store.Entries.Find(e => e.Extension == ".scene" && e.Path.EndsWith("/" + name, StringComparison.Ordinal));
            if (entry is not null && store.Load(entry, typeof(SceneFile)) is SceneFile found)
                return found;
        }
        return null;
    }

    /// <summary>Forgets packaged assets that are reachable only from here; the runtime's collector finds out which.</summary>
    internal void Sweep()
    {
        var held = new List<(AssetEntry, WeakReference<Asset>)>();
        foreach (AssetEntry e in Packaged.SelectMany(static s => s.Entries))
        {
            held.AddRange(e.Made.Select(a => (e, new WeakReference<Asset>(a))));
            e.Made.Clear();
        }
        // Loading a map leaves as much behind as the map itself takes, and the system gets it back.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        NativeHeap.Trim();
        foreach ((AssetEntry entry, WeakReference<Asset> asset) in held)
        {
            if (asset.TryGetTarget(out Asset? alive))
                entry.Made.Add(alive);
        }
    }

    static List<AssetStore> OpenPackaged()
    {
        var stores = new List<AssetStore>();
        string pak = Path.Combine(Paths.Packaged, "Resources.pak"), folder = Path.Combine(Paths.Packaged, "Resources");
        try
        {
            if (File.Exists(pak))
                stores.Add(AssetStore.OpenZip(File.OpenRead(pak), "Resources.pak"));
            if (Directory.Exists(folder))
                stores.Add(AssetStore.OpenFolder(folder));
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"{pak}(1): can't be opened: {e.Message}");
        }
        return stores;
    }

    public void Dispose()
    {
        foreach (AssetStore store in bundles.Concat(packaged ?? []))
            store.Dispose();
    }
}
