using System.Collections.Immutable;

namespace LastCamp.Game.DevTools;

/// <summary>What a player holds, carries and does, by name.</summary>
public static class Belongings
{
    static readonly ImmutableArray<int> Guns = [201101000, 201102000, 201103000, 201201000, 201301000, 201401000, 201501000, 201601000];

    /// <summary>What is in a bag at least: grenades, bandages, cells, a hook and rounds.</summary>
    static readonly ImmutableArray<(int Item, int Count)> Needs =
        [(204010001, 2), (300600001, 2), (300500001, 2), (300700001, 1), (300400001, 60), (300400002, 60), (300400003, 10), (300400004, 10)];

    public static SortedDictionary<string, string> Of(Player player)
    {
        CharData data = player.charData;
        WeaponSystem weapons = player.weaponSystem;
        var all = new SortedDictionary<string, string>(StringComparer.Ordinal)
        {
            ["state"] = $"{player.GetCurStateID()}",
            ["body"] = data.currentBaseAction,
            ["hands"] = data.currentUpLayerAction,
            ["slot in hand"] = $"{weapons.UseActivePos}",
            ["gun in hand"] = Name(weapons.GetGunOnHand()),
            ["grenade in hand"] = Name(weapons.ActiveGrenade),
            ["lent weapon"] = Name(weapons.skillWeapon),
            ["put away"] = $"{data.unEquipWeapon}",
            ["buttons"] = $"{data.Btn_Aim} {data.Btn_Fire} {data.Btn_LeftFire} {data.Btn_CGwp}",
            ["hooks"] = $"{data.GrappleCount}",
            ["buffs"] = string.Join(' ', player.GetBuffPart().BuffQueue.Select(static buff => buff.buffData?.BuffId ?? 0).Order()),
            ["bag"] = string.Join(", ", player.GetBagPart().itemBag.Select(static item => item is null ? "nothing" : $"{item.getItemCount()} {Name(item)}")),
        };
        for (int slot = 1; slot <= WeaponSystem.MeleePos; slot++)
        {
            Weapon? weapon = weapons.getWeaponByPos(slot);
            all[$"slot {slot}"] = Name(weapon);
            all[$"rounds {slot}"] = weapon is Gun { gunD: var rounds } ? $"{rounds.CurrentMagzine} and {rounds.CurrentBackMagzine}" : "none";
        }
        return all;
    }

    /// <summary>The same in a line, as far as it tells how things came about.</summary>
    public static string Course(Player player)
    {
        (CharData data, WeaponSystem weapons) = (player.charData, player.weaponSystem);
        return $"slot {weapons.UseActivePos} of [{weapons.weaponMain_1?.getItemPvpId()} {weapons.weaponMain_2?.getItemPvpId()}], grenade {weapons.ActiveGrenade?.getItemPvpId()}, {data.currentBaseAction} {data.currentUpLayerAction}";
    }

    /// <summary>The battle gives somebody on the Island what he has used up, puts a gun beside him, and takes some of his health, so that he can heal himself.</summary>
    public static void Supply(Player player)
    {
        const int Near = 8, Hurt = 40;
        (SyncServerGameFrame orders, GameSceneManager map, CharData data) = (SyncServerGameFrame.Instance!, GameSceneManager.Instance!, player.charData);
        V3 at = player.nodeTrans.Position;
        if (ObjManager.Instance.GetWeaponOnList().Count(gun => gun.itemData.isOnGround && SimMath.Distance(gun.nodeTrans.Position, at) < Near) < 3)
        {
            int gun = map.getItemPvpId();
            orders.addCreatOneWeapon(gun, Guns[gun % Guns.Length], (int)GameEnum.ItemType.Gun, at + new V3(0.7f, 0.5f, 0.3f), 0);
        }
        foreach ((int item, int count) in Needs)
        {
            if (player.GetBagPart().itemBag.Contains(null) && player.GetBagPart().itemBag.Sum(held => held?.getItemId() == item ? held.getItemCount() : 0) < count)
                orders.addCreatItem(map.getItemPvpId(), item, at, 0, count, 0, 0, data.PvpId, 1);
        }
        if (data.HPCur > data.HpMax - Hurt / 2)
            orders.addDeadDamageCmd(new SynHurtInfo { atkerPvpId = data.PvpId, hpCur = data.HPCur - Hurt, shieldCur = data.ShieldCur / 2, damage = Hurt }, data.PvpId, false, 0);
    }

    static string Name(Item? item) => item is null ? "nothing" : $"{item.getItemId()} ({item.getItemPvpId()})";
}
