/*
 * Brings weapons into a player's hands, either picked up or created from an id. EquipItem splits
 * by mode: battle royale and teaching choose a slot, carry attachments over and send other items
 * to the bag, while the remaining modes change the weapon and ignore anything else. EquipGunWeapon
 * and EquipSpecialWeapon start from table ids and get their weapon from LiveWeapon.
 */
namespace LastCamp.Game.Objects;

// How a weapon comes into his hands.
public partial class Player
{
    /// <summary>Takes a picked-up item into a weapon slot or the bag.</summary>
    public void EquipItem(Item item, bool isAutoPickUp) => EquipItem(item, isAutoPickUp, weaponSystem.UseActivePos);

    /// <summary>The same for somebody who had this slot in hand as he took it.</summary>
    internal void EquipItem(Item item, bool isAutoPickUp, int hand)
    {
        // Read before anything is equipped, because SelectFirstGun needs to know how things stood
        // before this item came.
        bool hadGun = weaponSystem.hasGun();
        if (GameSettings.Instance.modeType is GameEnum.BattleModeType.BattleRoyale or GameEnum.BattleModeType.TeachMode)
            TakeInBattleRoyale(item, isAutoPickUp, hand, hadGun);
        else
            TakeInOtherModes(item, hadGun);
        if (item is Gun gun)
            gun.SlotSystem?.EquipOutsideSlotByPlayer(charData.PvpId);
    }

    void TakeInBattleRoyale(Item item, bool isAutoPickUp, int hand, bool hadGun)
    {
        Nearby.Took(item);
        if (item is Weapon weapon)
        {
            // Has to come before AddpickWeapon, since the score depends on the family not yet
            // being in pickWeapon.
            ScorePickUp(weapon);
            weaponSystem.UnEquipSkillWeapon();
            // PrepareSlot is an argument and so runs before EquipWeapon: the old gun is still in
            // its slot when its attachments are moved.
            weaponSystem.EquipWeapon(weapon, PrepareSlot(weapon, isAutoPickUp, hand));
            if (ExcelData.GunWp.TryGetValue(weapon.getItemId(), out ExcelData.GunWpItem? row))
                Info?.AddpickWeapon(row.WeaponLink);
            GetBagPart().UpdateWeaponBackMagazime();
            SelectFirstGun(weapon, hadGun);
            weapon.SetSkinByOwner();
            UpdateObjEffectRenderers();
        }
        else
        {
            GetBagPart().takeItem(item, isAutoPickUp);
        }
        if (!GameSettings.IsServerPort)
            EventCenter.sendForLua(SystemEvent.ON_BAG_TAKE_ITEM2, item.getItemId(), item.getItemPvpId());
    }

    void ScorePickUp(Weapon weapon)
    {
        // Only the server port scores, and only weapons with a row in BattleItemRefresh. A weapon
        // that is not in the gun table counts as a family of its own, by its item id.
        if (!GameSettings.IsServerPort || Info is not { } info || !ExcelData.BattleItemRefresh.TryGetValue(weapon.getItemId(), out ExcelData.BattleItemRefreshItem? row))
            return;
        // A family of guns scores once, whichever of its guns comes first.
        int family = ExcelData.GunWp.TryGetValue(weapon.getItemId(), out ExcelData.GunWpItem? gun) ? gun.WeaponLink : weapon.getItemId();
        if (!info.pickWeapon.Contains(family))
            info.PickUpScore += row.Score;
    }

    /// <summary>Chooses the slot of a new gun and moves attachments over; 0 lets the weapon holder choose.</summary>
    int PrepareSlot(Weapon weapon, bool isAutoPickUp, int hand)
    {
        // The first empty slot wins, 1 before 2. With both full, the slot in hand is replaced, so
        // hand 2 gives 2, while a melee weapon in hand gives 1. An automatic pick-up gives 0, and
        // then no attachments are inherited.
        int pos = isAutoPickUp ? 0 : !weaponSystem.hasWeaponByPos(1) ? 1 : !weaponSystem.hasWeaponByPos(2) ? 2 : hand == WeaponSystem.MeleePos ? 1 : hand;
        if (pos != 0 && weaponSystem.getWeaponByPos(pos) is Gun replaced)
            InheritSlot(weapon as Gun, replaced);
        // Comes after InheritSlot so that the old gun's attachments go first; the bag only fills
        // places that are empty or hold a default part.
        EquipBagSlot(weapon);
        return pos;
    }

    void TakeInOtherModes(Item item, bool hadGun)
    {
        Nearby.TookOffered(item);
        // For anything but a weapon, clearing the offer is all that happens here.
        if (item is not Weapon weapon)
            return;
        weaponSystem.UnEquipSkillWeapon();
        weaponSystem.ChangeWeapon(weapon.poolname, 1, weapon);
        if (ExcelData.GunWp.TryGetValue(weapon.getItemId(), out ExcelData.GunWpItem? row))
            Info?.AdduseWeapon(row.WeaponLink);
        SelectFirstGun(weapon, hadGun);
        UpdateObjEffectRenderers();
    }

    void SelectFirstGun(Weapon weapon, bool hadGun)
    {
        // Changes to the new gun only if he had none before, so a further gun does not take the
        // current one out of his hand. Melee weapons never cause a change.
        if (!hadGun && weapon.itemType == GameEnum.ItemType.Gun)
            GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, weaponSystem.getGunPos(), 0);
    }

    /// <summary>Puts a gun of the table into a slot; unknown guns are ignored.</summary>
    public void EquipGunWeapon(int gunID, int ItemPvpId, int side)
    {
        // Leaves before anything is touched, so an unknown id does not interrupt what his hands
        // are doing.
        if (gunID == 0 || !ExcelData.GunWp.TryGetValue(gunID, out ExcelData.GunWpItem? row))
            return;
        // Ends the work of his hands before the weapon changes, even if no weapon can be had
        // afterwards.
        if (charData.currentUpLayerAction != GameEnum.ActionLabel.UpIdle)
            ActAnyway(GameEnum.ActionLabel.UpIdle);
        if (LiveWeapon(gunID, ItemPvpId) is not { } weapon)
            return;
        weaponSystem.EquipWeapon(weapon, side);
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TeamMode)
            Info?.AdduseWeapon(row.WeaponLink);
    }

    /// <summary>Gives the character its own melee weapon.</summary>
    public void EquipSpecialWeapon(int ItemPvpId)
    {
        // An id of 0 means that the character has no melee weapon of its own.
        int id = charData.SpecialWeaponId;
        if (id != 0 && ExcelData.MeleeWp.ContainsKey(id) && LiveWeapon(id, ItemPvpId) is { } weapon)
            weaponSystem.EquipWeapon(weapon, WeaponSystem.MeleePos);
    }

    /// <summary>
    /// Gives back the weapon registered under this battle id, and creates one under the same id if
    /// it is missing, recycled or dead. The item id matters only for creating. The result may be
    /// null, and both callers then equip nothing.
    /// </summary>
    Weapon? LiveWeapon(int id, int pvpId)
    {
        Weapon? weapon = Registry.GetWeaponByPvpId(pvpId);
        if (weapon is null || weapon.isRecycleState || weapon.isDead)
            weapon = Registry.CreatWeaponById(id, pvpId);
        if (weapon is not null)
            weapon.isUI_Show = isUI_Show;
        return weapon;
    }
}
