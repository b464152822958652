using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using LastCamp.Game.App;
using LastCamp.Game.Core;

namespace LastCamp.Game.Tests.App;

/// <summary>A small content build in a folder of its own, as it comes with a program.</summary>
sealed class PackedContent : IDisposable
{
    public const string Build = "1700000000";

    /// <summary>Files whose names begin so are fetched when somebody needs them.</summary>
    public const string OnDemand = "far_";

    /// <summary>Where content servers keep the files.</summary>
    public const string Root = "/web/Android/";

    readonly TestFolder folder = new();
    readonly List<(string Name, byte[] Bytes)> files = [];
    byte[] list = [];

    public string Path => folder.Path;

    public void Dispose() => folder.Dispose();

    public void Add(string name, byte[] bytes) => files.Add((name, bytes));

    /// <summary>Writes what is packaged outside the bundles.</summary>
    public void AddResources(params (string Path, string Type, string Text)[] assets) => folder.Write("Resources.pak", Bundle(assets));

    /// <summary>A bundle of texts, each of which holds its own path.</summary>
    public static byte[] Bundle(params string[] paths) => Bundle(paths.Select(p => (p, "TextFile", p)));

    public static byte[] Bundle(IEnumerable<(string Path, string Type, string Text)> assets)
    {
        (string Path, string Type, string Text)[] all = [.. assets];
        string index = string.Join(",", all.Select(a => $$"""{"path":"{{a.Path}}","type":"{{a.Type}}","entry":"{{a.Path}}"}"""));
        return Zip([.. all.Select(a => (a.Path, a.Text)), ("index.json", $$"""{"scene":false,"assets":[{{index}}]}""")]);
    }

    public static byte[] Zip(params (string Name, string Text)[] entries) =>
        Zip([.. entries.Select(e => (e.Name, Encoding.UTF8.GetBytes(e.Text)))]);

    public static byte[] Zip(params (string Name, byte[] Bytes)[] entries)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach ((string name, byte[] content) in entries)
            {
                ZipArchiveEntry entry = zip.CreateEntry(name);
                entry.LastWriteTime = new DateTimeOffset(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using Stream to = entry.Open();
                to.Write(content);
            }
        }
        return bytes.ToArray();
    }

    /// <summary>An archive with another text in one of its entries.</summary>
    public static byte[] Edit(byte[] bytes, string entry, Func<string, string> edit)
    {
        var memory = new MemoryStream();
        memory.Write(bytes);
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Update, leaveOpen: true))
        {
            ZipArchiveEntry old = zip.GetEntry(entry)!;
            string text;
            using (var reader = new StreamReader(old.Open()))
                text = edit(reader.ReadToEnd());
            old.Delete();
            using var writer = new StreamWriter(zip.CreateEntry(entry).Open());
            writer.Write(text);
        }
        return memory.ToArray();
    }

    /// <summary>Names the build, once it is written.</summary>
    public string Digest => File_Utils.ShortMD5(list);

    /// <summary>Writes everything added, with its lists and the bundle that says what each bundle needs.</summary>
    public void Write(params (string Name, string[] Needs)[] bundles)
    {
        Complete(bundles);
        foreach ((string name, byte[] bytes) in files)
            folder.Write("Android/" + AssetBundleFileInfo.Of(name, bytes).PackagedName, bytes);
        folder.Write($"Android/{AssetBundleFileManifest.NameOf(Digest)}.dat", list);
        folder.Write("Android/assetbundlebuildinfo", $"{Build}|{Digest}");
    }

    /// <summary>Offers everything added on a content server, signed.</summary>
    public void Offer(TestServer server, ECDsa key)
    {
        if (list.Length == 0)
            Complete([]);
        foreach ((string name, byte[] bytes) in files)
            server.Files[Root + AssetBundleFileInfo.Of(name, bytes).signedFileName] = bytes;
        Offer(server, key, list);
    }

    /// <summary>Makes a list, signed, the newest one of a content server.</summary>
    public static void Offer(TestServer server, ECDsa key, byte[] list)
    {
        string digest = File_Utils.ShortMD5(list);
        server.Files[Root + AssetBundleFileManifest.NameOf(digest)] = [.. list];
        server.Files[Root + AssetBundleFileManifest.SignatureNameOf(digest)] = ContentSignature.Sign(list, key.ExportPkcs8PrivateKeyPem());
        server.Files[Root + AssetBundleConst.AssetBundleBuildInfo] = Encoding.UTF8.GetBytes($"{Build}|{digest}");
        server.Files["/web/Android__VersionList.json"] = Encoding.UTF8.GetBytes($$$"""{"DefaultVer":"1","1":{"timestamp":"{{{Build}}}","configMD5":"{{{digest}}}"}}""");
    }

    /// <summary>Changes a file behind the back of the lists.</summary>
    public void Forge(string name, byte[] bytes) =>
        folder.Write("Android/" + AssetBundleFileInfo.Of(name, files.Find(f => f.Name == name).Bytes).PackagedName, bytes);

    void Complete((string Name, string[] Needs)[] bundles)
    {
        string needs = string.Join(",", bundles.Select(b => $$"""{"Name":"{{b.Name}}","Version":"{{b.Name}}1","Needs":[{{string.Join(",", b.Needs.Select(n => $"\"{n}\""))}}]}"""));
        Add(AssetBundleConst.AssetBundleFolder, Bundle([("Assets/Manifest.asset", "BundleManifest", $$"""{"Bundles":[{{needs}}]}""")]));
        string everybodys = string.Join(",", files.Where(f => !f.Name.StartsWith(OnDemand)).Select(f => $"\"{f.Name}\""));
        if (!files.Exists(f => f.Name == AssetBundleConst.AssetBundleDefaultLists))
            Add(AssetBundleConst.AssetBundleDefaultLists, Bundle([("Assets/DefaultDownloadList.asset", "AbNameList_Serializable", $$"""{"abNameList":[{{everybodys}}]}""")]));
        list = Encoding.UTF8.GetBytes(string.Join('\n', files.Select(f => AssetBundleFileInfo.Of(f.Name, f.Bytes))));
    }
}
