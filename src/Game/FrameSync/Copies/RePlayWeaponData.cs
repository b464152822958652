namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a weapon, held or lying about.</summary>
public sealed class RePlayWeaponData : Kept<RePlayWeaponDataInfo>
{
    static bool Fits => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    public void initData(Weapon weapon)
    {
        Record.ItemId = weapon.getItemId();
        Record.ItemPvpId = weapon.getItemPvpId();
        Record.IsOnGround = weapon.itemData.isOnGround;
        (Record.LocalPos, Record.RotateY, Record.Turn) = Kept.Place(weapon);
        if (weapon is not Gun gun)
            return;
        Record.CurrentMagzine = gun.gunD.CurrentMagzine;
        Record.CurrentBackMagzine = gun.gunD.CurrentBackMagzine;
        if (gun.SlotSystem is not { } fitted)
            return;
        if (Fits)
            Record.EquipSlotPvpIdList.Add(fitted.getEquipSlotPvpIdList());
        Record.EquipSlotIdList.Add(fitted.getEquipSlotList());
    }

    public void SetData(Weapon weapon)
    {
        if (weapon is Gun gun)
        {
            gun.gunD.CurrentMagzine = Record.CurrentMagzine;
            gun.gunD.CurrentBackMagzine = Record.CurrentBackMagzine;
            if (Fits)
                gun.SlotSystem?.ResetSlotByPvpId([.. Record.EquipSlotPvpIdList], [.. Record.EquipSlotIdList]);
            else
                gun.SlotSystem?.ResetSlot([.. Record.EquipSlotIdList]);
            gun.SlotSystem?.EquipDefaultSlotByType(GameEnum.ItemType.Scope);
        }
        Kept.PutDown(weapon, Record.LocalPos, Record.Turn, Record.IsOnGround);
    }
}
