namespace LastCamp.Game.App;

/// <summary>The files of a content build.</summary>
public sealed class AssetBundleFileManifest
{
    public AssetBundleFileManifest() { }

    public AssetBundleFileManifest(string text) => Initialize(text, isOrigin: false);

    public Dictionary<string, AssetBundleFileInfo> fileInfoDict { get; } = [];

    /// <summary>Adds the lines of a list; a later line replaces an earlier one of the same name. Bad lines are reported and left out.</summary>
    public void Initialize(string text, bool isOrigin)
    {
        int number = 0;
        foreach (string raw in text.Split('\n'))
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
        DebugLog.Log($"AssetBundleFileManifest initFin isOrigin:{isOrigin}fileInfoDict.count {fileInfoDict.Count}");
    }
}
