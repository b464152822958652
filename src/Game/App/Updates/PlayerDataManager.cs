namespace LastCamp.Game.App;

/// <summary>What the player owns and wears, as the scripts tell it: two download packages are made of that.</summary>
[AutoRegistLua]
public sealed class PlayerDataManager : SingletonT<PlayerDataManager>
{
    public int curWeapon;
    public int curAvatar;
    public int curCharacter;
    public List<int> showActionList = [];
    public List<int> weaponList = [];
    public List<int> actionList = [];

    /// <summary>The outfits of each character that the player owns.</summary>
    public readonly Dictionary<int, int[]> characterList = [];

    /// <summary>All outfits of these characters.</summary>
    public IReadOnlyList<int> avatarList { get; private set; } = [];

    public void SetWeaponData(int weapon, int[] ids) => (curWeapon, weaponList) = (weapon, [.. ids]);

    /// <summary>Begins to tell of the characters: each follows with <see cref="AddCharacterData2"/>.</summary>
    public void SetCharacterData1(int character, int avatar)
    {
        (curCharacter, curAvatar) = (character, avatar);
        characterList.Clear();
    }

    public void AddCharacterData2(int characterId, int[] avatars)
    {
        characterList[characterId] = avatars;
        avatarList = [.. characterList.Values.SelectMany(static ids => ids)];
    }

    public void SetShowActions(int[] ids) => showActionList = [.. ids];
    public void SetActions(int[] ids) => actionList = [.. ids];

    public void UpdateEquipData() => DownloadManager.Instance?.UpdateEquipList();
    public void UpdateOwnData() => DownloadManager.Instance?.UpdateOwnList();
}
