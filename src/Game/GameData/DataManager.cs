using System.Collections;

namespace LastCamp.Game.GameData;

/// <summary>
/// Holds what designers author beside the tables, by name: guns, melee weapons, hits, gun animations, skeletons and the trees of
/// the bots. Everything is loaded while the program starts, one after the other, so that the loading view can count.
/// </summary>
public sealed partial class DataManager : ComponentSingleton<DataManager>
{
    public static string[] BundleName => ["data_gundata", "data_hitdata", "data_meleedata", "data_beatendata", "actiond_action", "ani_aniweapon"];

    public readonly Dictionary<string, WeaponGun_Serializable> WeaponGunDic = [];
    public readonly Dictionary<string, WeaponMelee_Serializable> WeaponMeleeDic = [];

    /// <summary>What an action hits, by its label.</summary>
    public readonly Dictionary<string, HitBox_Serializable> HitBoxDic = [];

    /// <summary>Where a character can be hit while it runs an action, by the action's label.</summary>
    public readonly Dictionary<string, BeatenBox_Serializable> BeatenBoxDic = [];
    public readonly Dictionary<string, Clip> WpAnimationClipDic = [];

    // The requests keep what they loaded in memory for as long as they stand here.
    public readonly Dictionary<string, GameAssetRequest> AniBoneDic = [];
    public readonly Dictionary<string, GameAssetRequest> AniBoneOldDic = [];
    public readonly Dictionary<string, GameAssetRequest> AI_TreeReqDic = [];

    /// <summary>The bots' trees; null stands for an asset that is none.</summary>
    public readonly Dictionary<string, BotTree?> AI_TreeDic = [];

    public static string GetLoadPath(string name) => $"NAvatar/{name}/Model/{name}";
    public static string GetOldLoadPath(string name) => $"Avatar/{name}/Model/{name}";
    public static string GetLoadAIPath(string name) => "AI/" + name;

    /// <summary>Loads everything anew. What is no longer there stays from before.</summary>
    public IEnumerator ReLoadAllData()
    {
        GameSettings settings = GameSettings.Instance;
        if (settings.useAssetBundle)
        {
            yield return GameAssetManager.Instance!.PreLoadAllData(BundleName);
            for (int i = 0; i < BundleName.Length; i++)
                yield return initABData(BundleName[i], i);
        }
        foreach (string name in settings.preLoadCharBoneList)
            yield return Load<Template>(name, GetLoadPath(name), AniBoneDic);
        foreach (string name in settings.preLoadOldCharBoneList)
            yield return Load<Template>(name, GetOldLoadPath(name), AniBoneOldDic);
        foreach (string name in settings.preLoadAITreeList)
        {
            yield return Load<BotTree>(name, GetLoadAIPath(name), AI_TreeReqDic);
            AI_TreeDic[name] = AI_TreeReqDic[name].GetAsset(0) as BotTree;
        }
    }

    /// <summary>Files all assets of a loaded bundle.</summary>
    public IEnumerator initABData(string bundleName, int index)
    {
        if (GameAssetManager.Instance!.GetLoadedAssetBundle(bundleName) is not { } info)
        {
            DebugLog.LogError("DataManager Load bundle failed:" + bundleName);
            yield break;
        }
        if (info.assetBundle is not { } bundle)
        {
            DebugLog.LogError("These data can't be read:", bundleName);
            yield break;
        }
        foreach (Asset asset in AssetsOf(bundle, index))
            initOneToData(asset, index);
        yield return null;
    }

    static Asset[] AssetsOf(Bundle bundle, int index) => index switch
    {
        0 => bundle.LoadAll<WeaponGun_Serializable>(),
        1 => bundle.LoadAll<HitBox_Serializable>(),
        2 => bundle.LoadAll<WeaponMelee_Serializable>(),
        3 => bundle.LoadAll<BeatenBox_Serializable>(),
        4 => bundle.LoadAll<TextFile>(),
        5 => bundle.LoadAll<Clip>(),
        _ => [],
    };

    /// <summary>Files an asset under its name. One that does not belong to the data set is passed over.</summary>
    public void initOneToData(Asset? asset, int index)
    {
        switch (index, asset)
        {
            case (0, WeaponGun_Serializable gun):
                WeaponGunDic[gun.Name] = gun;
                break;
            case (1, HitBox_Serializable hit):
                HitBoxDic[hit.actionName] = hit;
                break;
            case (2, WeaponMelee_Serializable melee):
                WeaponMeleeDic[melee.Name] = melee;
                break;
            case (3, BeatenBox_Serializable beaten):
                BeatenBoxDic[beaten.actionName] = beaten;
                break;
            case (4, TextFile timeline):
                ActionManager.instance.initOneActData(timeline.Text);
                break;
            case (5, Clip clip):
                WpAnimationClipDic[clip.Name] = clip;
                break;
        }
    }

    public void ReleaseAll() => ClearDic();

    void ClearDic()
    {
        WeaponGunDic.Clear();
        WeaponMeleeDic.Clear();
        HitBoxDic.Clear();
        BeatenBoxDic.Clear();
        WpAnimationClipDic.Clear();
        AI_TreeDic.Clear();
        foreach (Dictionary<string, GameAssetRequest> requests in (ReadOnlySpan<Dictionary<string, GameAssetRequest>>)[AniBoneDic, AniBoneOldDic, AI_TreeReqDic])
        {
            foreach (GameAssetRequest request in requests.Values)
                request.Unload();
            requests.Clear();
        }
    }

    static IEnumerator Load<T>(string name, string path, Dictionary<string, GameAssetRequest> into)
        where T : Asset
    {
        GameAssetRequest request = GameAssetManager.Instance!.LoadAsset<T>(path);
        while (!request.IsLoadComplete())
            yield return null;
        EventCenter.sendForNative(SystemEvent.PRELOAD_ONE_FINISH);

        // After a reload the old request would hold its asset for ever.
        if (into.Remove(name, out GameAssetRequest? before))
            before.Unload();
        into[name] = request;
    }
}
