namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs a special object on its owner or on one of its bones.</summary>
public sealed class Linker_SpObjParent : SpecialObjLinker
{
    HumanBone bone;
    bool onNode;

    public Linker_SpObjParent initData(ObjBase linker, SpecialActionObj spActObj, bool baseTrans, HumanBone bones = HumanBone.Chest)
    {
        Bind(linker, spActObj);
        onNode = baseTrans;
        bone = bones;
        return this;
    }

    protected override bool Link(ObjBase owner, SpecialActionObj kept)
    {
        kept.SetParent(!onNode && owner is Character character ? character.getBodyTransform(bone) : owner.nodeTrans, true);
        return true;
    }
}
