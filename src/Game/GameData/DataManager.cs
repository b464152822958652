namespace LastCamp.Game.GameData;

/// <summary>
/// Holds what designers author beside the tables, by name: guns, melee weapons, hits, gun animations, skeletons and the trees of
/// the bots. Everything is loaded while the program starts.
/// </summary>
public sealed class DataManager : ComponentSingleton<DataManager>
{
    public readonly Dictionary<string, WeaponGun_Serializable> WeaponGunDic = [];
    public readonly Dictionary<string, WeaponMelee_Serializable> WeaponMeleeDic = [];

    /// <summary>What an action hits, by its label.</summary>
    public readonly Dictionary<string, HitBox_Serializable> HitBoxDic = [];

    /// <summary>Where a character can be hit while it runs an action, by the action's label.</summary>
    public readonly Dictionary<string, BeatenBox_Serializable> BeatenBoxDic = [];
    public readonly Dictionary<string, Clip> WpAnimationClipDic = [];
    public readonly Dictionary<string, BotTree?> AI_TreeDic = [];

    public static string GetLoadPath(string name) => $"NAvatar/{name}/Model/{name}";
    public static string GetOldLoadPath(string name) => $"Avatar/{name}/Model/{name}";
    public static string GetLoadAIPath(string name) => "AI/" + name;
}
