using System.Text;
using JsonNode = System.Text.Json.Nodes.JsonNode;
using JsonObject = System.Text.Json.Nodes.JsonObject;

namespace LastCamp.ContentBuilder;

/// <summary>
/// The folder that players' games fetch new content from; any web server that knows ranges can offer it. Games that started earlier still
/// fetch from the builds before, so their files stay for some time.
/// </summary>
sealed class WebFolder
{
    const int KeptBuilds = 5;

    readonly string packaged, root, files;

    internal WebFolder(string output)
    {
        packaged = Path.Combine(output, "Packaged", AssetBundleConst.platform);
        root = Path.Combine(output, "Web");
        files = Path.Combine(root, AssetBundleConst.platform);
        Directory.CreateDirectory(files);
    }

    /// <summary>Adds the last build, signed with a private key.</summary>
    internal void Publish(Release release, string privateKey)
    {
        string info = File.ReadAllText(Path.Combine(packaged, AssetBundleConst.AssetBundleBuildInfo));
        var build = new AssetBundleBuildInfo(info);
        string digest = build.configMD5!, listName = AssetBundleFileManifest.NameOf(digest);
        byte[] list = File.ReadAllBytes(Path.Combine(packaged, listName + AssetBundleConst.PackagedExtension));
        foreach (AssetBundleFileInfo file in new AssetBundleFileManifest(list).fileInfoDict.Values)
        {
            if (!File.Exists(Path.Combine(files, file.signedFileName)))
                BuildCache.WriteWhole(Path.Combine(files, file.signedFileName), File.ReadAllBytes(Path.Combine(packaged, file.PackagedName)));
        }
        BuildCache.WriteWhole(Path.Combine(files, AssetBundleFileManifest.SignatureNameOf(digest)), ContentSignature.Sign(list, privateKey));
        BuildCache.WriteWhole(Path.Combine(files, listName), list);
        BuildCache.WriteWhole(Path.Combine(files, AssetBundleConst.AssetBundleBuildInfo), Encoding.UTF8.GetBytes(info));

        // Last: who reads it finds everything else in its place.
        string versionList = Path.Combine(root, AssetBundleConst.platform + AssetBundleConst.VersionList);
        JsonObject versions = File.Exists(versionList) ? JsonNode.Parse(File.ReadAllBytes(versionList))!.AsObject() : [];
        versions["DefaultVer"] = release.Version;
        versions[release.Version] = new JsonObject { ["timestamp"] = build.timestamp, ["configMD5"] = digest };
        BuildCache.WriteWhole(versionList, Encoding.UTF8.GetBytes(versions.ToJsonString()));
        RemoveOld(versions);
    }

    /// <summary>Keeps what the newest lists name, and those that belong to other versions of the program.</summary>
    void RemoveOld(JsonObject versions)
    {
        HashSet<string> offered = [.. versions.Select(v => (v.Value as JsonObject)?["configMD5"]).OfType<JsonNode>().Select(digest => AssetBundleFileManifest.NameOf(digest.GetValue<string>()))];
        string[] lists = [.. new DirectoryInfo(files).GetFiles(AssetBundleFileManifest.NameOf("*"))
            .Where(f => f.Extension != AssetBundleConst.SignatureExtension).OrderByDescending(f => f.LastWriteTimeUtc).Select(f => f.Name)];
        HashSet<string> kept = [AssetBundleConst.AssetBundleBuildInfo];
        foreach (string list in lists.Where((name, age) => age < KeptBuilds || offered.Contains(name)))
        {
            kept.UnionWith([list, list + AssetBundleConst.SignatureExtension]);
            kept.UnionWith(new AssetBundleFileManifest(File.ReadAllBytes(Path.Combine(files, list))).fileInfoDict.Values.Select(f => f.signedFileName));
        }
        foreach (string file in Directory.GetFiles(files).Where(f => !kept.Contains(Path.GetFileName(f))))
            File.Delete(file);
    }
}
