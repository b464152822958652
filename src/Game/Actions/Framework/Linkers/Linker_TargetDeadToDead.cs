namespace LastCamp.Game.Actions.Framework;

/// <summary>Frees one object's node when another, on which it hangs, goes away.</summary>
public sealed class Linker_TargetDeadToDead : Linker
{
    IWorldObject? _linker;
    IWorldObject? _target;

    public Linker_TargetDeadToDead initData(IWorldObject linker, IWorldObject target)
    {
        _linker = linker;
        _target = target;
        return this;
    }

    public override bool doLink() => _linker is not { isRecycleState: false } || _target is not { isRecycleState: false };

    protected override void Unlink()
    {
        if (_linker is ObjBase { isDead: false } bound && _target is not { isRecycleState: false, isDead: false })
            bound.nodeTrans.SetParent(null);
        _linker = _target = null;
    }
}
