namespace LastCamp.Engine;

/// <summary>Fetches bundles, and keeps those that came over the net on the device, by name and version.</summary>
public static class Bundles
{
    static string Root => Path.Combine(Paths.Writable, "Bundles");

    /// <summary>
    /// Starts fetching from an http address, a file URL or a plain path. With <paramref name="cache"/>, what comes from the net
    /// is stored, and a stored copy of that version is used instead.
    /// </summary>
    public static BundleFetch Fetch(string url, string name, string version, bool cache)
    {
        string? storeAt = cache && Web.LocalPath(url) is null ? StoredFile(name, version) : null;
        if (storeAt is not null)
            Directory.CreateDirectory(Path.GetDirectoryName(storeAt)!);
        return new BundleFetch(url, name, storeAt);
    }

    public static bool Cached(string name, string version) => File.Exists(StoredFile(name, version));

    /// <summary>Removes the stored versions of a bundle but for the one to keep.</summary>
    public static void Clear(string name, string? keep)
    {
        if (!IsPlain(name) || !Directory.Exists(Path.Combine(Root, name)))
            return;
        string folder = Path.Combine(Root, name);
        string? kept = keep is null ? null : StoredFile(name, keep);
        try
        {
            foreach (string file in Directory.GetFiles(folder))
            {
                if (file != kept && file != kept + ".part")
                    File.Delete(file);
            }
            if (!Directory.EnumerateFileSystemEntries(folder).Any())
                Directory.Delete(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(Level.Warning, $"Old versions of the bundle '{name}' stay: {e.Message}");
        }
    }

    /// <summary>The names of all bundles with a stored copy.</summary>
    public static string[] Folders() =>
        Directory.Exists(Root) ? Directory.GetDirectories(Root).Select(static d => Path.GetFileName(d)).Order(StringComparer.Ordinal).ToArray() : [];

    static string? StoredFile(string name, string version) =>
        IsPlain(name) && IsPlain(version) ? Path.Combine(Root, name, version) : null;

    // Names and versions come from downloaded lists and must not lead out of the folder.
    static bool IsPlain(string part) => part is not ("" or "." or "..") && part.IndexOfAny(['/', '\\', ':', '\0']) < 0;
}
