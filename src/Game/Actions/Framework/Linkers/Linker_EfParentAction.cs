namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs an effect on a character for as long as it runs one base action; an empty label lets it stay.</summary>
public sealed class Linker_EfParentAction : EffectLinker
{
    Character? _linker;
    HumanBone _bones;
    bool _baseTrans;
    string _linkBaseAction = "";

    public Linker_EfParentAction initData(Character linker, EffectBase effect, bool baseTrans, HumanBone bones, string linkBaseAction)
    {
        _linker = linker;
        _baseTrans = baseTrans;
        _bones = bones;
        _linkBaseAction = linkBaseAction;
        Hold(effect);
        return this;
    }

    public override bool doLink()
    {
        if (Effect is null || IsGone(_linker))
            return true;
        if (_linkBaseAction.Length > 0 && _linker!.charData.currentBaseAction != _linkBaseAction)
            return true;
        if (!isSetParent)
            SetParent(_baseTrans ? _linker!.nodeTrans : _linker!.getBodyTransform(_bones));
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        _linker = null;
    }
}
