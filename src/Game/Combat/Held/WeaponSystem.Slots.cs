namespace LastCamp.Game.Combat;

public sealed partial class WeaponSystem
{
    /// <summary>Takes the weapon of a slot in hand; 0 is the melee weapon.</summary>
    public void UseWeaponPos(int pos)
    {
        if (pos == 0)
            pos = MeleePos;
        if (pos is < 1 or > MeleePos)
            return;
        if (pos == UseActivePos)
        {
            if (getWeaponByPos(pos) is { } same)
                TakeFromSlot(same);
        }
        else
        {
            Weapon? taken = getWeaponByPos(pos);
            getWeaponByPos(UseActivePos)?.EquipWeaponBackChest(_player);
            if (taken is not null)
                TakeFromSlot(taken);
            lastActivePos = UseActivePos;
            UseActivePos = pos;
            if (Watched)
                EventCenter.sendForLua(SystemEvent.ON_SELECT_WEAPON, UseActivePos, lastActivePos);
            TellActive();
        }
        ShowButtons();
    }

    /// <summary>Puts the weapon of the slot in use into the hand, unless that has just taken something else.</summary>
    void TakeFromSlot(Weapon weapon)
    {
        if (_player.HasHandsFull(weapon))
        {
            weapon.EquipWeaponBackChest(_player);
            return;
        }
        HoldInRightHand(weapon);
        _player.charData.unEquipWeapon = false;
    }

    /// <summary>Only who has a gun in hand can aim and reload.</summary>
    void ShowButtons() => _player.charData.hideAimBtn = _player.charData.hideReloadBtn = ActiveSlotGun is null;

    /// <summary>Swaps the two gun slots; the same gun stays in the hand.</summary>
    public void ExchangeWeapon12()
    {
        if (!hasGun())
            return;
        (weaponMain_1, weaponMain_2) = (weaponMain_2, weaponMain_1);
        if (UseActivePos != MeleePos)
            UseActivePos = getOhterGunPos();
        EventCenter.sendForLua(SystemEvent.ON_SELECT_WEAPON);
    }

    /// <summary>Frees the hands for climbing, swimming and the like.</summary>
    public void UnEquipWeapon()
    {
        if (ActiveGrenade is { } grenade)
        {
            grenade.Show(false);
        }
        else if (getWeaponByPos(UseActivePos) is { } weapon)
        {
            if (weapon is Gun)
                ArmIK(false);
            (skillWeapon ?? weapon).EquipWeaponBackChest(_player);
        }
        else
        {
            return;
        }
        _player.charData.unEquipWeapon = true;
    }

    /// <summary>Takes back in hand what was put away.</summary>
    public void EquipWeapon()
    {
        if (skillWeapon is { } lent)
        {
            if (lent.itemData.ItemOnHand)
                return;
            lent.EquipWeaponRightHand(_player);
            ArmIK(true);
            return;
        }
        if (ActiveGrenade is { } grenade)
        {
            grenade.Show(true);
        }
        else if (getWeaponByPos(UseActivePos) is { } weapon)
        {
            if (weapon is Gun)
                ArmIK(true);
            weapon.EquipWeaponRightHand(_player);
        }
        else
        {
            return;
        }
        _player.charData.unEquipWeapon = false;
    }

    /// <summary>Adds a weapon to a slot; 0 lets its kind and the free slots decide.</summary>
    public void EquipWeapon(Weapon weapon, int side)
    {
        if (side == 0)
            EquipWeapon(weapon.poolname, weapon);
        else
            ChangeWeaponRoutine(weapon.poolname, side, weapon);
    }

    /// <summary>Adds a weapon to the slot that suits it, in place of another when there is none free.</summary>
    public void EquipWeapon(string weaponUrl, Weapon? weapon)
    {
        GameEnum.ItemType type = weapon?.itemType ?? UrlgetItemType(weaponUrl);
        if (type == GameEnum.ItemType.Melee)
        {
            if (weaponMain_3?.poolname != weaponUrl)
                ChangeWeaponRoutine(weaponUrl, MeleePos, weapon);
        }
        else if (type == GameEnum.ItemType.Gun)
        {
            if (!hasTwoGun())
                ChangeWeaponRoutine(weaponUrl, weaponMain_1 is null ? 1 : 2, weapon);
            else if (weapon is not null)
                ReplaceWeapon(weapon, weaponUrl, 1);
        }
    }

    public void ChangeWeapon(string weaponUrl, int side, Weapon? weapon) => ChangeWeaponRoutine(weaponUrl, side, weapon);

    /// <summary>
    /// Gives a gun up for a new one: an older or equal one of the same model if there is one, else that of the given slot. Attachments
    /// move over.
    /// </summary>
    public void ReplaceWeapon(Weapon weapon, string weaponUrl, int curActiveWeapon)
    {
        if (!hasTwoGun())
            return;
        int slot = curActiveWeapon;
        if (ExcelData.GunWp.Find(weapon.getItemId()) is { } row
            && ExcelData.GunWp.Find(weaponMain_1!.getItemId()) is { } first
            && ExcelData.GunWp.Find(weaponMain_2!.getItemId()) is { } second)
        {
            slot = Outdoes(row, first) ? 1 : Outdoes(row, second) ? 2 : curActiveWeapon;
            _player.InheritSlot(weapon as Gun, getGunByPos(slot));
        }
        ChangeWeaponRoutine(weaponUrl, slot, weapon);
    }

    static bool Outdoes(ExcelData.GunWpItem row, ExcelData.GunWpItem held) => row.WeaponLink == held.WeaponLink && row.Quality >= held.Quality;

    /// <summary>Drops what a slot holds and fills it anew; with neither weapon nor path it stays empty.</summary>
    public void ChangeWeaponRoutine(string weaponUrl, int side, Weapon? weapon)
    {
        if (ActiveGrenade is { } grenade && !_player.KeepsGrenade)
            LoseGrenade(grenade);
        // Whoever aims or loads a gun stops before he gives it away, and aims on with the new one.
        bool stops = _player.WorksOnGun && getWeaponByPos(side) is { itemData.ItemOnHand: true };
        if (stops)
            RestArms();
        RemoveWeapon(side);
        if (weapon is null && weaponUrl.Length > 0)
            weapon = ObjManager.Instance.CreatWeapon(weaponUrl, null, UrlgetItemType(weaponUrl), -1, 0);
        if (weapon is not null)
            AddWeapon(side, weapon);
        else
            TellSlots();
        if (stops)
            _player.checkContinueAimFireBtn();
        // What he has chosen while his hands were busy he still wants.
        if (!_player.charData.Btn_CGwp)
            _player.charData.selectWp = side;
        _player.UpdateObjEffectRenderers();
    }

    public void RemoveWeapon(int side)
    {
        if (getWeaponByPos(side) is not { } weapon)
            return;
        if (Watched && !_player.charData.m_IsUIchar)
            weapon.ShaderIsNoLOD = false;
        dropedWeapon[weapon.getItemPvpId()] = Now;
        weapon.DropItem();
        SetSlot(side, null);
        if (side == UseActivePos)
            ActiveWeapon = null;
    }

    public void AddWeapon(int pos, Weapon weapon)
    {
        if (pos is < 1 or > MeleePos)
            return;
        SetSlot(pos, weapon);
        if (pos != MeleePos)
            weapon.activeSide = pos;
        if (Watched && !_player.charData.m_IsUIchar)
            weapon.ShaderIsNoLOD = true;
        if (pos == UseActivePos)
        {
            TakeFromSlot(weapon);
            ShowButtons();
        }
        else
        {
            weapon.EquipWeaponBackChest(_player);
        }
        TellSlots();
    }

    void SetSlot(int pos, Weapon? weapon)
    {
        CharData data = _player.charData;
        string path = weapon?.poolname ?? "";
        switch (pos)
        {
            case 1:
                weaponMain_1 = weapon;
                data.mainWeapon_1 = path;
                break;
            case 2:
                weaponMain_2 = weapon;
                data.mainWeapon_2 = path;
                break;
            case MeleePos:
                weaponMain_3 = weapon;
                data.mainWeapon_3 = path;
                break;
        }
    }

    /// <summary>Drops the weapon of a slot. The melee weapon takes the place of a gun in the hand.</summary>
    public void DropWeapon(int slot)
    {
        ChangeWeaponRoutine("", slot, null);
        if (slot == UseActivePos && weaponMain_3 is not null)
            UseWeaponPos(MeleePos);
        // Whoever asks for the other weapon wants one that he still has.
        if (lastActivePos == slot)
            lastActivePos = 0;
    }

    /// <summary>The kind of item that an asset path is for.</summary>
    public static GameEnum.ItemType UrlgetItemType(string url)
    {
        if (url.StartsWith("Gun", StringComparison.Ordinal))
            return GameEnum.ItemType.Gun;
        if (url.StartsWith("Melee", StringComparison.Ordinal))
            return GameEnum.ItemType.Melee;
        int slash = url.IndexOf('/');
        bool grenade = url.StartsWith("Item", StringComparison.Ordinal) && slash > 0 && url.AsSpan(slash + 1).StartsWith("Grenade");
        return grenade ? GameEnum.ItemType.Grenade : GameEnum.ItemType.Null;
    }

    public void HideWeaponByPos(int pos)
    {
        if (getWeaponByPos(pos) is not { } weapon)
            return;
        SetHidden(pos, true);
        weapon.StopFire();
        weapon.ShowOrHideWeapon(false);
    }

    public void ShowWeaponByPos(int pos)
    {
        if (getWeaponByPos(pos) is not { } weapon)
            return;
        SetHidden(pos, false);
        weapon.ShowOrHideWeapon(true);
    }

    /// <summary>Clears the view through a scope of all but the weapon in use. That is no state of the player: others don't look through his scope.</summary>
    public void HideAllWeapon()
    {
        for (int pos = 1; pos <= MeleePos; pos++)
        {
            if (getWeaponByPos(pos) is not { } weapon)
                continue;
            if (pos != UseActivePos)
                weapon.StopFire();
            weapon.Switch(pos == UseActivePos);
        }
    }

    public void ShowAllWeapon()
    {
        for (int pos = 1; pos <= MeleePos; pos++)
            getWeaponByPos(pos)?.Switch(true);
    }

    void SetHidden(int pos, bool hidden)
    {
        CharData data = _player.charData;
        if (pos == 1)
            data.hideWeapon1 = hidden;
        else if (pos == 2)
            data.hideWeapon2 = hidden;
        else
            data.hideWeapon3 = hidden;
    }
}
