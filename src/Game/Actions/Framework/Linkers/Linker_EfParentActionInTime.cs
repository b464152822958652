namespace LastCamp.Game.Actions.Framework;

/// <summary>Shows the effect of a buff on a character whenever it runs one base action.</summary>
public sealed class Linker_EfParentActionInTime : EffectLinker
{
    Character? owner;
    int effectRow;
    PoolRef<Buff> source;
    string label = "";
    bool inAction;

    public Linker_EfParentActionInTime initData(Character linker, int effectId, Buff buff, string linkBaseAction)
    {
        owner = linker;
        effectRow = effectId;
        source = new PoolRef<Buff>(buff);
        label = linkBaseAction;
        inAction = false;
        return this;
    }

    public override bool doLink()
    {
        if (IsGone(owner) || source.Item is null)
            return true;
        bool runs = owner!.charData.currentBaseAction == label;
        if (runs == inAction)
            return false;
        inAction = runs;
        effectDead();
        if (!runs)
            return false;
        EffectBase effect = ObjManager.Instance.CreatEffectById(effectRow, null, GameEnum.EffectType.Effect, true);
        Hold(effect);
        SetParent(owner.nodeTrans);
        effect.checkInView();
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        owner = null;
        source = default;
    }
}
