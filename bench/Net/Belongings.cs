/*
 * Turns the state of a player into text: Of gives it as named entries, Course as a single line.
 * Both only read the player, and they take the values at the moment of the call.
 */
using LastCamp.Game;
using LastCamp.Game.Combat;
using LastCamp.Game.Objects;

namespace LastCamp.Bench;

/// <summary>What a player holds, carries and does, by name.</summary>
static class Belongings
{
    public static SortedDictionary<string, string> Of(Player player)
    {
        CharData data = player.charData;
        WeaponSystem weapons = player.weaponSystem;
        // Keys are sorted by ordinal value, so their order does not depend on the culture. Buffs
        // are sorted by id, so the order in which they came does not show, and one without data
        // counts as 0. The bag keeps its own order, with empty places as "nothing".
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
        // Slots count from 1, and the melee slot is included. An empty slot still gets its
        // entries, so the set of keys stays the same whatever the player carries.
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
        // A missing weapon or grenade leaves its place blank here, where Of would write "nothing".
        return $"slot {weapons.UseActivePos} of [{weapons.weaponMain_1?.getItemPvpId()} {weapons.weaponMain_2?.getItemPvpId()}], grenade {weapons.ActiveGrenade?.getItemPvpId()}, {data.currentBaseAction} {data.currentUpLayerAction}";
    }

    static string Name(Item? item) => item is null ? "nothing" : $"{item.getItemId()} ({item.getItemPvpId()})";
}
