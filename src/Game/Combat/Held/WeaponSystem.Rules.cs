namespace LastCamp.Game.Combat;

public sealed partial class WeaponSystem
{
    const int FramesBetweenReloads = 5;
    const float ProbeRadius = 0.01f;

    /// <summary>A state of the player says whether the wall test is due; remote players take the result from their samples.</summary>
    public bool needReChkAimBlocked;

    // Where a held gun reaches from, to the right, up and ahead, and how far.
    V3 castRelativeOrigin_Stand = new(0.26f, 1.8f, 0), castRelativeOrigin_Crouch = new(0.26f, 1.08f, 0);
    float distToHand = 1.1f;
    bool isAimBlocked;

    /// <summary>Takes the reach of the arms from a body that has loaded.</summary>
    public void initAni()
    {
        if (GetBonePos() is not { } body)
            return;
        castRelativeOrigin_Stand = body.castRelativeOrigin_Stand;
        castRelativeOrigin_Crouch = body.castRelativeOrigin_Crouch;
        distToHand = body.distToHand;
    }

    /// <summary>In battle royale a gun is taken when a slot is free or it is better than the held one of its family.</summary>
    public bool checkCanAutoPickUpWeapon_Gun(Item item)
    {
        // The setting is the person's at this device; bots look for guns whatever it says.
        if ((!_player.charData.Is_AI && !InputSetting.Instance.NeedAutoPick) || item.itemType != GameEnum.ItemType.Gun)
            return false;
        if (BagPart.IsOwnDrop(dropedWeapon, item))
            return false;
        if (!hasTwoGun())
            return true;
        int family = item.getItemId() / 1000;
        Weapon? held = weaponMain_1!.getItemId() / 1000 == family ? weaponMain_1 : weaponMain_2!.getItemId() / 1000 == family ? weaponMain_2 : null;
        return held is not null && held.itemData.itemQuality < item.itemData.itemQuality;
    }

    public bool checkCanAutoPickUpTeamBattle_Gun(GameEnum.ItemType itemType) => itemType == GameEnum.ItemType.Gun && weaponMain_1 is null;
    public bool checkCanAutoPickUpWeapon_Melee(GameEnum.ItemType itemType) => itemType == GameEnum.ItemType.Melee && weaponMain_3 is null;

    /// <summary>Asks for a reload when the gun in hand is empty; an empty gun of a skill is taken away.</summary>
    public void checkNeedReload()
    {
        if (_player.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading || UseActivePos == MeleePos || hasGrenade())
            return;
        if (skillWeapon is Gun { gunD.CurrentMagzine: < 1 })
        {
            UnEquipSkillWeapon();
            return;
        }
        if (sendReloadMsg > 0 && Now - sendReloadMsg is >= 0 and < FramesBetweenReloads)
            return;
        if (ActiveSlotGun is null || getActiveGun() is not { itemData.ItemOnHand: true, gunD: { CurrentMagzine: < 1, CurrentBackMagzine: > 0 } })
            return;
        sendReloadMsg = Now;
        if (_player.charData.Is_AI)
            _player.GetCmdPart().On_KeyState(GameEnum.KeyInput.Reload, 0, 0);
        else
            _player.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.Reload, 0, 0);
    }

    public void resetReloadMsgTime() => sendReloadMsg = 0;

    /// <summary>Does the held gun poke into a wall?</summary>
    public bool CheckforBlockedAim()
    {
        bool sampled = GameSettings.isMultiplayer && GameSettings.Instance.UseNetSyncState && !Watched;
        if (!needReChkAimBlocked || sampled)
            return isAimBlocked;
        needReChkAimBlocked = false;
        V3 from = _player.trans.Position + GetRelativeOffset();
        V3 to = from + _player.cameraCtrl.Node.Forward * (distToHand - 0.1f);
        bool blocked = PhysicsHelper.CheckCapsule(from, to, ProbeRadius, LayerHelper.GetCameraGunLayerMask());
        if (blocked != isAimBlocked && Watched)
            EventCenter.sendForLua(SystemEvent.ON_AIM_FORBID, blocked);
        return isAimBlocked = blocked;
    }

    public V3 GetRelativeOffset()
    {
        V3 o = _player.GetCurStateID() == GameEnum.CharState.Char_Crouch ? castRelativeOrigin_Crouch : castRelativeOrigin_Stand;
        Node eye = _player.cameraCtrl.Node;
        return new V3(0, o.Y, 0) + eye.Right * o.X + eye.Forward * o.Z;
    }

    public bool getBlockedAim() => isAimBlocked;
    public void setVBlockedAim(bool value) => isAimBlocked = value;
    public void OnAniGunIK(Weapon_GunData gunData) { }
}
