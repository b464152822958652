namespace LastCamp.Game.World;

/// <summary>A box as the items in it know it.</summary>
public interface IBoxItemList
{
    int getPvpId();
    void RemoveItem(Item item);
    Node gameObj { get; }
    Node trans { get; }
}
