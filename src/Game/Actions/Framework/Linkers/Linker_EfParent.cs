namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs an effect on an object, on one of a character's bones, or on a node of its choice.</summary>
public sealed class Linker_EfParent : EffectLinker
{
    ObjBase? owner;
    HumanBone bone;
    bool onNode;
    Node? transform;

    /// <param name="baseTrans">On <paramref name="transform"/>, or the object's own node without one; else on the bone.</param>
    public Linker_EfParent initData(ObjBase linker, EffectBase effect, bool baseTrans, HumanBone bones = HumanBone.Chest, Node? transform = null)
    {
        owner = linker;
        onNode = baseTrans;
        bone = bones;
        this.transform = transform;
        Hold(effect);
        doLink();
        return this;
    }

    public override bool doLink()
    {
        if (Effect is null || IsGone(owner))
            return true;
        if (isSetParent)
            return false;
        if (onNode)
            SetParent(transform ?? owner!.nodeTrans);
        else if (owner is not Character character)
            SetParent(owner!.nodeTrans);
        else if (character.initViewFin)
            SetParent(character.getBodyTransform(bone));
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        owner = null;
        transform = null;
    }
}
