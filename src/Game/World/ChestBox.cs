namespace LastCamp.Game.World;

/// <summary>A box with items in it.</summary>
public class ChestBox : BattleBuilding
{
    public int KillPvpid;

    public virtual void addOneItem(Item item) { }
}
