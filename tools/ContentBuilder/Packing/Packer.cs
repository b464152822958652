using System.Text;
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Puts the products into the files that the game reads, and writes the lists that name those files.</summary>
sealed class Packer
{
    const string Platform = "Android";
    const string ManifestBundle = Platform + "noSign";
    const string FileList = "assetbundlefiles";

    readonly BuildCache cache;
    readonly Problems problems;
    readonly string output, packaged, bundles, web;
    readonly SortedDictionary<string, PackedFile> files = new(StringComparer.Ordinal);
    readonly HashSet<string> written = new(StringComparer.Ordinal);

    internal Packer(BuildCache cache, Problems problems, string output)
    {
        this.cache = cache;
        this.problems = problems;
        this.output = output;
        packaged = Path.Combine(output, "Packaged");
        bundles = Path.Combine(packaged, Platform);
        web = Path.Combine(output, "Web");
    }

    /// <summary>Whether all files of the last build are still there.</summary>
    internal bool IsComplete() => cache.Packed.Count > 0 && cache.Packed.Keys.All(f => File.Exists(Path.Combine(output, f)));

    internal void Pack(IReadOnlyCollection<UnitResult> units, Release release)
    {
        List<Product> products = units.SelectMany(u => u.Products).OrderBy(p => p.Path, StringComparer.Ordinal).ThenBy(p => p.Type, StringComparer.Ordinal).ToList();
        foreach (IGrouping<(Target, string), Product> twice in products.GroupBy(p => (p.Target, p.Path)).Where(g => g.Count() > 1))
            problems.Add(new Place(twice.Key.Item2, 1), "two sources make this file");

        var content = new BundleMap(products, units, problems);
        if (problems.Count > 0)
            return;

        foreach ((string name, List<Product> assets) in content.All)
            PackBundle(name, assets);
        PackLists(content);
        PackScripts(products);
        foreach (Product bank in products.Where(p => p.Target == Target.Bank))
            AddFile(bank.Path, bank.Hash, () => cache.Load(bank.Hash));

        WriteZip("Packaged/Resources.pak", products.Where(p => p.Target == Target.Resources).ToList());
        foreach (Product file in products.Where(p => p.Target == Target.File))
            Write("Packaged/" + file.Path, file.Hash, () => cache.Load(file.Hash));
        WriteFileList(release);
        RemoveOthers();
        cache.Packed = cache.Packed.Where(p => written.Contains(p.Key)).ToDictionary();
    }

    void PackBundle(string name, List<Product> assets) =>
        AddFile(name, Inputs(assets), () => BundleFile.Write(assets.ConvertAll(Entry)));

    /// <summary>The bundles that describe the others.</summary>
    void PackLists(BundleMap content)
    {
        string all = JsonSerializer.Serialize(new { abNameList = content.All.Keys });
        AddList("defaultdownloadlist", "Assets/DefaultDownloadList.asset", "AbNameList_Serializable", all);
        AddList("downloaddependencies", "Assets/DownloadDependencies.asset", "DownloadDictionary_Serializable", content.DownloadsJson());

        string manifest = JsonSerializer.Serialize(new
        {
            Bundles = files.Select(f => new { Name = f.Key, Version = f.Value.Hash, Needs = content.Needs(f.Key) }),
        });
        AddList(ManifestBundle, "Assets/Manifest.asset", "BundleManifest", manifest);
    }

    void AddList(string bundle, string path, string type, string json)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(json);
        AddFile(bundle, Hashes.Of(bytes), () => BundleFile.Write([new BundleEntry(path, type, bytes)]));
    }

    void PackScripts(List<Product> products)
    {
        foreach (IGrouping<string, Product> archive in products.Where(p => p.Target == Target.Scripts).GroupBy(p => p.Path[..p.Path.IndexOf('/')]))
        {
            List<Product> scripts = [.. archive];
            foreach (string width in (ReadOnlySpan<string>)["64", "32"])
                AddFile(archive.Key + width, Inputs(scripts), () => BundleFile.WritePlain(scripts.ConvertAll(s => Entry(s) with { Path = s.Path[(archive.Key.Length + 1)..] })));
        }
    }

    /// <summary>Writes a file that is listed, under the name that carries its hash, for the program and for the content server.</summary>
    void AddFile(string name, string inputs, Func<byte[]> make)
    {
        bool plain = Path.GetExtension(name) is ".bnk" or ".clips";
        byte[]? bytes = null;
        if (!cache.Packed.TryGetValue(name, out PackedFile? file) || file.Inputs != inputs)
        {
            bytes = make();
            file = new PackedFile(inputs, Hashes.Of(bytes), bytes.Length);
        }
        files[name] = file;
        string signed = plain ? name : $"{name}-{Hashes.Short(file.Hash)}";
        Write($"Packaged/{Platform}/{signed}{(plain ? "" : ".dat")}", file.Hash, () => bytes ??= make());
        Write($"Web/{Platform}/{signed}", file.Hash, () => bytes ??= make());
    }

    void WriteZip(string path, List<Product> products) => Write(path, Inputs(products), () => BundleFile.Write(products.ConvertAll(Entry)));

    void WriteFileList(Release release)
    {
        byte[] list = Encoding.UTF8.GetBytes(string.Concat(files.Select(f => $"{f.Key}|{Hashes.Short(f.Value.Hash)}|{f.Value.Size}\n")));
        string hash = Hashes.Of(list), signature = Hashes.Short(hash);
        Write($"Packaged/{Platform}/{FileList}-{signature}.dat", hash, () => list);
        Write($"Web/{Platform}/{FileList}-{signature}", hash, () => list);

        byte[] build = Encoding.UTF8.GetBytes($"{release.Timestamp}|{signature}");
        Write($"Packaged/{Platform}/assetbundlebuildinfo", Hashes.Of(build), () => build);
        Write($"Web/{Platform}/assetbundlebuildinfo", Hashes.Of(build), () => build);

        byte[] versions = JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, object>
        {
            ["DefaultVer"] = release.Version,
            [release.Version] = new { timestamp = release.Timestamp, configMD5 = signature },
        });
        Write($"Web/{Platform}__VersionList.json", Hashes.Of(versions), () => versions);
    }

    void Write(string path, string inputs, Func<byte[]> make)
    {
        written.Add(path);
        string file = Path.Combine(output, path);
        if (cache.Packed.TryGetValue(path, out PackedFile? last) && last.Inputs == inputs && File.Exists(file))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        byte[] bytes = make();
        BuildCache.WriteWhole(file, bytes);
        cache.Packed[path] = new PackedFile(inputs, "", bytes.Length);
    }

    void RemoveOthers()
    {
        foreach (string folder in (ReadOnlySpan<string>)[packaged, web])
        {
            foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            {
                if (!written.Contains(Path.GetRelativePath(output, file).Replace('\\', '/')))
                    File.Delete(file);
            }
        }
    }

    BundleEntry Entry(Product p) => new(p.Path, p.Type, cache.Load(p.Hash));

    static string Inputs(List<Product> products) => Hashes.Of(string.Join('\n', products.Select(p => $"{p.Path}|{p.Type}|{p.Hash}")));
}
