namespace LastCamp.Game.App;

/// <summary>For each map, outfit and gun all bundles that it is made of.</summary>
public sealed class DownloadDictionary_Serializable : Record
{
    /// <summary>By the bundle of the map's scene.</summary>
    public Dictionary<string, List<string>> SceneDic = [];

    public Dictionary<int, List<string>> CharacterDic = [];
    public Dictionary<int, List<string>> GunDic = [];

    /// <summary>Null for what the content doesn't know, and for emotes and packages, which are put together elsewhere.</summary>
    public List<string>? GetResult(int id, DownloadType type) => type switch
    {
        DownloadType.Character => Find(CharacterDic, id, nameof(CharacterDic), id),
        DownloadType.Gun => Find(GunDic, id, nameof(GunDic), id),
        DownloadType.Scene when ExcelData.Map.Find(id) is { } map => Find(SceneDic, GameAssetManager.GetBundleNameByPath(map.Path), nameof(SceneDic), id),
        DownloadType.Scene => NoMap(id),
        _ => null,
    };

    static List<string>? Find<TKey>(Dictionary<TKey, List<string>> items, TKey key, string name, int id)
        where TKey : notnull
    {
        if (items.TryGetValue(key, out List<string>? bundles))
            return bundles;
        DebugLog.Log($"The list of downloads {name} lacks {id}");
        return null;
    }

    static List<string>? NoMap(int id)
    {
        DebugLog.LogError("No row in the table Map for", id);
        return null;
    }
}
