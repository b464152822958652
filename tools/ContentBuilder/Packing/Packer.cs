/*
 * Turns the products of all units into the packaged files of a build and rewrites only what has
 * changed. Pack checks names, then adds bundles, scripts and listed files, then the lists about
 * them, and near the end the file list and build info. AddFile gathers in files what the list of
 * files will name, while Write notes each path in written, and RemoveOthers deletes whatever is
 * not noted there. Both fields only grow, so an instance serves one Pack.
 */
using System.Text;
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Puts the products into the files that the game reads, and writes the lists that name those files.</summary>
sealed class Packer
{
    /// <summary>Where the list of what every player gets lies in its bundle.</summary>
    internal const string DefaultList = "Assets/DefaultDownloadList.asset";

    const string Folder = "Packaged/" + AssetBundleConst.platform;

    readonly BuildCache cache;
    readonly Problems problems;
    readonly string output;
    readonly SortedDictionary<string, PackedFile> files = new(StringComparer.Ordinal);
    /// <summary>
    /// Paths below output, with '/' on each platform, since RemoveOthers compares them as text.
    /// </summary>
    readonly HashSet<string> written = new(StringComparer.Ordinal);

    internal Packer(BuildCache cache, Problems problems, string output)
    {
        this.cache = cache;
        this.problems = problems;
        this.output = output;
    }

    /// <summary>Whether all files of the last build are still there.</summary>
    internal bool IsComplete() => cache.Packed.Count > 0 && cache.Packed.Keys.All(f => File.Exists(Path.Combine(output, f)));

    internal void Pack(IReadOnlyCollection<UnitResult> units, Release release)
    {
        // Sorting makes the digests and the bundles independent of the order in which units
        // arrive.
        List<Product> products = units.SelectMany(u => u.Products).OrderBy(p => p.Path, StringComparer.Ordinal).ThenBy(p => p.Type, StringComparer.Ordinal).ToList();
        foreach (IGrouping<(Target, string), Product> twice in products.GroupBy(p => (p.Target, p.Path)).Where(g => g.Count() > 1))
            problems.Add(new Place(twice.Key.Item2, 1), "two sources make this file");

        var content = new BundleMap(products, units, problems);
        // Stops before anything is written, so after a problem the last build stays as it was;
        // BundleMap may have added problems too.
        if (problems.Count > 0)
            return;

        foreach ((string name, List<Product> assets) in content.All)
            PackBundle(name, assets);
        PackScripts(products);
        foreach (Product file in products.Where(p => p.Target == Target.Listed))
            AddFile(file.Path, file.Hash, () => cache.Load(file.Hash));
        // Must follow the other calls of AddFile, since it lists what files holds by now.
        PackLists(content);

        WriteZip("Packaged/Resources.pak", products.Where(p => p.Target == Target.Resources).ToList());
        foreach (Product file in products.Where(p => p.Target == Target.File))
            Write("Packaged/" + file.Path, file.Hash, () => cache.Load(file.Hash));
        WriteFileList(release);
        RemoveOthers();
        // Drops the records of files that are gone, which would make IsComplete answer false.
        cache.Packed = cache.Packed.Where(p => written.Contains(p.Key)).ToDictionary();
    }

    void PackBundle(string name, List<Product> assets) =>
        AddFile(name, Inputs(assets), () => BundleFile.Write(assets.ConvertAll(Entry)));

    /// <summary>The bundles that describe the others.</summary>
    void PackLists(BundleMap content)
    {
        string manifest = JsonSerializer.Serialize(new
        {
            Bundles = files.Where(f => content.All.ContainsKey(f.Key)).Select(f => new { Name = f.Key, Version = f.Value.Hash, Needs = content.Needs(f.Key) }),
        });
        AddList(AssetBundleConst.AssetBundleFolder, "Assets/Manifest.asset", "BundleManifest", manifest);
        AddList(AssetBundleConst.DownloadDependencies, "Assets/DownloadDependencies.asset", nameof(DownloadDictionary_Serializable), content.DownloadsJson());
        // By now files holds the two lists above but not this one, so the default list can name
        // them and leaves itself out.
        string everybodys = JsonSerializer.Serialize(new { abNameList = files.Keys.Except(content.Optional) });
        AddList(AssetBundleConst.AssetBundleDefaultLists, DefaultList, nameof(AbNameList_Serializable), everybodys);
    }

    void AddList(string bundle, string path, string type, string json)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(json);
        AddFile(bundle, Hashes.Of(bytes), () => BundleFile.Write([new BundleEntry(path, type, bytes)]));
    }

    void PackScripts(List<Product> products)
    {
        // A path needs a folder: 'a/b/c' goes as 'b/c' into both 'a64' and 'a32', which hold the
        // same, and a path without '/' throws.
        foreach (IGrouping<string, Product> archive in products.Where(p => p.Target == Target.Scripts).GroupBy(p => p.Path[..p.Path.IndexOf('/')]))
        {
            List<Product> scripts = [.. archive];
            foreach (string width in (ReadOnlySpan<string>)["64", "32"])
                AddFile(archive.Key + width, Inputs(scripts), () => BundleFile.WritePlain(scripts.ConvertAll(s => Entry(s) with { Path = s.Path[(archive.Key.Length + 1)..] })));
        }
    }

    /// <summary>Writes a file that the game finds by the list of files, under the name that carries its digest.</summary>
    void AddFile(string name, string inputs, Func<byte[]> make)
    {
        byte[]? bytes = null;
        if (!cache.Packed.TryGetValue(name, out PackedFile? file) || file.Inputs != inputs)
        {
            bytes = make();
            file = new PackedFile(inputs, Hashes.Of(bytes), bytes.Length, File_Utils.Sha256(bytes));
        }
        files[name] = file;
        // The file's own digest serves as its inputs here. Bytes made above are used again, so
        // make runs at most once per call.
        Write($"{Folder}/{Info(name, file).PackagedName}", file.Hash, () => bytes ??= make());
    }

    static AssetBundleFileInfo Info(string name, PackedFile file) => new(name, Hashes.Short(file.Hash), (ulong)file.Size, file.Sha256);

    void WriteZip(string path, List<Product> products) => Write(path, Inputs(products), () => BundleFile.Write(products.ConvertAll(Entry)));

    void WriteFileList(Release release)
    {
        // One line per file, in ordinal order. The digest of these lines names the list, so a
        // change to any file in it reaches the build info.
        byte[] list = Encoding.UTF8.GetBytes(string.Concat(files.Select(f => $"{Info(f.Key, f.Value)}\n")));
        AssetBundleFileInfo info = AssetBundleFileInfo.Of(AssetBundleConst.AssetBundleFiles, list);
        Write($"{Folder}/{info.PackagedName}", info.md5, () => list);

        // The text is both content and inputs, so a new timestamp alone rewrites the file.
        // RemoveOthers runs only later, so until this write the older info still finds its list.
        string build = new AssetBundleBuildInfo(release.Timestamp, info.md5).ToString();
        Write($"{Folder}/{AssetBundleConst.AssetBundleBuildInfo}", build, () => Encoding.UTF8.GetBytes(build));
    }

    void Write(string path, string inputs, Func<byte[]> make)
    {
        // Noted before the early return, or RemoveOthers would delete the files that are kept
        // unchanged.
        written.Add(path);
        string file = Path.Combine(output, path);
        if (cache.Packed.TryGetValue(path, out PackedFile? last) && last.Inputs == inputs && File.Exists(file))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        byte[] bytes = make();
        BuildCache.WriteWhole(file, bytes);
        // Recorded only after the file is written, so if make or the writing throws, the new
        // inputs are not taken as done.
        cache.Packed[path] = new PackedFile(inputs, "", bytes.Length, "");
    }

    void RemoveOthers()
    {
        foreach (string file in Directory.EnumerateFiles(Path.Combine(output, "Packaged"), "*", SearchOption.AllDirectories))
        {
            if (!written.Contains(Path.GetRelativePath(output, file).Replace('\\', '/')))
                File.Delete(file);
        }
    }

    BundleEntry Entry(Product p) => new(p.Path, p.Type, cache.Load(p.Hash));

    /// <summary>
    /// The order of products counts, so equal digests rely on the sorting in Pack.
    /// </summary>
    static string Inputs(List<Product> products) => Hashes.Of(string.Join('\n', products.Select(p => $"{p.Path}|{p.Type}|{p.Hash}")));
}
