namespace LastCamp.Game.Battle;

public sealed partial class PlayerBattleInfo
{
    public WeaponBatInfo? GetWeaponByItemId(int itemId)
    {
        foreach (WeaponBatInfo gun in GunList)
        {
            if (gun.WeaponId == itemId)
                return gun;
        }
        return null;
    }

    /// <summary>The gun the player starts with; 0 for none.</summary>
    public int GetWeaponMain01() => WeaponMain01?.WeaponId ?? 0;

    public int GetSpecialWeaponId()
    {
        if (SpecialWeapon.WeaponId == 0 && ExcelData.Character.Find(CharacterID) is { } row)
            SpecialWeapon.WeaponId = row.SpecialWeaponId;
        return SpecialWeapon.WeaponId;
    }

    public void AddWeaponKillTimes(int weaponId) => Statics(weaponId).KillTimes++;
    public void AddWeaponGameTime(int weaponId, float seconds) => Statics(weaponId).GameTime += seconds;
    public void AddHeadShotCount(int count) => headShotCount += count;
    public void AddUseBulletCount(int count) => useBulletCount += count;
    public void AddPickUpItem(int itemId, int count) => Add(pickUpItems, itemId, count);
    public void AddUseItem(int itemId, int count) => Add(useItems, itemId, count);

    /// <summary>All levels of a skill count under its first id.</summary>
    public void AddUseSkill(int skillId) => Add(useSkills, skillId / 100 * 100 + 1, 1);

    public void AddBuyItem(int itemId) => Add(buyItems, itemId, 1);
    public void AddBullet(int bulletId, int count) => Add(useBullet, bulletId, count);

    public void AddpickWeapon(int weaponId)
    {
        if (ExcelData.GunWp.Find(weaponId) is { } row && !pickWeapon.Contains(row.WeaponLink))
            pickWeapon.Add(row.WeaponLink);
    }

    public void AdduseWeapon(int weaponId)
    {
        if (!useWeapon.Contains(weaponId))
            useWeapon.Add(weaponId);
    }

    WeaponBattleStaticsInfo Statics(int weaponId)
    {
        if (!WeaponBattleStatics.TryGetValue(weaponId, out WeaponBattleStaticsInfo? found))
            WeaponBattleStatics[weaponId] = found = new WeaponBattleStaticsInfo { WeaponId = weaponId };
        return found;
    }

    static void Add(OrderedDictionary<int, int> counts, int key, int count) => counts[key] = counts.GetValueOrDefault(key) + count;
}
