namespace LastCamp.Game.World;

/// <summary>What a dead player leaves behind.</summary>
public class DeadBox : ChestBox
{
    public virtual void initDeadPlayerToBox(Player player) { }
}
