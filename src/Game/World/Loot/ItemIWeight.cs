namespace LastCamp.Game.World;

/// <summary>An item that loot may turn out to be, with its weight among the others.</summary>
public sealed class ItemIWeight : IWeight
{
    public int weight { get; set; }
    public int ItemId;
    public bool isGun;

    /// <summary>The ammunition that comes with a gun.</summary>
    public int BulletID;

    public void isGunChk()
    {
        isGun = ExcelData.GunWp.TryGetValue(ItemId, out ExcelData.GunWpItem? gun);
        if (gun is not null)
            BulletID = gun.BulletID;
    }
}
