namespace LastCamp.Game.App;

/// <summary>
/// Puts downloads together that players choose as one: what they wear, what they own, all guns, all maps. Guns, outfits, emotes and maps tell
/// in their tables to which packages they belong.
/// </summary>
public sealed class DownloadManager : ComponentSingleton<DownloadManager>
{
    const int Equipped = 1, Owned = 2, Basic = 3, Full = 4, Guns = 6, Outfits = 7, MoreOutfits = 8, Emotes = 10, FirstMap = 11;

    readonly Dictionary<int, List<string>> packages = [];

    static GameAssetManager Assets => GameAssetManager.Instance!;

    /// <summary>Makes all packages, unless they are made already.</summary>
    public void Init()
    {
        if (packages.Count > 0)
            return;
        for (int id = 1; id <= ExcelData.Download.Count; id++)
            packages[id] = [.. Bundles(id).Distinct()];
        UpdateEquipList();
        UpdateOwnList();
    }

    public void Clear() => packages.Clear();

    public void UpdateEquipList()
    {
        PlayerDataManager player = PlayerDataManager.Instance;
        Renew(Equipped, [.. Parts(player.curWeapon, DownloadType.Gun), .. Parts(player.curAvatar, DownloadType.Character), .. All(player.showActionList, DownloadType.Expression)]);
    }

    public void UpdateOwnList()
    {
        PlayerDataManager player = PlayerDataManager.Instance;
        Renew(Owned, [.. All(player.weaponList, DownloadType.Gun), .. All(player.avatarList, DownloadType.Character), .. All(player.actionList, DownloadType.Expression)]);
    }

    /// <summary>The bundles of a package, or null.</summary>
    public string[]? GetTotal(int id)
    {
        if (packages.TryGetValue(id, out List<string>? bundles))
            return [.. bundles];
        DebugLog.LogError("The list of downloads lacks", id);
        return null;
    }

    void Renew(int id, IEnumerable<string> bundles)
    {
        if (packages.ContainsKey(id))
            packages[id] = [.. bundles.Distinct()];
    }

    // Packages 5 and 9 hold what every player has anyway.
    static IEnumerable<string> Bundles(int id) => id switch
    {
        Basic or Full => [.. GunsOf(id), .. OutfitsOf(id), .. EmotesOf(id), .. MapsOf(id)],
        Guns => GunsOf(id),
        Outfits or MoreOutfits => OutfitsOf(id),
        Emotes => EmotesOf(id),
        >= FirstMap => MapsOf(id),
        _ => [],
    };

    static IEnumerable<string> GunsOf(int id) => All(ExcelData.GunWp.Values.Where(row => Lists(row.DownList, id)).Select(static row => row.Id), DownloadType.Gun);
    static IEnumerable<string> OutfitsOf(int id) => All(ExcelData.Avatar.Values.Where(row => Lists(row.DownList, id)).Select(static row => row.ID), DownloadType.Character);
    static IEnumerable<string> EmotesOf(int id) => All(ExcelData.CharacterAction.Values.Where(row => Lists(row.DownList, id)).Select(static row => row.Id), DownloadType.Expression);
    static IEnumerable<string> MapsOf(int id) => All(ExcelData.Map.Values.Where(row => Lists(row.DownList, id)).Select(static row => row.Id), DownloadType.Scene);

    static bool Lists(int[]? packages, int id) => packages is not null && packages.Contains(id);

    static IEnumerable<string> All(IEnumerable<int> ids, DownloadType type) => ids.SelectMany(id => Parts(id, type));

    static string[] Parts(int id, DownloadType type) => Assets.GetTotalDependencies(id, type) ?? [];
}
