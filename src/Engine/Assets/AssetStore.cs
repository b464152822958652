using System.IO.Compression;

namespace LastCamp.Engine;

/// <summary>The files of one bundle or folder with what was loaded from them.</summary>
sealed class AssetStore : IDisposable
{
    readonly Dictionary<string, List<AssetEntry>> byPath = new(StringComparer.Ordinal);
    readonly Lock gate = new();
    readonly ZipArchive? zip;

    AssetStore(ZipArchive? zip) => this.zip = zip;

    /// <summary>Sorted by path.</summary>
    internal List<AssetEntry> Entries { get; private set; } = [];

    internal bool IsScene { get; private set; }

    /// <summary>Opens a zip with its "index.json". Throws <see cref="InvalidDataException"/> when it is none.</summary>
    internal static AssetStore OpenZip(Stream data, string name)
    {
        var zip = new ZipArchive(data, ZipArchiveMode.Read);
        var store = new AssetStore(zip);
        try
        {
            store.ReadIndex(name);
            return store;
        }
        catch
        {
            zip.Dispose();
            throw;
        }
    }

    internal static AssetStore OpenFolder(string folder)
    {
        var store = new AssetStore(null);
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            store.Entries.Add(new AssetEntry(Path.GetRelativePath(folder, file).Replace('\\', '/'), "", file, () => File.ReadAllBytes(file)));
        store.Arrange();
        return store;
    }

    void ReadIndex(string name)
    {
        ZipArchiveEntry index = zip!.GetEntry("index.json") ?? throw new InvalidDataException("it has no index.json");
        SourceValue all = SourceReader.Read(ReadEntry(index), $"{name}/index.json") ?? throw new InvalidDataException("its index.json is broken");
        IsScene = all["scene"]?.Truth ?? false;
        foreach (SourceValue asset in all["assets"]?.Items ?? [])
        {
            string? path = asset["path"]?.Text, file = asset["entry"]?.Text ?? path;
            if (path is null || zip.GetEntry(file!) is not { } entry)
            {
                asset.Complain($"the bundle lacks '{file}'");
                continue;
            }
            string full = Path.GetExtension(path) == "" ? path + Path.GetExtension(file) : path;
            Entries.Add(new AssetEntry(full, asset["type"]?.Text ?? "", $"{name}/{full}", () => ReadEntry(entry)));
        }
        Arrange();
    }

    void Arrange()
    {
        Entries.Sort(static (a, b) => string.CompareOrdinal(a.FullPath, b.FullPath));
        foreach (AssetEntry e in Entries)
        {
            if (!byPath.TryGetValue(e.Path, out List<AssetEntry>? alike))
                byPath[e.Path] = alike = [];
            alike.Add(e);
        }
    }

    byte[] ReadEntry(ZipArchiveEntry entry)
    {
        lock (gate)
        {
            using Stream data = entry.Open();
            byte[] bytes = new byte[entry.Length];
            data.ReadExactly(bytes);
            return bytes;
        }
    }

    /// <summary>The file of an asset by its path, with or without extension.</summary>
    internal AssetEntry? Find(string path, Type wanted)
    {
        AssetLoaders loaders = Peer.Current.Get<AssetLoaders>();
        if (byPath.TryGetValue(path, out List<AssetEntry>? alike) && alike.Find(e => loaders.Fits(e, wanted)) is { } found)
            return found;
        string extension = Path.GetExtension(path);
        return extension != "" && byPath.TryGetValue(path[..^extension.Length], out alike)
            ? alike.Find(e => e.Extension == extension && loaders.Fits(e, wanted))
            : null;
    }

    internal AssetEntry? Find(string path, string extension) =>
        byPath.TryGetValue(path, out List<AssetEntry>? alike) ? alike.Find(e => e.Extension == extension) : null;

    internal Asset? Load(string path, Type wanted) => Find(path, wanted) is { } entry ? Load(entry, wanted) : null;

    internal Asset? Load(AssetEntry entry, Type wanted) =>
        Peer.Current.Get<AssetLoaders>().Load(entry, this, wanted) is { } made && wanted.IsInstanceOfType(made) ? made : null;

    /// <summary>Ends everything that was loaded from here.</summary>
    internal void EndAssets()
    {
        foreach (AssetEntry e in Entries)
        {
            foreach (Asset a in e.Made)
                a.DestroyNow();
            e.Made.Clear();
        }
    }

    public void Dispose() => zip?.Dispose();
}
