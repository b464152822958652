namespace LastCamp.Game.Core;

/// <summary>Takes back what it lent.</summary>
public interface IPool
{
    void recycle(IPoolObj item);
}
