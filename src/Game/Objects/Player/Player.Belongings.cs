/*
 * Turns what a player owns into a box at his place. LeaveBelongings creates the box, Fill
 * positions it and hands the player over to it, and LeaveCoins splits off a share of his coins.
 * His weapons are cleared at the end even if no box could be made.
 */
namespace LastCamp.Game.Objects;

public partial class Player
{
    const int DeadBoxId = 500300001, CoinId = 300000001, CoinShareRow = 45;

    /// <summary>Leaves a box with all that this player had where he is, for whoever finds it.</summary>
    public void LeaveBelongings()
    {
        if (ObjManager.Instance.CreateBuilding(DeadBoxId, charData.deadBoxPvpId) is DeadBox box)
            Fill(box);
        else
            DebugLog.LogError("No box for the belongings of", charData.PvpId);
        // Comes after Fill, so that the weapons are still with him while the box is being filled.
        recycleWeapon(WeaponSystem.MeleePos, true);
        weaponSystem.ClearAllWeapon();
    }

    void Fill(DeadBox box)
    {
        box.KillPvpid = KillMeAttackerPvpId;
        V3 at = nodeTrans.Position;
        // A height of 0 counts as not set, and the box then keeps the player's own height.
        if (charData.DeadBoxHeight != 0)
            at.Y = charData.DeadBoxHeight;
        box.nodeTrans.Position = at;
        box.nodeTrans.Forward = nodeTrans.Forward;
        box.initDeadPlayerToBox(this);
        LeaveCoins(box);
        // On his own device he may have come to rest a little beside.
        box.ServerSyncSend();
    }

    void LeaveCoins(DeadBox box)
    {
        if (charData.coinPvpId <= 0 || Info is not { battleCoinCount: > 0 } info
            || !ExcelData.BattleConfig.TryGetValue(CoinShareRow, out ExcelData.BattleConfigItem? row) || row.Para.Length == 0)
            return;
        // The table gives a percentage. With 30 and 50 coins, 15 go into the box and he keeps 35.
        int left = (int)MathF.Ceiling(row.Para[0] * info.battleCoinCount / 100);
        if (left < 1 || ObjManager.Instance.CreatItemById(CoinId, null, charData.coinPvpId) is not { } coins)
            return;
        // Deducted only once the coin item exists, so a failed creation costs him nothing.
        info.battleCoinCount -= left;
        coins.itemData.ItemCount = left;
        coins.OnGround();
        box.addOneItem(coins);
    }
}
