namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of the linkers that move one object with another until either is gone.</summary>
public abstract class PairLinker : Linker
{
    IWorldObject? _linker;
    IWorldObject? _target;

    public sealed override bool doLink()
    {
        if (_linker is not { isDead: false } follower || _target is not { isDead: false } leader)
            return true;
        Follow(follower.trans, leader.trans);
        return false;
    }

    protected void Bind(IWorldObject linker, IWorldObject target)
    {
        _linker = linker;
        _target = target;
    }

    protected abstract void Follow(Node follower, Node leader);

    protected override void Unlink() => _linker = _target = null;
}
