namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    public virtual void addSyncItemCmd(int itemPvpId, V3 pos, int value5, int value6, bool isOnGround) { }
    public virtual void addItemDead(int pvpId, int itemId) { }
    public virtual void addDecomposeRavlenStone(int pvpId, int itemPvpId, int DecomposeCount, int newItemPvpId) { }
    public virtual void addCreatItem(int itemPvpId, int itemId, V3 pos, float rotateY, int itemCount, int IsUseEffect, int EffectID, int playerPvpId, int ravlenPos) { }
    public virtual void addOutOfFronMagazine(int playerPvpId, int itemId, int itemPvpId, int itemCount) { }
    public virtual void addSyncBattleCoin(int pvpId, int totalCount, int type) { }

    /// <param name="IsSucceed">0 when bought, 1 when refused.</param>
    public virtual void SpendSyncBattleCoin(int itemId, int Pvpid, int totalCount, int IsSucceed) { }

    public virtual void addSyncBagItem(int playerPvpId, int bagVolume, int index, int itemPvpId) { }

    /// <summary>Opens the shops, with the place in their random numbers.</summary>
    public virtual void addSyncSteryShop() { }
}
