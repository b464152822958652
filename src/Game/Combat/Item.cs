namespace LastCamp.Game.Combat;

/// <summary>Something that lies in the world and can be picked up, carried and dropped.</summary>
public class Item : ActionObj
{
    public int ItemId;
    public GameEnum.ItemType itemType;
    public GameEnum.ItemIDType itemIDType;
    public bool isWeapon;
    public Player? ownerPlayer;
    public ChestBox? ownerBox;
    public ItemData itemData = null!;
    public int TryTikeFrame;

    public virtual int getItemId() => ItemId;
    public int getItemPvpId() => itemData.ItemPvpId;
    public int getItemCount() => itemData.getItemCount();
    public int PickupPriority => 1;
    public bool hasOwner() => ownerPlayer is not null;
    public bool hasBoxOwner() => ownerBox is not null;
    public bool chkCanPickUp() => !isDead && !isRecycleState && !hasOwner() && itemData is { ItemOnHand: false, isOnGround: true };
    public virtual void DropItem() { }
    public virtual void AddToBox(IBoxItemList box) { }
    public void ServerSyncSend() { }
    public virtual void OnPickUp() => itemData.OnPickUp();
    public void resetInQuad() { }
    public void addToUpdateList() { }
    public void delToUpdateList() { }
    public virtual void OnGround() { }
    public void onGroundScale() { }
}
