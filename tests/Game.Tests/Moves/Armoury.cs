using LastCamp.Game.Combat;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Game.Tests.Moves;

/// <summary>Things for the hands of players in tests, and what was done with them.</summary>
static class Armoury
{
    internal static Gun GiveGun(this Player player, GameEnum.Weapon_GunType type = GameEnum.Weapon_GunType.AR, int family = 201101000, int loaded = 30)
    {
        Gun gun = Make<Gun>(family, GameEnum.ItemType.Gun);
        gun.SlotSystem_ = new SlotSystem();
        gun.gunD = gun.nodeTrans.Add<Weapon_GunData>();
        Weapon_GunData data = gun.gunD;
        (data.Weapon_GunType, data.GunLinkType, data.FireType) = (type, family, GameEnum.FireType.AUTO);
        (data.CurrentMagzine, data.FullMagzine, data.CurrentBackMagzine) = (loaded, 30, 90);
        (data.AimTime, data.ScopeAimTime, data.ReloadTime, data.BattleReloadTime, data.SpecialReloadTime) = (0.12f, 0.25f, 2.3f, 1.9f, 0.5f);
        (data.SwitchWeaponTime, data.DamageDisRange) = (0.6f, [40, 160]);
        data.Gundata = ExcelData.GunWp[family];
        player.weaponSystem.EquipWeapon(gun, 1);
        gun.itemData.ItemOnHand = true;
        return gun;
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

/// <summary>Hands that a wall can stop.</summary>
sealed class TestHands : WeaponSystem
{
    internal bool Blocked;

    public override bool CheckforBlockedAim() => Blocked;
}
