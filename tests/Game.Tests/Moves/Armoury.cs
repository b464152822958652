namespace LastCamp.Game.Tests.Moves;

/// <summary>Things for the hands of players in tests, and what was done with them.</summary>
static class Armoury
{
    internal static Gun GiveGun(this Player player, GameEnum.Weapon_GunType type = GameEnum.Weapon_GunType.AR, int family = 201101000, int loaded = 30)
    {
        Gun gun = MakeGun(family, type);
        Weapon_GunData data = gun.gunD;
        (data.CurrentMagzine, data.FullMagzine, data.CurrentBackMagzine) = (loaded, 30, 90);
        player.weaponSystem.EquipWeapon(gun, 1);
        return gun;
    }

    /// <summary>A gun of the table, all of whose kinds handle alike.</summary>
    internal static Gun MakeGun(int id, GameEnum.Weapon_GunType type = GameEnum.Weapon_GunType.AR)
    {
        int model = id / 1000 * 1000;
        DataManager.Instance!.WeaponGunDic[ExcelData.GunWp.Find(id)?.GunData ?? ExcelData.GunWp[model].Name] = new WeaponGun_Serializable
        {
            Weapon_GunType = type, GunLinkType = (GameEnum.GunNameLink)model, ReloadTime = 2.3f, BattleReloadTime = 1.9f, SpecialReloadTime = 0.5f,
            SwitchWeaponTime = 0.6f, recoilList = [default],
        };
        return (Gun)ObjManager.Instance.CreatWeapon(ExcelData.GunWp[model].ModelUrl, null, GameEnum.ItemType.Gun, -1, id);
    }

    internal static T Make<T>(int id, GameEnum.ItemType type)
        where T : Item, new()
    {
        T item = ObjManager.Instance.ItemPool.get<T>(typeof(T).Name);
        item.ItemId = id;
        item.itemType = type;
        item.itemData = item.nodeTrans.Add<ItemData>();
        item.itemData.ItemPvpId = id % 1000 + 1;
        item.itemData.isOnGround = true;
        item.objData = item.itemData;
        return item;
    }
}

/// <summary>Remembers the frame on which it left the hand.</summary>
sealed class TestGrenade : Grenade
{
    internal int ThrownAt;
    internal V3 Velocity;

    public override float GetThrowingSpeed() => 20;

    public override void Fire(V3 position, V3 velocity, float radius)
    {
        ThrownAt = ObjManager.CurrRenderFrameId;
        Velocity = velocity;
    }
}

/// <summary>Counts how often it was used.</summary>
sealed class TestMedicine : BattleItem
{
    internal int Used;

    public override int CastTime() => 500;
    public override void UseItem(int count) => Used += count;
}
