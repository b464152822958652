namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs an effect on an object, on one of a character's bones, or on a node of its choice.</summary>
public sealed class Linker_EfParent : EffectLinker
{
    ObjBase? _linker;
    HumanBone _bones;
    bool _baseTrans;
    Node? transform;

    /// <param name="baseTrans">On <paramref name="transform"/>, or the object's own node without one; else on the bone.</param>
    public Linker_EfParent initData(ObjBase linker, EffectBase effect, bool baseTrans, HumanBone bones = HumanBone.Chest, Node? transform = null)
    {
        _linker = linker;
        _baseTrans = baseTrans;
        _bones = bones;
        this.transform = transform;
        Hold(effect);
        doLink();
        return this;
    }

    public override bool doLink()
    {
        if (Effect is null || IsGone(_linker))
            return true;
        if (isSetParent)
            return false;
        if (_baseTrans)
            SetParent(transform ?? _linker!.nodeTrans);
        else if (_linker is not Character character)
            SetParent(_linker!.nodeTrans);
        else if (character.initViewFin)
            SetParent(character.getBodyTransform(_bones));
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        _linker = null;
        transform = null;
    }
}
