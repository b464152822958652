namespace LastCamp.Game.FrameSync;

readonly record struct CreatWeapon(NewThing Thing);

/// <param name="Slot1">As the other five, an attachment; 0 for none.</param>
/// <param name="IsActive">The gun becomes the main one, and keeps its attachments.</param>
readonly record struct SyncWeaponSlotChange(int Player, int Gun, int Slot1, int Slot2, int Slot3, int Slot4, int Slot5, int Slot6, Flag IsActive);

readonly record struct SyncChangeWeapon(int Player, int Kind, int Gun);

public partial class SyncServerGameFrame
{
    public void addCreatOneWeapon(int itemPvpId, int itemId, int ItemTypeId, V3 pos, float rotateY) =>
        Give(new CreatWeapon(NewThing.With(itemPvpId, itemId, ItemTypeId, pos, rotateY)));

    /// <summary>Changes what a player armed himself with: his main gun, or the attachments of one.</summary>
    public void addPlayerInfoWeaponSlotChangeCmd(int pvpId, int WeaponId, List<int>? equipSlots, bool ActiveWeapon)
    {
        int At(int place) => !ActiveWeapon && place < equipSlots?.Count ? equipSlots[place] : 0;
        Give(new SyncWeaponSlotChange(pvpId, WeaponId, At(0), At(1), At(2), At(3), At(4), At(5), ActiveWeapon));
    }

    /// <summary>Puts another main gun into a player's hands.</summary>
    public void addChangeWeaponCmd(int pvpId, int itemId) => Give(new SyncChangeWeapon(pvpId, itemId, Map.getItemPvpId()));
}

static partial class SyncCmd
{
    static Deed[] Weapons() =>
    [
        On((CreatWeapon o) =>
        {
            ObjManager objects = ObjManager.Instance;
            if (objects.GetWeaponByPvpId(o.Thing.Number) is { } old)
            {
                DebugLog.Log("There is already a weapon with the number", o.Thing.Number);
                old.recycleSelfImm();
            }
            if (objects.CreatWeaponById(o.Thing.Kind, o.Thing.Number) is { } weapon)
            {
                Place(weapon, o.Thing);
                weapon.OnGround();
            }
        }),
        On((SyncWeaponSlotChange o) =>
        {
            if (Info(o.Player) is { } player && player.GetWeaponByItemId(o.Gun) is { } chosen)
                ChangeLoadout(player, chosen, o);
        }),
        On((SyncChangeWeapon o) => ChangeGun(o)),
    ];

    static void ChangeLoadout(PlayerBattleInfo player, WeaponBatInfo gun, SyncWeaponSlotChange o)
    {
        if (o.IsActive)
        {
            player.WeaponMain01 = gun;
            TellLoadout(player.PvpId, inHand: false);
            return;
        }
        gun.EquipSlotList.Clear();
        foreach (int slot in (ReadOnlySpan<int>)[o.Slot1, o.Slot2, o.Slot3, o.Slot4, o.Slot5, o.Slot6])
        {
            if (slot != 0)
                gun.EquipSlotList.Add(slot);
        }
    }

    static void ChangeGun(SyncChangeWeapon o)
    {
        PlayerBattleInfo? info = Info(o.Player);
        WeaponBatInfo? chosen = info?.GetWeaponByItemId(o.Kind);
        if (Find(o, o.Player) is { } player)
        {
            if (chosen is not null)
                info!.WeaponMain01 = chosen;
            var old = player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun;
            player.EquipGunWeapon(o.Kind, o.Gun, WeaponSystem.GunPos);
            if (old is not null && old.getItemPvpId() != o.Gun)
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
