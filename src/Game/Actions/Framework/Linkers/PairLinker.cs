namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of the linkers that move one object with another until either is gone.</summary>
public abstract class PairLinker : Linker
{
    IWorldObject? owner;
    IWorldObject? other;

    public sealed override bool doLink()
    {
        if (owner is not { isDead: false } follower || other is not { isDead: false } leader)
            return true;
        Follow(follower.trans, leader.trans);
        return false;
    }

    public sealed override void Show(float seconds)
    {
        if (owner is { isDead: false } follower && other is { isDead: false } leader)
            Follow(follower.trans, leader.trans);
    }

    protected void Bind(IWorldObject linker, IWorldObject target)
    {
        owner = linker;
        other = target;
    }

    protected abstract void Follow(Node follower, Node leader);

    protected override void Unlink() => owner = other = null;
}
