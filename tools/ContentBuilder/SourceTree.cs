using System.Security.Cryptography;

namespace LastCamp.ContentBuilder;

/// <summary>
/// The authored files by their path below the content folder. A file's hash is worked out when it is first asked for, and
/// remembered with size and time of the file for the next build.
/// </summary>
sealed class SourceTree
{
    internal const string Absent = "-";

    readonly SortedDictionary<string, SourceFile> files = new(StringComparer.Ordinal);
    readonly Dictionary<string, string?> codeHashes = [];
    readonly string repository;

    internal SourceTree(string root)
    {
        Root = Path.GetFullPath(root);
        repository = Path.GetDirectoryName(Root)!;
        foreach (FileInfo file in new DirectoryInfo(Root).EnumerateFiles("*", SearchOption.AllDirectories))
        {
            string path = Path.GetRelativePath(Root, file.FullName).Replace('\\', '/');
            if (!path.Split('/').Any(part => part.StartsWith('.')))
                files[path] = new SourceFile(file.Length, file.LastWriteTimeUtc.Ticks);
        }
    }

    internal string Root { get; }
    internal IReadOnlyDictionary<string, SourceFile> Files => files;

    internal bool Has(string path) => files.ContainsKey(path);

    internal byte[] Read(string path) => File.ReadAllBytes(Path.Combine(Root, path));

    /// <summary>The files of a folder and all below it, in order.</summary>
    internal IEnumerable<string> Below(string folder, string ending = "") =>
        files.Keys.Where(f => f.StartsWith(folder, StringComparison.Ordinal) && f.EndsWith(ending, StringComparison.Ordinal));

    /// <summary>Takes over the hashes of files that have not been touched since.</summary>
    internal void Recall(IReadOnlyDictionary<string, SourceFile> before)
    {
        foreach ((string path, SourceFile file) in files)
        {
            if (before.TryGetValue(path, out SourceFile? old) && old.Size == file.Size && old.Time == file.Time)
                file.Hash = old.Hash;
        }
    }

    internal string HashOf(string path)
    {
        if (!files.TryGetValue(path, out SourceFile? file))
            return Absent;
        return file.Hash ??= Hashes.Of(Read(path));
    }

    /// <summary>
    /// The hash of the program's files that decide a result, named one by one or by their folders. Null where one of them isn't beside the
    /// content: then nobody can tell whether it has changed.
    /// </summary>
    internal string? HashOfCode(string[] names)
    {
        string key = string.Join('|', names);
        lock (codeHashes)
        {
            if (codeHashes.TryGetValue(key, out string? known))
                return known;
            string[] paths = Array.ConvertAll(names, name => Path.Combine(repository, name));
            return codeHashes[key] = Array.TrueForAll(paths, Path.Exists) ? HashOfFiles(paths.SelectMany(SourcesIn)) : null;
        }
    }

    static IEnumerable<string> SourcesIn(string path) =>
        Directory.Exists(path) ? Directory.GetFiles(path, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [path];

    static string HashOfFiles(IEnumerable<string> files)
    {
        using var all = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (string file in files)
            all.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexStringLower(all.GetHashAndReset());
    }
}

/// <summary>What is known of an authored file.</summary>
sealed class SourceFile(long size, long time, string? hash = null)
{
    internal long Size { get; } = size;
    internal long Time { get; } = time;
    internal string? Hash { get; set; } = hash;
}
