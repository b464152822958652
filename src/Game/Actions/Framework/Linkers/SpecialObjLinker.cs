namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of the linkers that keep a special object with its owner: when the owner is gone, the object ends too.</summary>
public abstract class SpecialObjLinker : Linker, ISharedLinker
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

    void ISharedLinker.Save(RePlayLinkDataInfo to, SharedThings things)
    {
        (to.Owner, to.Thing) = (things.NameOf(owner), things.NameOf(held.Item));
        Save(to);
    }

    void ISharedLinker.Load(RePlayLinkDataInfo from, SharedThings things)
    {
        if (things.Find(from.Owner) is ObjBase linker && things.Find(from.Thing) is SpecialActionObj target)
            Bind(linker, target);
        Load(from);
    }

    private protected virtual void Save(RePlayLinkDataInfo to) { }
    private protected virtual void Load(RePlayLinkDataInfo from) { }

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
