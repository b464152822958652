namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs an effect on a character for as long as it runs one base action; an empty label lets it stay.</summary>
public sealed class Linker_EfParentAction : EffectLinker
{
    Character? owner;
    HumanBone bone;
    bool onNode;
    string label = "";

    public Linker_EfParentAction initData(Character linker, EffectBase effect, bool baseTrans, HumanBone bones, string linkBaseAction)
    {
        owner = linker;
        onNode = baseTrans;
        bone = bones;
        label = linkBaseAction;
        Hold(effect);
        return this;
    }

    public override bool doLink()
    {
        if (Effect is null || IsGone(owner))
            return true;
        if (label.Length > 0 && owner!.charData.currentBaseAction != label)
            return true;
        if (!isSetParent)
            SetParent(onNode ? owner!.nodeTrans : owner!.getBodyTransform(bone));
        return false;
    }

    protected override void Unlink()
    {
        base.Unlink();
        owner = null;
    }
}
