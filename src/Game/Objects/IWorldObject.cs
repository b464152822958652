namespace LastCamp.Game.Objects;

/// <summary>What linkers and judges need to know of a thing in the battle.</summary>
public interface IWorldObject
{
    Node gameObj { get; }
    Node trans { get; }
    bool isDead { get; }

    /// <summary>On its way back to the pool, or already there.</summary>
    bool isRecycleState { get; }
}
