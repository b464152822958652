using System.Collections;

namespace LastCamp.Game.App;

/// <summary>Loads parts of outfits ahead of their use, as the last share of a battle's loading bar.</summary>
public sealed class PreLoadManager : LazySingleton<PreLoadManager>
{
    readonly List<string> paths = [];
    int done, total;

    /// <summary>How much is loaded, from 0 to 1.</summary>
    public float loadProgress => total > 0 ? (float)done / total : 0;

    /// <summary>Adds a part of an outfit to what is loaded next.</summary>
    public void addAvatar(string part, bool isNewAvatar) => paths.Add(isNewAvatar ? DataManager.GetLoadPath(part) : DataManager.GetOldLoadPath(part));

    public void Reset()
    {
        paths.Clear();
        (done, total) = (0, 0);
    }

    /// <summary>Loads everything added. Until the last is there each part stays, so that they share what they need.</summary>
    public IEnumerator ReLoadAllData(float lastProgress)
    {
        (done, total) = (0, paths.Count);
        if (!GameSettings.Instance.useAssetBundle)
        {
            done = total;
            Tell();
            yield break;
        }
        var held = new List<GameAssetRequest>();
        foreach (string path in paths)
        {
            GameAssetRequest request = GameAssetManager.Instance!.LoadAsset<Template>(path);
            held.Add(request);
            while (!request.IsLoadComplete())
                yield return null;
            Tell();
            done++;
        }
        foreach (GameAssetRequest request in held)
            request.Unload();

        void Tell() => EventCenter.sendForLua(SystemEvent.BATTLE_ON_LOADING, 1 - lastProgress + loadProgress * lastProgress);
    }
}
