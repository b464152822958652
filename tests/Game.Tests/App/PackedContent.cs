using System.IO.Compression;
using System.Text;
using LastCamp.Game.App;
using LastCamp.Game.Core;

namespace LastCamp.Game.Tests.App;

/// <summary>A small content build in a folder of its own, as it comes with a program.</summary>
sealed class PackedContent : IDisposable
{
    public const string Build = "1700000000";

    readonly TestFolder folder = new();
    readonly List<(string Name, byte[] Bytes)> files = [];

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
                using Stream entry = zip.CreateEntry(name).Open();
                entry.Write(content);
            }
        }
        return bytes.ToArray();
    }

    /// <summary>Writes everything added, with its lists and the bundle that says what each bundle needs.</summary>
    public void Write(params (string Name, string[] Needs)[] bundles)
    {
        string needs = string.Join(",", bundles.Select(b => $$"""{"Name":"{{b.Name}}","Version":"{{b.Name}}1","Needs":[{{string.Join(",", b.Needs.Select(n => $"\"{n}\""))}}]}"""));
        Add(AssetBundleConst.AssetBundleFolder, Bundle([("Assets/Manifest.asset", "BundleManifest", $$"""{"Bundles":[{{needs}}]}""")]));
        var list = new List<string>();
        foreach ((string name, byte[] bytes) in files)
        {
            var info = new AssetBundleFileInfo(name, File_Utils.ShortMD5(bytes), (ulong)bytes.Length);
            folder.Write(PackagedName(info), bytes);
            list.Add(info.ToString());
        }
        byte[] text = Encoding.UTF8.GetBytes(string.Join('\n', list));
        folder.Write($"Android/assetbundlefiles-{File_Utils.ShortMD5(text)}.dat", text);
        folder.Write("Android/assetbundlebuildinfo", $"{Build}|{File_Utils.ShortMD5(text)}");
    }

    /// <summary>Changes a file behind the back of the lists.</summary>
    public void Forge(string name, byte[] bytes) =>
        folder.Write(PackagedName(new AssetBundleFileInfo(name, File_Utils.ShortMD5(files.Find(f => f.Name == name).Bytes), 0)), bytes);

    static string PackagedName(AssetBundleFileInfo info) => "Android/" + (info.IsBank ? info.fileName : info.signedFileName + ".dat");
}
