namespace LastCamp.Game.Actions.Framework;

/// <summary>Frees one object's node when another, on which it hangs, goes away.</summary>
public sealed class Linker_TargetDeadToDead : Linker
{
    IWorldObject? owner;
    IWorldObject? other;

    public Linker_TargetDeadToDead initData(IWorldObject linker, IWorldObject target)
    {
        owner = linker;
        other = target;
        return this;
    }

    public override bool doLink() => owner is not { isRecycleState: false } || other is not { isRecycleState: false };

    protected override void Unlink()
    {
        if (owner is ObjBase { isDead: false } bound && other is not { isRecycleState: false, isDead: false })
            bound.nodeTrans.SetParent(null);
        owner = other = null;
    }
}
