namespace LastCamp.Game.Tests.Combat;

/// <summary>People with guns that shoot exactly, for tests on a shooting range.</summary>
static class Range
{
    internal const int Kestrel = 201101000, GoldenKestrel = 201101001, Badger = 201102000, Trident = 201103000, Condor = 201301000, Wasp = 201501000, Boar = 201601000;

    /// <summary>A gun of the tables, whose record is plain but for what the test changes.</summary>
    internal static Gun Make(int id, Action<WeaponGun_Serializable>? change = null)
    {
        ExcelData.GunWpItem row = ExcelData.GunWp[id];
        var record = new WeaponGun_Serializable
        {
            Name = row.GunData,
            GunLinkType = (GameEnum.GunNameLink)row.WeaponLink,
            Weapon_GunType = (GameEnum.Weapon_GunType)row.WeaponType,
            FireType = id == Trident ? GameEnum.FireType.BURST : id is Condor or Boar ? GameEnum.FireType.SEMI : GameEnum.FireType.AUTO,
            HipAccuracy = new(1, 1),
            AimAccuracy = new(1, 1),
            MoveSpread = default,
            recoilList = [default],
        };
        change?.Invoke(record);
        DataManager.Instance!.WeaponGunDic[row.GunData] = record;
        return (Gun)ObjManager.Instance.CreatWeaponById(id, -1)!;
    }

    internal static Gun Arm(this Player player, int id = Kestrel, Action<WeaponGun_Serializable>? change = null, int slot = 1)
    {
        Gun gun = Make(id, change);
        player.weaponSystem.EquipWeapon(gun, slot);
        return gun;
    }

    /// <summary>Fires one bullet from the eye of its owner straight at a point.</summary>
    internal static T Shoot<T>(this Gun gun, V3 at, GameEnum.ObjType type = GameEnum.ObjType.Bullet) where T : Bullet
    {
        Player owner = gun.ownerPlayer!;
        V3 eye = owner.trans.Position + new V3(0, 1.5f, 0);
        owner.cameraCtrl.setPosition(eye);
        owner.cameraCtrl.setForward(at - eye);
        var bullet = (T)ObjManager.Instance.CreatObjBaseByEffectId(6, null, type, true, false);
        bullet.setOwner(gun);
        bullet.attackPvpID = owner.charData.PvpId;
        bullet.moveToFirePoint();
        return bullet;
    }

    internal static V3 Chest(this Player player) => player.getBodyTransform(HumanBone.UpperChest).Position;
}
