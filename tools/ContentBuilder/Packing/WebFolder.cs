using System.Text;
using JsonNode = System.Text.Json.Nodes.JsonNode;
using JsonObject = System.Text.Json.Nodes.JsonObject;

namespace LastCamp.ContentBuilder;

/// <summary>
/// The folder that players' games fetch new content from; any web server that knows ranges can offer it. Games that started earlier still
/// fetch from the builds before, so their files stay for some time.
/// </summary>
sealed class WebFolder(string root)
{
    const int KeptBuilds = 5;

    readonly string files = Directory.CreateDirectory(Path.Combine(root, AssetBundleConst.platform)).FullName;

    /// <summary>Adds a build, signed with a private key.</summary>
    internal void Publish(PackagedBuild build, Release release, string privateKey)
    {
        foreach (AssetBundleFileInfo file in build.Files.fileInfoDict.Values)
        {
            if (!File.Exists(Path.Combine(files, file.signedFileName)))
                BuildCache.WriteWhole(Path.Combine(files, file.signedFileName), build.Read(file));
        }
        string digest = build.Files.Digest;
        BuildCache.WriteWhole(Path.Combine(files, AssetBundleFileManifest.SignatureNameOf(digest)), ContentSignature.Sign(build.List, privateKey));
        BuildCache.WriteWhole(Path.Combine(files, AssetBundleFileManifest.NameOf(digest)), build.List);
        BuildCache.WriteWhole(Path.Combine(files, AssetBundleConst.AssetBundleBuildInfo), Encoding.UTF8.GetBytes(build.Info.ToString()));

        // Last: who reads it finds everything else in its place.
        string versionList = Path.Combine(root, AssetBundleConst.platform + AssetBundleConst.VersionList);
        JsonObject versions = File.Exists(versionList) ? JsonNode.Parse(File.ReadAllBytes(versionList))!.AsObject() : [];
        versions["DefaultVer"] = release.Version;
        versions[release.Version] = new JsonObject { ["timestamp"] = release.Timestamp, ["configMD5"] = digest };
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
