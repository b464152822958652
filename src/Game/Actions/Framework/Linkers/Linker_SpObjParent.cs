namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs a special object on its owner or on one of its bones.</summary>
public class Linker_SpObjParent : SpecialObjLinker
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

    private protected override void Save(RePlayLinkDataInfo to) => (to.Bone, to.OnNode) = ((int)bone, onNode);
    private protected override void Load(RePlayLinkDataInfo from) => (bone, onNode) = ((HumanBone)from.Bone, from.OnNode);
}
