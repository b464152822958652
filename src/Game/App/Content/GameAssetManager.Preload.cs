using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    const string SceneTextures = "scenes_models_textures";

    /// <summary>Script archives count in the total, though they are never fetched.</summary>
    public delegate void onPreloadABProgress(int totalCount, int curCount, float curProgress, string curfileName);

    /// <summary>Loads data bundles ahead of their use and raises an event after each. They stay loaded.</summary>
    public IEnumerator PreLoadAllData(IReadOnlyList<string> bundleNames)
    {
        foreach (string name in bundleNames)
        {
            if (string.IsNullOrEmpty(name))
                continue;
            UnloadBundleInternal(name, force: true);
            yield return LoadBundleInRoutine(name, BundleLoadType.Singleton, clearOtherCacheVersion: false, retryNoCache: true);
            EventCenter.sendForNative(SystemEvent.PRELOAD_ONE_FINISH);
        }
    }

    /// <summary>After a patch: fetches each new bundle once, so that the cache holds its current version and no other. Nothing stays loaded.</summary>
    public IEnumerator PreLoadAB(IReadOnlyList<AssetBundleFileInfo> files, onPreloadABProgress progress)
    {
        DebugLog.Log("All AssetBundle Count:", files.Count);
        string[] names = [.. files.Where(NeedsCaching).Select(static file => file.fileName)];
        DebugLog.Log("Decompress AssetBundle Count:", names.Length);
        progress(names.Length, 0, 0, "");
        int done = 0;
        foreach (string name in names.Where(static name => !IsScriptArchive(name)))
        {
            UnloadBundleInternal(name, force: true);
            yield return LoadBundleInRoutine(name, BundleLoadType.Singleton, clearOtherCacheVersion: true, retryNoCache: false);
            done++;
            progress(names.Length, done, (float)done / names.Length, name);
            UnloadBundleInternal(name, force: true);
        }
        ClearCache();
    }

    static bool IsScriptArchive(string name) => name.Contains("lua64", StringComparison.Ordinal) || name.Contains("lua32", StringComparison.Ordinal);

    bool NeedsCaching(AssetBundleFileInfo file) =>
        !file.IsBank && !file.fileName.StartsWith(SceneTextures, StringComparison.Ordinal) && !Bundles.Cached(file.fileName, manifest?.Version(file.fileName) ?? "");
}
