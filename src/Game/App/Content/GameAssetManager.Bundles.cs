using System.Collections;
using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    readonly Dictionary<string, AssetBundleInfo> loadedBundles = [];
    readonly Dictionary<string, List<string>> dependencies = [];
    Func<string, bool, bool, string>? getFileLocalURL;
    BundleManifest? manifest;
    bool unloadAllLoadedObjects = true;

    /// <summary>The bundle that holds the manifest.</summary>
    public string ABManifest { get; set; } = "res_android";

    /// <summary>Sets who tells where a content file lies (name, packaged copy wanted, log unknown names).</summary>
    public void setLocalUrlFun(Func<string, bool, bool, string>? resolver) => getFileLocalURL = resolver ?? getFileLocalURL;

    /// <summary>Reads anew which bundles there are and what each needs; comes before any other load.</summary>
    public IEnumerator LoadManifest()
    {
        manifest = null;
        UnloadBundleInternal(ABManifest, force: true);
        yield return LoadBundleInRoutine(ABManifest, BundleLoadType.Manifeset, clearOtherCacheVersion: true, retryNoCache: true);
        manifest = GetLoadedAssetBundle(ABManifest)?.assetBundle?.Load<BundleManifest>("Assets/Manifest.asset");
        if (manifest is null)
            DebugLog.LogWarning("Load bundle failed:" + ABManifest);
    }

    /// <summary>All that a bundle needs, the nearest first.</summary>
    public string[] GetAllDependencies(string bundleName)
    {
        var all = new List<string>();
        GetAllDependencies(bundleName, all);
        return [.. all];
    }

    public void GetAllDependencies(string bundleName, List<string> into)
    {
        if (manifest is null)
            return;
        HashSet<string> seen = HashSetPool<string>.Get();
        seen.Add(bundleName);
        int next = into.Count;
        AddNew(manifest.Needs(bundleName));
        for (; next < into.Count; next++)
            AddNew(manifest.Needs(into[next]));
        HashSetPool<string>.Release(seen);

        void AddNew(string[] names)
        {
            foreach (string name in names)
            {
                if (seen.Add(name))
                    into.Add(name);
            }
        }
    }

    /// <summary>A bundle that is loading, loaded or could not be loaded.</summary>
    public AssetBundleInfo? GetLoadedAssetBundle(string bundleName)
    {
        if (!loadedBundles.TryGetValue(bundleName, out AssetBundleInfo? info))
            return null;
        if (dependencies.TryGetValue(bundleName, out List<string>? needed))
        {
            foreach (string name in needed)
            {
                if (!loadedBundles.ContainsKey(name))
                    DebugLog.Log("A bundle is used before what it needs is loaded:", bundleName, name);
            }
        }
        return info;
    }

    /// <summary>Fetches one bundle. After a failure its record stands there without a bundle, and whoever waits for it goes on.</summary>
    public IEnumerator LoadBundleInRoutine(string bundleName, BundleLoadType loadType, bool clearOtherCacheVersion, bool retryNoCache)
    {
        if (loadedBundles.TryGetValue(bundleName, out AssetBundleInfo? info))
            DebugLog.LogError("LoadBundleInCoroutine _loadedAssetBundleDict err", bundleName);
        else
            loadedBundles[bundleName] = info = new AssetBundleInfo();

        if (loadType != BundleLoadType.Manifeset && manifest is null)
        {
            DebugLog.LogError("A bundle was asked for before the manifest was there:", bundleName);
            info.doFinish(null);
            yield break;
        }

        if (UrlOf(bundleName) is "" && PatchManager.Instance is { } patches)
            yield return patches.FetchMissing(bundleName);
        string url = UrlOf(bundleName);
        if (url.Length == 0)
        {
            DebugLog.LogError($"Load AssetBundle failed. BundleName: {bundleName} Error: it is not on this device");
            info.doFinish(null);
            yield break;
        }
        if (loadType == BundleLoadType.Default)
            yield return LoadDependencies(bundleName, clearOtherCacheVersion);

        string version = loadType == BundleLoadType.Manifeset ? HashOf(url) : manifest?.Version(bundleName) ?? "";
        if (Log)
            DebugLog.Log("LoadBundleInCoroutine", loadType, url);
        if (loadType == BundleLoadType.Manifeset || clearOtherCacheVersion)
            Bundles.Clear(bundleName, keep: version);

        BundleFetch fetch = Bundles.Fetch(url, bundleName, version, cache: true);
        yield return fetch;
        if (retryNoCache && fetch.Result == FetchResult.Data)
        {
            DebugLog.LogWarning($"Load AssetBundle failed. Try Load Bundle \"{bundleName}\" without cache");
            fetch = Bundles.Fetch(url, bundleName, version, cache: false);
            yield return fetch;
        }

        if (fetch.Result != FetchResult.Ok && bundleName is not (AssetBundleConst.AssetBundleFolder or AssetBundleConst.AssetBundleFolderSigned))
            DebugLog.LogError($"Load AssetBundle failed. BundleName: {bundleName} Error: {fetch.Error} URL: {url} result: {fetch.Result}");
        if (fetch.Result != FetchResult.Ok)
            FileFailed?.Invoke(bundleName);
        if (loadedBundles.GetValueOrDefault(bundleName) == info)
            info.doFinish(fetch.Bundle);
        else
            fetch.Bundle?.Unload(endObjects: true);
    }

    /// <summary>Takes one user from a bundle and unloads it, with what it needed, after the last.</summary>
    public void UnloadBundle(string bundleName)
    {
        if (UnloadBundleInternal(bundleName, force: false))
            UnloadDependencies(bundleName);
    }

    public void UnloadDependencies(string bundleName)
    {
        if (!dependencies.Remove(bundleName, out List<string>? needed))
            return;
        foreach (string name in needed)
            UnloadBundle(name);
    }

    /// <summary>Takes one user from a bundle, or all by force; true when it is unloaded.</summary>
    public bool UnloadBundleInternal(string bundleName, bool force)
    {
        if (!loadedBundles.TryGetValue(bundleName, out AssetBundleInfo? info))
            return false;
        if (!force && --info.referencedCount > 0)
            return false;
        loadedBundles.Remove(bundleName);
        info.assetBundle?.Unload(unloadAllLoadedObjects);
        return true;
    }

    /// <summary>Removes stored bundles that the manifest no longer knows.</summary>
    public void ClearCache()
    {
        if (manifest is null)
            return;
        var known = new HashSet<string>(manifest.Names) { AssetBundleConst.AssetBundleFolder, AssetBundleConst.AssetBundleFolderSigned };
        foreach (string name in Bundles.Folders())
        {
            if (!known.Contains(name))
                Bundles.Clear(name, keep: null);
        }
    }

    IEnumerator LoadDependencies(string bundleName, bool clearOtherCacheVersion)
    {
        var needed = new List<string>();
        GetAllDependencies(bundleName, needed);
        if (needed.Count == 0)
            yield break;
        if (!dependencies.TryAdd(bundleName, needed))
        {
            DebugLog.LogError("_dependencyDict ContainsKey :" + bundleName);
            yield break;
        }
        foreach (string name in needed)
        {
            if (loadedBundles.TryGetValue(name, out AssetBundleInfo? info))
                info.referencedCount++;
            else
                yield return LoadBundleInRoutine(name, BundleLoadType.Singleton, clearOtherCacheVersion, retryNoCache: true);
        }
        // One that somebody else is still fetching must be there too, or assets would miss their parts.
        foreach (string name in needed)
        {
            while (loadedBundles.TryGetValue(name, out AssetBundleInfo? info) && !info.isFinish)
                yield return null;
        }
    }

    string UrlOf(string fileName)
    {
        if (getFileLocalURL is not null)
            return getFileLocalURL(fileName, false, true);
        DebugLog.Log(">>>>>> no set getFileLocalURLFun");
        return $"{FileEx.GetPackagedContentURL()}/{fileName}";
    }

    static string HashOf(string url) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(url)));
}
