namespace LastCamp.Game.Combat;

/// <summary>What a player carries to fight with: two guns, a melee weapon, a grenade, a weapon lent by a skill.</summary>
public class WeaponSystem : Component
{
    public Weapon? weaponMain_1;
    public Weapon? weaponMain_2;
    public Weapon? weaponMain_3;
    public Weapon? skillWeapon;
    public Grenade? ActiveGrenade;
    public int UseActivePos = 1;
    public int lastActivePos;
    public bool needReChkAimBlocked;

    Player player = null!;

    public void Init(Player player)
    {
        this.player = player;
        UseActivePos = 1;
    }

    public Weapon? getWeaponByPos(int pos) => pos switch
    {
        1 => weaponMain_1,
        2 => weaponMain_2,
        3 => weaponMain_3,
        _ => null,
    };

    public Weapon? getActiveWeapon() => skillWeapon ?? getWeaponByPos(UseActivePos);
    public Gun? getActiveGun() => getActiveWeapon() as Gun;
    public Melee? getMelee() => weaponMain_3 as Melee;
    public bool hasWeaponByPos(int pos) => getWeaponByPos(pos) is not null;
    public bool hasActiveWeapon() => getActiveWeapon() is not null;
    public bool hasActiveGun() => getActiveGun() is not null;
    public bool hasActiveMelee() => getActiveWeapon() is Melee;
    public bool hasGun() => weaponMain_1 is not null || weaponMain_2 is not null;
    public bool hasGrenade() => ActiveGrenade is not null;
    public bool hasSkillWeapon() => skillWeapon is not null;
    public int hasWeaponSide(Weapon weapon) => weapon == weaponMain_1 ? 1 : weapon == weaponMain_2 ? 2 : weapon == weaponMain_3 ? 3 : 0;
    public virtual bool CheckforBlockedAim() => false;
    public void resetReloadMsgTime() { }
    public void checkNeedReload() { }
    public void EquipWeapon() => player.charData.unEquipWeapon = false;
    public void UnEquipWeapon() => player.charData.unEquipWeapon = true;
    public void EquipGrenade(Grenade? grenade) => ActiveGrenade = grenade;
    public void UnEquipGrenade() => ActiveGrenade = null;
    public void EquipSkillWeapon(Weapon? weapon) => skillWeapon = weapon;
    public void UnEquipSkillWeapon() => skillWeapon = null;
    public void DropWeapon(int side) { }
    public void HideAllWeapon() { }
    public void ShowAllWeapon() { }
    public void HideWeaponByPos(int pos) { }
    public void ShowWeaponByPos(int pos) { }
    public void ClearAllWeapon()
    {
        weaponMain_1 = weaponMain_2 = weaponMain_3 = skillWeapon = null;
        ActiveGrenade = null;
        UseActivePos = 1;
    }
    public Gun? getGun() => weaponMain_1 as Gun ?? weaponMain_2 as Gun;
    public Gun? GetGunOnHand() => skillWeapon as Gun ?? getActiveGun();
    public Melee? getSkillMelee() => skillWeapon as Melee;
    public bool hasSkillMelee() => skillWeapon is Melee;
    public bool hasGun(int weaponId) => getActiveGun()?.getItemId() == weaponId;
    public int getGunPos() => UseActivePos is 1 or 2 ? UseActivePos : weaponMain_1 is null && weaponMain_2 is not null ? 2 : 1;
    public bool checkCanAutoPickUpTeamBattle_Gun(GameEnum.ItemType type) => type == GameEnum.ItemType.Gun && weaponMain_1 is null;
    public bool checkCanAutoPickUpWeapon_Gun(Item item) => false;
    public void ChangeWeapon(string pool, int pos, Weapon weapon) => EquipWeapon(weapon, pos);
    public void UseWeaponPos(int pos)
    {
        lastActivePos = UseActivePos;
        UseActivePos = pos;
    }

    public static GameEnum.ItemType UrlgetItemType(string url) =>
        url.StartsWith("Gun", StringComparison.Ordinal) ? GameEnum.ItemType.Gun
        : url.StartsWith("Melee", StringComparison.Ordinal) ? GameEnum.ItemType.Melee
        : url.StartsWith("Item/Grenade", StringComparison.Ordinal) ? GameEnum.ItemType.Grenade
        : GameEnum.ItemType.Null;

    /// <summary>Puts a weapon into a slot; 0 lets the holder choose.</summary>
    public void EquipWeapon(Weapon weapon, int pos)
    {
        if (pos == 0)
            pos = weapon is Melee ? 3 : weaponMain_1 is null ? 1 : 2;
        weapon.ownerPlayer = player;
        if (pos == 1)
            weaponMain_1 = weapon;
        else if (pos == 2)
            weaponMain_2 = weapon;
        else
            weaponMain_3 = weapon;
    }
}
