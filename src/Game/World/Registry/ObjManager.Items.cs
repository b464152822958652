/*
 * Makes guns, melee weapons, grenades and other items, from a table id or a model path.
 * CreatItemById chooses the maker by the table that holds the id. CreatWeapon, Throwable and
 * CreatItemById itself take an object from a pool and then keep one order: Prepare fills in its
 * data, File gives it a battle id and enters it in ItemDic, Present names and shows it. Weapons
 * are entered in WeaponDic too, under the same id.
 */
namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    /// <summary>Makes a weapon of a model path. With <paramref name="obj"/>, that node of the scene is its body.</summary>
    /// <param name="ItemPvpId">-1 for the next free one.</param>
    public Weapon CreatWeapon(string path, Node? obj, GameEnum.ItemType itemType, int ItemPvpId, int itemId)
    {
        // Null leaves the kind open, so it is read from the model path. It must be settled before
        // the switch, which chooses both the class and the quality table by it.
        if (itemType == GameEnum.ItemType.Null)
            itemType = WeaponSystem.UrlgetItemType(path);
        (Weapon weapon, int quality) = itemType switch
        {
            GameEnum.ItemType.Melee => (WeaponPool.get<Melee>(path), ExcelData.MeleeWp.Find(itemId)?.Quality ?? 0),
            GameEnum.ItemType.Gun => (WeaponPool.get<Gun>(path), ExcelData.GunWp.Find(itemId)?.Quality ?? 0),
            _ => (WeaponPool.get<Weapon>(path), 0),
        };
        Prepare(weapon, itemId, itemType, quality);
        if (obj is not null)
            weapon.initView(obj, true);
        // File returns 0 for a weapon without a battle id, which then stands in neither
        // dictionary.
        if (File(weapon, ItemPvpId) is not 0 and var id)
            WeaponDic[id] = weapon;
        Present(weapon);
        return weapon;
    }

    public Gun? CreatGun(Weapon_GunData gunDefinition, int ItemPvpId) =>
        CreatWeapon(gunDefinition.getPath(), gunDefinition.Node, GameEnum.ItemType.Gun, ItemPvpId, gunDefinition.getItemId()) as Gun;

    public Melee? CreatMelee(Weapon_MeleeData gunDefinition, int ItemPvpId) =>
        CreatWeapon(gunDefinition.getPath(), gunDefinition.Node, GameEnum.ItemType.Melee, ItemPvpId, 0) as Melee;

    public Weapon? CreatWeaponById(int weaponId, int ItemPvpId) => CreatWeaponById(weaponId, null, ItemPvpId);

    public Weapon? CreatWeaponById(int weaponId, Node? obj, int ItemPvpId)
    {
        // Guns are searched first, so an id in both tables gets the gun's model. CreatWeapon then
        // finds the kind from that path.
        string? model = ExcelData.GunWp.Find(weaponId)?.ModelUrl ?? ExcelData.MeleeWp.Find(weaponId)?.ModelUrl;
        if (model is not null)
            return CreatWeapon(model, obj, GameEnum.ItemType.Null, ItemPvpId, weaponId);
        DebugLog.LogError("msgWeapon.ItemId errr", weaponId);
        return null;
    }

    /// <summary>Makes whatever can be picked up by its table id; none for an unknown one.</summary>
    public Item? CreatItemById(int itemId, Node? obj = null, int ItemPvpId = -1)
    {
        // The first table that holds the id decides, in the order of these checks. Only the weapon
        // branch hands on obj.
        if (ExcelData.GunWp.ContainsKey(itemId) || ExcelData.MeleeWp.ContainsKey(itemId))
            return CreatWeaponById(itemId, obj, ItemPvpId);
        if (ExcelData.Grenade.ContainsKey(itemId))
            return CreateGrenade(itemId, ItemPvpId);
        if (ExcelData.SlotProperties.ContainsKey(itemId))
            return CreateSlot(itemId, ItemPvpId);
        if (ExcelData.BattleItem.Find(itemId) is not { } row)
            return null;
        BattleItem item = ItemPool.get<BattleItem>(row.ModelUrl);
        item.noViewBody = row.ModelUrl.Length == 0;
        Prepare(item, itemId, (GameEnum.ItemType)row.Type, row.Quality);
        File(item, ItemPvpId);
        Present(item);
        return item;
    }

    public Grenade? CreateGrenade(int itemId, int itemPvpId) => Throwable<Grenade>(itemId, GameEnum.ItemType.Grenade, itemPvpId);

    /// <summary>Makes the grenade that a skill puts into the hand. It belongs to nobody else, so it has no battle id.</summary>
    public GrenadeSkill? CreateGrenadeSkill(int itemId) => Throwable<GrenadeSkill>(itemId, GameEnum.ItemType.GrenadeSkill, 0);

    T? Throwable<T>(int itemId, GameEnum.ItemType type, int itemPvpId) where T : Grenade, new()
    {
        if (ExcelData.Grenade.Find(itemId) is not { } row)
        {
            DebugLog.LogError("Grenade", itemId);
            return null;
        }
        T grenade = ItemPool.get<T>(row.ModelUrl);
        grenade.noViewBody = row.ModelUrl.Length == 0;
        Prepare(grenade, itemId, type, row.Quality);
        File(grenade, itemPvpId);
        Present(grenade);
        return grenade;
    }

    static void Prepare(Item item, int itemId, GameEnum.ItemType type, int quality)
    {
        item.checkGameObj();
        item.ItemId = itemId;
        item.itemType = type;
        item.initData();
        item.itemData.itemQuality = (GameEnum.ItemQuality)quality;
    }

    /// <summary>
    /// Settles the battle id and returns it. -1 draws one, or gives 0 when there is no
    /// GameSceneManager. If 57 is drawn, the item becomes ItemDic[57] with Order 57, and
    /// CreatWeapon uses the returned 57 for WeaponDic. An id already in use is overwritten; 0 is
    /// noted in itemData but not filed.
    /// </summary>
    int File(Item item, int pvpId)
    {
        if (pvpId == -1)
            pvpId = GameSceneManager.Instance?.getItemPvpId() ?? 0;
        item.itemData.ItemPvpId = pvpId;
        if (pvpId != 0)
        {
            ItemDic[pvpId] = item;
            item.nodeTrans.Order = pvpId;
        }
        return pvpId;
    }

    static void Present(Item item)
    {
        item.ReName();
        item.ShowGameObj();
    }
}
