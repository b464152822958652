using System.Text;

namespace LastCamp.Game.App;

/// <summary>The files of one content build. Its digest names the build.</summary>
public sealed class AssetBundleFileManifest
{
    public AssetBundleFileManifest() { }

    /// <summary>Reads a list; a later line replaces an earlier one of the same name. Bad lines are reported and left out.</summary>
    public AssetBundleFileManifest(byte[] list)
    {
        Digest = File_Utils.ShortMD5(list);
        int number = 0;
        foreach (string raw in Encoding.UTF8.GetString(list).Split('\n'))
        {
            number++;
            string line = raw.Trim();
            if (line.Length == 0)
                continue;
            if (AssetBundleFileInfo.TryParse(line, out AssetBundleFileInfo? info, out string problem))
                fileInfoDict[info!.fileName] = info;
            else
                DebugLog.LogError(problem, $"{AssetBundleConst.AssetBundleFiles}({number}): {line}");
        }
    }

    public string Digest { get; } = "";
    public Dictionary<string, AssetBundleFileInfo> fileInfoDict { get; } = [];

    public AssetBundleFileInfo? Find(string fileName) => fileInfoDict.GetValueOrDefault(fileName);

    /// <summary>The name under which the list of a build is stored.</summary>
    public static string NameOf(string digest) => AssetBundleFileInfo.GetSignedFileName(AssetBundleConst.AssetBundleFiles, digest);

    public static string SignatureNameOf(string digest) => NameOf(digest) + AssetBundleConst.SignatureExtension;
}
