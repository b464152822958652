namespace LastCamp.Game.Objects;

/// <summary>The values of a weapon that its item does not know itself: those of a gun, or those of a melee weapon.</summary>
public interface IItemData
{
    void init(Item items);
    GameEnum.ItemType getItemType();
    string getPath();
    bool hasItem();
    int getItemCount();
    int getItemId();
    string getItemName();
    void OnPickUp();
    void OnDrop();
    void OnGround();
    float getHeight();
}
