namespace LastCamp.Game.Actions.Framework;

/// <summary>Shows the effect of a buff on a character whenever it runs one base action.</summary>
public sealed class Linker_EfParentActionInTime : EffectLinker
{
    Character? _linker;
    int _effectId;
    PoolRef<Buff> _buff;
    string _linkBaseAction = "";
    bool inAction;

    public Linker_EfParentActionInTime initData(Character linker, int effectId, Buff buff, string linkBaseAction)
    {
        _linker = linker;
        _effectId = effectId;
        _buff = new PoolRef<Buff>(buff);
        _linkBaseAction = linkBaseAction;
        inAction = false;
        return this;
    }

    public override bool doLink()
    {
        if (IsGone(_linker) || _buff.Item is null)
            return true;
        bool runs = _linker!.charData.currentBaseAction == _linkBaseAction;
        if (runs == inAction)
            return false;
        inAction = runs;
        effectDead();
        if (!runs)
            return false;
        EffectBase effect = ObjManager.Instance.CreatEffectById(_effectId, null, GameEnum.EffectType.Effect, true);
        Hold(effect);
        SetParent(_linker.nodeTrans);
        effect.checkInView();
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        _linker = null;
        _buff = default;
    }
}
