namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    public void addCreatOneWeapon(int itemPvpId, int itemId, int ItemTypeId, V3 pos, float rotateY) =>
        Give(SynCmdType.CreatWeapon, itemPvpId, itemId, ItemTypeId, Milli(pos.X), Milli(pos.Y), Milli(pos.Z), Milli(rotateY));

    /// <summary>Changes what a player armed himself with: his main gun, or the attachments of one.</summary>
    public void addPlayerInfoWeaponSlotChangeCmd(int pvpId, int WeaponId, List<int>? equipSlots, bool ActiveWeapon)
    {
        int At(int place) => !ActiveWeapon && place < equipSlots?.Count ? equipSlots[place] : 0;
        Give(SynCmdType.SyncWeaponSlotChange, pvpId, WeaponId, At(0), At(1), At(2), At(3), At(4), At(5), Flag(ActiveWeapon));
    }

    /// <summary>Puts another main gun into a player's hands.</summary>
    public void addChangeWeaponCmd(int pvpId, int itemId) => Give(SynCmdType.SyncChangeWeapon, pvpId, itemId, Map.getItemPvpId());
}

static partial class SyncCmd
{
    static bool Weapons(BattleCmdMsg m)
    {
        switch (m.CmdType)
        {
            case SynCmdType.CreatWeapon:
                ObjManager objects = ObjManager.Instance;
                if (objects.GetWeaponByPvpId(m.Value1) is { } old)
                {
                    DebugLog.Log("There is already a weapon with the number", m.Value1);
                    old.recycleSelfImm();
                }
                if (objects.CreatWeaponById(m.Value2, m.Value1) is { } weapon)
                {
                    Place(weapon, m);
                    weapon.OnGround();
                }
                return true;
            case SynCmdType.SyncWeaponSlotChange:
                if (Info(m.Value1) is { } player && player.GetWeaponByItemId(m.Value2) is { } chosen)
                    ChangeLoadout(player, chosen, m);
                return true;
            case SynCmdType.SyncChangeWeapon:
                ChangeGun(m);
                return true;
            default:
                return false;
        }
    }

    static void ChangeLoadout(PlayerBattleInfo player, WeaponBatInfo gun, BattleCmdMsg m)
    {
        if (m.SerValue3 == 1)
        {
            player.WeaponMain01 = gun;
            TellLoadout(player.PvpId, inHand: false);
            return;
        }
        gun.EquipSlotList.Clear();
        foreach (int slot in (ReadOnlySpan<int>)[m.Value3, m.Value4, m.Value5, m.Value6, m.SerValue1, m.SerValue2])
        {
            if (slot != 0)
                gun.EquipSlotList.Add(slot);
        }
    }

    static void ChangeGun(BattleCmdMsg m)
    {
        PlayerBattleInfo? info = Info(m.Value1);
        WeaponBatInfo? chosen = info?.GetWeaponByItemId(m.Value2);
        if (Find(m) is { } player)
        {
            if (chosen is not null)
                info!.WeaponMain01 = chosen;
            var old = player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun;
            player.EquipGunWeapon(m.Value2, m.Value3, WeaponSystem.GunPos);
            if (old is not null && old.getItemPvpId() != m.Value3)
                old.recycleSelfImm();
            if (chosen is not null)
                (player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun)?.FitLoadout(chosen.EquipSlotList);
        }
        if (info is not null)
            TellLoadout(info.PvpId, inHand: true);
    }

    static void TellLoadout(int pvpId, bool inHand)
    {
        if (pvpId == GameSceneManager.Instance!.MypvpId)
            EventCenter.sendForLua(SystemEvent.ON_CHANGE_WEAPON_SLOT, inHand);
    }
}
