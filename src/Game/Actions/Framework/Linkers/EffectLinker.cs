namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of the linkers that hang an effect on something: when that is gone, or the bond ends, the effect ends too.</summary>
public abstract class EffectLinker : Linker
{
    protected bool isSetParent;
    PoolRef<EffectBase> effect;

    /// <summary>The effect, while it is this linker's and lives.</summary>
    protected EffectBase? Effect => effect.Item is { isDead: false } shown ? shown : null;

    public void effectDead()
    {
        if (Effect is { } shown)
        {
            if (shown.nodeTrans.Parent is not null)
                shown.SetParent(null, false);
            shown.Dead();
        }
        effect = default;
    }

    protected override void Unlink() => effectDead();

    protected void Hold(EffectBase shown)
    {
        effect = new PoolRef<EffectBase>(shown);
        isSetParent = false;
    }

    protected void SetParent(Node parent)
    {
        Effect?.SetParent(parent, true);
        isSetParent = true;
    }

    protected static bool IsGone(ObjBase? owner) => owner is null || owner.isDead || owner.isRecycleState;
}
