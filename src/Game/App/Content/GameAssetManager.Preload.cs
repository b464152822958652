using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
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
}
