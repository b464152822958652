namespace LastCamp.Game.Combat;

public sealed partial class Weapon_GunData
{
    public void LoadDataFromRecord(string wpUrl)
    {
        string[] path = wpUrl.Split('/');
        Name = path[^1];
        string key = path.Length > 1 ? path[^2] : Name;
        if (ItemId != 0 && ExcelData.GunWp.Find(ItemId) is { } row)
        {
            Name = row.Name;
            key = row.GunData;
        }
        CheckPos();
        if (DataManager.Instance?.WeaponGunDic.GetValueOrDefault(key) is { } record)
        {
            data = record;
            LoadData();
        }
        else
        {
            DebugLog.LogError("No gun data for", Name);
        }
        ItemId = weapon?.ItemId ?? ItemId;
        doExcelDataCover();
    }

    /// <summary>Finds the muzzle and the port for the shells on the model, or makes them.</summary>
    public void CheckPos()
    {
        if (muzzleTrans == null)
            muzzleTrans = ChildNamed("muzzle");
        if (shellTrans == null)
            shellTrans = ChildNamed("shellPos");
    }

    Node ChildNamed(string name) => Node.Child(name) ?? new Node(name, Node);

    /// <summary>Takes from the record what may change while the gun is used.</summary>
    public void LoadData()
    {
        Name = data.Name;
        FireType = data.FireType;
        RecoilRatePitch = data.RecoilRatePitch;
        recoilList.Clear();
        recoilList.AddRange(data.recoilList);
        if (muzzleTrans != null)
            muzzleTrans!.LocalPosition = muzzlePos;
        if (shellTrans != null)
            shellTrans!.LocalPosition = shellPos;
        if (Node.Parent is null)
            onGround = true;
    }

    public void doExcelDataCover()
    {
        WeaponSlotItem = ExcelData.WeaponSlot.Find(ItemId) ?? WeaponSlotItem;
        if (ExcelData.GunWp.Find(ItemId) is not { } row)
            return;
        Gundata = row;
        if (row.WeaponMagazine is [> 0, _, ..] magazine)
            (FullMagzine, BackMagzine) = (magazine[0], magazine[1]);
        (FireRate, FireInterval) = (row.FireRate, row.FireInterval);
        if (weapon is not null)
            weapon.itemData.onGroundEffectId = row.OnGroundEffectId;
    }
}
