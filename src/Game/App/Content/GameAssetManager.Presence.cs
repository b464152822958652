/*
 * Records which content files are on this device and which bundles belong to the default set. The
 * two answers have separate sources: SetDownloaded and AddDownloadedABName fill a name set, while
 * LoadDefaultList reads a list asset out of its own bundle. Until that routine has succeeded,
 * IsDefaultAB knows only the names fixed in code. OnRestartGame empties both sources.
 */
using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    readonly HashSet<string> downloadedList = [];
    AbNameList_Serializable? defaultDownloadData;

    /// <summary>The bundles that every player gets, once loaded.</summary>
    public AbNameList_Serializable? DefaultDownloadList => defaultDownloadData;

    /// <summary>Takes the names of all files that are on this device.</summary>
    internal void SetDownloaded(IEnumerable<string> names)
    {
        // Replaces the set, so a name from AddDownloadedABName survives only if the caller passes
        // it again.
        downloadedList.Clear();
        downloadedList.UnionWith(names);
    }

    /// <summary>Is a bundle missing on this device?</summary>
    public bool NeedDownload(string bundleName) => !downloadedList.Contains(bundleName);

    public void AddDownloadedABName(string bundleName) => downloadedList.Add(bundleName);

    /// <summary>Does every player get this bundle?</summary>
    public bool IsDefaultAB(string bundleName) =>
        bundleName is AssetBundleConst.AssetBundleDefaultLists or AssetBundleConst.AssetBundleFiles
            or AssetBundleConst.AssetBundleFolder or AssetBundleConst.AssetBundleFolderSigned
        || defaultDownloadData?.abNameList.Contains(bundleName) == true;

    public IEnumerator LoadDefaultList()
    {
        const string Name = AssetBundleConst.AssetBundleDefaultLists;
        if (defaultDownloadData is not null)
        {
            // On a repeated call the old list goes first; if the reload fails, IsDefaultAB falls
            // back to its fixed names.
            UnloadBundleInternal(Name, force: true);
            defaultDownloadData = null;
        }
        yield return LoadBundleInRoutine(Name, BundleLoadType.Manifeset, clearOtherCacheVersion: true, retryNoCache: true);
        defaultDownloadData = GetLoadedAssetBundle(Name)?.assetBundle?.Load<AbNameList_Serializable>("Assets/DefaultDownloadList.asset");
        if (defaultDownloadData is null)
            DebugLog.LogError("The list of downloads can't be read: " + Name);
    }
}
