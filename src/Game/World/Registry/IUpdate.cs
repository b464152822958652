namespace LastCamp.Game.World;

/// <summary>Something that wants to be called on every pass of the battle.</summary>
public interface IUpdate
{
    void doUpdate();
}
