namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>The button that <see cref="CharData.overrideActionDic"/> can give another action.</summary>
    const int FireButton = 1;

    /// <summary>Takes a picked-up item into a weapon slot or the bag.</summary>
    public void EquipItem(Item item, bool isAutoPickUp) => EquipItem(item, isAutoPickUp, weaponSystem.UseActivePos);

    /// <summary>The same for somebody who had this slot in hand as he took it.</summary>
    internal void EquipItem(Item item, bool isAutoPickUp, int hand)
    {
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
        bool watched = isCamTarget() && !SyncDeadReplay.isBeginToDeadPlay();
        if (canPickUpList.Remove(item) && watched)
            EventCenter.sendForLua(SystemEvent.ITEM_ON_PLAYER_TRIGGER, false, item, item.itemType, item.getItemCount(), item.getItemId(), true);
        if (watched && canPickUpChestItemList.Contains(item))
            EventCenter.sendForNativeLua(SystemEvent.NEAR_CHEST_LIST_CHANGE, charData.PvpId, item.getItemPvpId());

        if (item is Weapon weapon)
        {
            ScorePickUp(weapon);
            weaponSystem.UnEquipSkillWeapon();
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
        int pos = isAutoPickUp ? 0 : !weaponSystem.hasWeaponByPos(1) ? 1 : !weaponSystem.hasWeaponByPos(2) ? 2 : hand == WeaponSystem.MeleePos ? 1 : hand;
        if (pos != 0 && weaponSystem.getWeaponByPos(pos) is Gun replaced)
            InheritSlot(weapon as Gun, replaced);
        EquipBagSlot(weapon);
        return pos;
    }

    void TakeInOtherModes(Item item, bool hadGun)
    {
        if (ReferenceEquals(item, canPickupItem))
        {
            canPickupItem = null;
            if (isCamTarget() && !SyncDeadReplay.isBeginToDeadPlay())
                EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, false);
        }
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
        if (!hadGun && weapon.itemType == GameEnum.ItemType.Gun)
            GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, weaponSystem.getGunPos(), 0);
    }

    /// <summary>Puts a gun of the table into a slot; unknown guns are ignored.</summary>
    public void EquipGunWeapon(int gunID, int ItemPvpId, int side)
    {
        if (gunID == 0 || !ExcelData.GunWp.TryGetValue(gunID, out ExcelData.GunWpItem? row))
            return;
        if (charData.currentUpLayerAction != GameEnum.ActionLabel.UpIdle)
            ActAnyway(GameEnum.ActionLabel.UpIdle);
        if (LiveWeapon(gunID, ItemPvpId) is not { } weapon)
            return;
        weaponSystem.EquipWeapon(weapon, side);
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TeamMode)
            Info?.AdduseWeapon(row.WeaponLink);
    }

    /// <summary>Makes the effects of the character once, so that none has to load in the middle of a fight.</summary>
    public void preloadEffect() => ExcelHelper.instance.PreloadEffectByCharID(charData.charId, isUI_Show);

    /// <summary>Gives the character its own melee weapon.</summary>
    public void EquipSpecialWeapon(int ItemPvpId)
    {
        int id = charData.SpecialWeaponId;
        if (id != 0 && ExcelData.MeleeWp.ContainsKey(id) && LiveWeapon(id, ItemPvpId) is { } weapon)
            weaponSystem.EquipWeapon(weapon, WeaponSystem.MeleePos);
    }

    Weapon? LiveWeapon(int id, int pvpId)
    {
        Weapon? weapon = Registry.GetWeaponByPvpId(pvpId);
        if (weapon is null || weapon.isRecycleState || weapon.isDead)
            weapon = Registry.CreatWeaponById(id, pvpId);
        if (weapon is not null)
            weapon.isUI_Show = isUI_Show;
        return weapon;
    }

    /// <summary>Takes the selected weapon in hand.</summary>
    public Weapon? ChangeWeapon()
    {
        weaponSystem.UnEquipSkillWeapon();
        weaponSystem.UnEquipGrenade();
        // What was put away for a grenade or a bandage comes out first, or the arms would hold the new weapon as if there were none.
        if (charData.unEquipWeapon)
            weaponSystem.EquipWeapon();
        weaponSystem.UseWeaponPos(charData.selectWp);
        Weapon? weapon = charData.selectWp == 0 ? weaponSystem.getActiveWeapon() : weaponSystem.getWeaponByPos(charData.selectWp);
        (weapon as Gun)?.TellCountSoon(this);
        charData.Btn_CGwp = charData.Btn_Fire = charData.Btn_LeftFire = charData.Btn_Aim = false;
        DropArmIK();
        if (weapon?.itemType is GameEnum.ItemType.Melee or GameEnum.ItemType.Gun)
            charData.hideAimBtn = charData.hideReloadBtn = weapon.itemType == GameEnum.ItemType.Melee;
        return weapon;
    }

    /// <summary>The slot for a selection; 0 asks for the sensible next one.</summary>
    public int getWeaponOnSelect(int select)
    {
        if (select != 0)
            return select;
        int active = weaponSystem.UseActivePos, before = weaponSystem.lastActivePos;
        if (active == 0)
            return 0;
        if (before != 0 && before != active)
            return before;
        return active switch
        {
            3 => FirstFilled(1, 2, active),
            2 => FirstFilled(1, 3, active),
            _ => FirstFilled(2, 3, active),
        };
    }

    int FirstFilled(int first, int second, int otherwise) =>
        weaponSystem.hasWeaponByPos(first) ? first : weaponSystem.hasWeaponByPos(second) ? second : otherwise;

    public void ClearEquipWeapon()
    {
        if (weaponSystem)
        {
            for (int pos = 1; pos <= WeaponSystem.MeleePos; pos++)
                recycleWeapon(pos, true);
            weaponSystem.ClearAllWeapon();
        }
        DropArmIK();
    }

    void DropArmIK()
    {
        if (AnimatorIKPart)
            AnimatorIKPart.updateArmIK = false;
    }

    public void recycleWeapon(int pos, bool imm)
    {
        if (weaponSystem.getWeaponByPos(pos) is not { } weapon)
            return;
        weaponSystem.DropWeapon(pos);
        if (imm)
            weapon.recycleSelfImm();
        else
            weapon.recycleSelf();
    }

    /// <summary>A dead player's guns stay on the ground for a while.</summary>
    public void DropEquipWeaponGiveDeadTime()
    {
        for (int pos = 1; pos < WeaponSystem.MeleePos; pos++)
        {
            if (weaponSystem.getWeaponByPos(pos) is not { } weapon)
                continue;
            weapon.SetVisible(true);
            weaponSystem.DropWeapon(pos);
        }
    }

    public void showOrHideWp(bool isShow, int pos)
    {
        if (!IsDeadState() && weaponSystem)
            weaponSystem.getWeaponByPos(pos)?.SetVisible(isShow);
    }

    public bool isHideActiveWeapon() => weaponSystem.UseActivePos is >= 1 and <= WeaponSystem.MeleePos && charData.hideWeapon1;

    /// <summary>Changes between throwing high and low, unless the grenade is already leaving the hand.</summary>
    public void SwitchGrenadeMode()
    {
        if (charData.currentUpLayerAction == GameEnum.ActionLabel.UseGrenade
            && GetSkillPart().getCurrentAction(GameEnum.ActionLabel.UseGrenade) is not UseGrenade { Ready: true })
            return;
        GetCmdPart().On_KeyState(GameEnum.KeyInput.SwitchGrenadeMode, charData.GrenadeLowMode ? 0 : 1, 0);
    }

    /// <summary>The two fire buttons, by what is in hand.</summary>
    public void onFireBtn(bool isDown, bool isLeftDown, bool once)
    {
        charData.Btn_LeftFire = isLeftDown;
        charData.Btn_Fire = isDown;
        if (charData.hideWeaponBtn || charData.isFreelook)
            return;
        if (!GameSettings.IsServerPort && GameSettings.Instance.UseNetSyncState && charData.Is_AI && weaponSystem.UseActivePos == WeaponSystem.MeleePos && weaponSystem.hasGun())
            PutGunBack();

        bool down = isDown || isLeftDown;
        if (charData.overrideActionDic.TryGetValue(FireButton, out int action))
        {
            string label = ActionManager.instance.getActionLabelById(action);
            if (down && GetSkillPart().chkCancelLvActionSkill(label))
                ActAnyway(label);
            return;
        }
        if (charData.currentBaseAction == GameEnum.ActionLabel.Roll)
            return;

        if (weaponSystem.hasGrenade())
        {
            if (down && charData.currentUpLayerAction != GameEnum.ActionLabel.UseGrenade)
                Act(GameEnum.ActionLabel.UseGrenade);
        }
        else if (weaponSystem.getActiveGun() is { } gun)
        {
            if (down && gun.gunD.CurrentMagzine < 1 && isCamTarget())
                SoundManager.PlayDryFire(gun);
            if (down && charData.currentUpLayerAction != GameEnum.ActionLabel.Reloading)
                Aim(gun, isDown);
        }
        else if (down && (weaponSystem.hasActiveMelee() || weaponSystem.hasSkillMelee()))
        {
            if (Crouches)
                ChangeState(GameEnum.CharState.Char_Idle, null, true);
            Strike();
        }
        if (once)
            charData.Btn_Fire = false;
    }

    void PutGunBack()
    {
        if (charData.selectWp is 1 or 2 && GetCurStateID() == GameEnum.CharState.Char_Idle)
        {
            ActAnyway(GameEnum.ActionLabel.UpIdle);
            ChangeWeapon();
            DebugLog.LogError("A player strikes with bare fists");
        }
    }

    void Aim(Gun gun, bool isDown)
    {
        string running = charData.currentUpLayerAction;
        bool scope = charData.GetFireMode(gun.getGunType()) == GameEnum.FireMode.ScopeFire;
        if ((scope && isDown) || (charData.Btn_Aim && !charData.hideAimBtn))
        {
            if (running != GameEnum.ActionLabel.ScopeAiming)
                Act(GameEnum.ActionLabel.ScopeAiming);
        }
        else if (running is not (GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming)
            || (running == GameEnum.ActionLabel.Aiming && charData.aimState == GameEnum.AimState.Null))
        {
            Act(GameEnum.ActionLabel.Aiming);
        }
    }

    void Strike()
    {
        if ((weaponSystem.getSkillMelee() ?? weaponSystem.getMelee()) is not { } melee)
            return;
        DropItemUse();
        if (charData.Swims)
        {
            // His legs keep him afloat. As on land, the blow begins while he draws the blade.
            if (charData.currentUpLayerAction is GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.ChangeWeapon)
                ActAnyway(GameEnum.ActionLabel.UpAttack);
            return;
        }
        string label = melee.meleeData.NormalAttackActionLabel;
        if (GetMovePart().jumping && IsNeedFall()
            && !Physics.Ray(trans.Position + new V3(0, 0.4f, 0), new V3(0, -1, 0), out _, 2, LayerHelper.GetGroundLayerMask()))
            label = melee.meleeData.NormalAirAttackActionLabel;
        if (label == GameEnum.ActionLabel.UpAttack)
        {
            if (charData.currentUpLayerActionType == GameEnum.ActionType.Normal && charData.currentUpLayerAction != label)
                Act(label);
        }
        else if (charData.currentBaseActionType == GameEnum.ActionType.Normal && charData.currentBaseAction != label)
        {
            Act(label);
        }
    }

    /// <summary>Using an item ends with a jump or a blow, as it does with a shot.</summary>
    internal void DropItemUse()
    {
        if (charData.currentUpLayerAction == GameEnum.ActionLabel.UseItem)
            ActAnyway(GameEnum.ActionLabel.UpIdle);
    }

    /// <summary>Brings the arms in line with the buttons that are held.</summary>
    public void checkAimFireBtn()
    {
        if (weaponSystem.hasGrenade())
        {
            // The trigger throws it. The gun on the back would be aimed for ever, since it never fires.
            if (charData.currentUpLayerAction != GameEnum.ActionLabel.UseGrenade)
                Act(charData.Btn_Fire || charData.Btn_LeftFire ? GameEnum.ActionLabel.UseGrenade : GameEnum.ActionLabel.UpIdle);
        }
        else if (weaponSystem.getActiveGun() is { } gun)
        {
            if (charData.currentUpLayerAction is not (GameEnum.ActionLabel.ScopeAiming or GameEnum.ActionLabel.Aiming))
                Act(HeldAim(gun, charData.Btn_Aim, scopeShown: true) ?? GameEnum.ActionLabel.UpIdle);
        }
        else
        {
            Act(GameEnum.ActionLabel.UpIdle);
        }
    }

    /// <summary>Aims on after an interruption, when a button is still held.</summary>
    public void checkContinueAimFireBtn()
    {
        if (weaponSystem.hasGrenade())
        {
            checkAimFireBtn();
            return;
        }
        if (weaponSystem.getActiveGun() is not { } gun)
        {
            Act(GameEnum.ActionLabel.UpIdle);
            return;
        }
        if (charData.hideWeaponBtn || !(charData.Btn_Aim || charData.Btn_Fire || charData.Btn_LeftFire))
            return;
        if (charData.currentUpLayerAction != GameEnum.ActionLabel.UpIdle)
            Act(GameEnum.ActionLabel.UpIdle);
        if (HeldAim(gun, charData.Btn_Aim && !charData.hideAimBtn, !charData.hideAimBtn) is { } label)
            Act(label);
    }

    string? HeldAim(Gun gun, bool aims, bool scopeShown)
    {
        if (aims)
            return GameEnum.ActionLabel.ScopeAiming;
        if (charData.Btn_Fire)
            return scopeShown && charData.GetFireMode(gun.getGunType()) == GameEnum.FireMode.ScopeFire ? GameEnum.ActionLabel.ScopeAiming : GameEnum.ActionLabel.Aiming;
        return charData.Btn_LeftFire ? GameEnum.ActionLabel.Aiming : null;
    }

    public int GetExclusiveHp() => GetRavlenPart().GetAddHpMax();

    /// <summary>What the character's own kind of gun adds to its damage; grows while the battle lasts.</summary>
    public float GetExclusiveDamageRate()
    {
        float own = weaponSystem.hasGun(charData.ExclusiveWeaponId) ? BattleConst(41, 0) / 100 : 0;
        int steps = ExcelData.BattleConfig.TryGetValue(32, out ExcelData.BattleConfigItem? row) ? row.Para.Length : 0;
        float stepSeconds = BattleConst(18, 0);
        int step = stepSeconds > 0 ? Math.Clamp((int)(GameSettings.Instance.fixDeltaTime * Now / stepSeconds), 0, steps) : 0;
        return own + 1 + (step == 0 ? 0 : row!.Para[step - 1] / 100);
    }

    static float BattleConst(int id, int at) =>
        ExcelData.BattleConfig.TryGetValue(id, out ExcelData.BattleConfigItem? row) && at < row.Para.Length ? row.Para[at] : 0;
}
