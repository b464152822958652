namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    public bool CanUseItem(int itemId) => true;

    /// <summary>Counts a stack down; an empty one is gone.</summary>
    public void HandleUseItem(Item item, int useCount)
    {
        if (_char is not { } player || item.itemData == null)
            return;
        int id = item.getItemId();
        item.itemData.ItemCount -= useCount;
        item.ServerSyncSend();
        if (item.itemData.ItemCount < 1)
        {
            TakeOut(item);
            if (item == ravlenStone)
                ravlenStone = null;
            item.Dead();
        }
        else if (item is Grenade grenade)
        {
            grenade.ThrowOver();
        }
        SortBag();
        UpdateFastUseItem();
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_BAG_USE_ITEM, id, useCount);
        player.Info?.AddUseItem(id, 1);
    }

    public void HandleUseItem(int itemId)
    {
        for (int i = itemBag.Count - 1; i >= 0; i--)
        {
            if (itemBag[i] is not { } item || item.getItemId() != itemId)
                continue;
            HandleUseItem(item, 1);
            return;
        }
    }

    public static bool IsCanUseBullet(int weaponId, int itemId) => ExcelData.GunWp.Find(weaponId) is { } gun && gun.BulletID == itemId;

    /// <summary>The rounds in the bag that fit a gun.</summary>
    public int GetBagMagazine(int weaponId)
    {
        if (ExcelData.GunWp.Find(weaponId) is not { } gun)
            return 0;
        int rounds = 0;
        foreach (Item? item in itemBag)
        {
            if (item?.getItemId() == gun.BulletID)
                rounds += item.getItemCount();
        }
        return rounds;
    }

    public int GetBagMagazineByPos(int pos) =>
        _char?.weaponSystem.getWeaponByPos(pos) is Gun gun && gun.gunD != null ? GetBagMagazine(gun.getItemId()) : -1;

    /// <summary>Takes rounds for a reload, from the back of the bag; returns how many there were. Rounds below 0 come back into the bag.</summary>
    public int UseBagMagazine(int weaponId, int requireCount)
    {
        if (_char is not { } player || ExcelData.GunWp.Find(weaponId) is not { } gun)
            return 0;
        if (requireCount < 0)
        {
            GiveBack(gun.BulletID, -requireCount);
            return 0;
        }
        // Bots are not to run dry all the time.
        if (player.charData.Is_AI)
            requireCount = Math.Max(1, requireCount / 10);
        int taken = 0;
        for (int i = itemBag.Count - 1; i >= 0 && taken < requireCount; i--)
        {
            if (itemBag[i] is not { } rounds || rounds.getItemId() != gun.BulletID)
                continue;
            int from = Math.Min(requireCount - taken, rounds.itemData.ItemCount);
            taken += from;
            rounds.itemData.ItemCount -= from;
            if (rounds.itemData.ItemCount > 0)
            {
                rounds.ServerSyncSend();
                continue;
            }
            itemBag[i] = null;
            rounds.Dead();
        }
        SortBag();
        UpdateWeaponBackMagazime();
        Tell(SystemEvent.ON_BAG_USE_ITEM);
        return taken;
    }

    void GiveBack(int bulletId, int count)
    {
        for (int i = itemBag.Count - 1; i >= 0; i--)
        {
            if (itemBag[i] is not { } rounds || rounds.getItemId() != bulletId)
                continue;
            rounds.itemData.ItemCount += count;
            rounds.ServerSyncSend();
            UpdateWeaponBackMagazime();
            return;
        }
        SyncServerGameFrame.Instance?.addOutOfFronMagazine(_char!.charData.PvpId, bulletId, GameSceneManager.Instance!.getItemPvpId(), count);
        UpdateWeaponBackMagazime();
    }

    /// <summary>The guns' reserves are what the bag holds for them.</summary>
    public void UpdateWeaponBackMagazime()
    {
        foreach (Gun? gun in GetGunList())
        {
            if (gun is not null && gun.gunD != null)
                gun.gunD.CurrentBackMagzine = GetBagMagazine(gun.getItemId());
        }
    }

    /// <summary>A smaller magazine does not hold what the larger one did. The rest comes back as ammunition.</summary>
    public void CheckFronMagazine()
    {
        foreach (Gun? gun in GetGunList())
        {
            if (gun is null || gun.gunD == null)
                continue;
            int excess = gun.gunD.CurrentMagzine - gun.gunD.GetRealFullMagazine();
            if (excess <= 0)
                continue;
            gun.gunD.CurrentMagzine -= excess;
            if (SyncServerGameFrame.Instance is { } orders && ExcelData.GunWp.Find(gun.getItemId()) is { } row)
                orders.addOutOfFronMagazine(_char!.charData.PvpId, row.BulletID, GameSceneManager.Instance!.getItemPvpId(), excess);
        }
    }
}
