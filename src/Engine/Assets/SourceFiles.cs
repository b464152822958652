namespace LastCamp.Engine;

/// <summary>The files that others start from, each read once while a template or record is put together.</summary>
sealed class SourceFiles(AssetStore? near, string from)
{
    readonly Dictionary<string, SourceValue?> read = [];

    internal SourceValue? Node(string path) => Get(path, ".node");
    internal SourceValue? Record(string path) => Get(path, ".json");

    SourceValue? Get(string path, string extension)
    {
        string file = path + extension;
        if (read.TryGetValue(file, out SourceValue? known))
            return known;
        AssetEntry? entry = Peer.Current.Get<AssetFinder>().Find(path, extension, near) ?? Beside(path, extension);
        return read[file] = entry?.Read() is { } bytes ? SourceReader.Read(bytes, entry.Place) : null;
    }

    // Files used only as a base may be named without their folder.
    AssetEntry? Beside(string path, string extension) => near?.Entries.Find(e =>
        e.Extension == extension && e.Path.EndsWith("/" + path, StringComparison.Ordinal) && Path.GetDirectoryName(e.Place) == Path.GetDirectoryName(from));
}
