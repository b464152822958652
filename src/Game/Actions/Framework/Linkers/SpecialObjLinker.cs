namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of the linkers that keep a special object with its owner: when the owner is gone, the object ends too.</summary>
public abstract class SpecialObjLinker : Linker
{
    ObjBase? owner;
    PoolRef<SpecialActionObj> held;
    bool isLinked;

    /// <summary>The object hangs on its owner's node, and has to leave it before it ends.</summary>
    protected virtual bool IsHung => true;

    public sealed override bool doLink()
    {
        if (held.Item is not { isDead: false } kept || owner is null || IsOver(owner))
            return true;
        isLinked = isLinked || Link(owner, kept);
        return false;
    }

    public void objDead()
    {
        if (held.Item is { isDead: false } kept)
        {
            if (IsHung)
                kept.SetParent(null, false);
            kept.Dead();
        }
        held = default;
    }

    protected void Bind(ObjBase linker, SpecialActionObj target)
    {
        owner = linker;
        held = new PoolRef<SpecialActionObj>(target);
        isLinked = false;
    }

    protected virtual bool IsOver(ObjBase owner) => owner.isDead || owner.isRecycleState;

    /// <summary>Brings the object to its owner; true when that need not be done again.</summary>
    protected abstract bool Link(ObjBase owner, SpecialActionObj kept);

    protected override void Unlink()
    {
        objDead();
        owner = null;
    }
}
