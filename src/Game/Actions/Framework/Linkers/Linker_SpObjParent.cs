namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs a special object on its owner or on one of its bones.</summary>
public sealed class Linker_SpObjParent : SpecialObjLinker
{
    HumanBone _bones;
    bool _baseTrans;

    public Linker_SpObjParent initData(ObjBase linker, SpecialActionObj spActObj, bool baseTrans, HumanBone bones = HumanBone.Chest)
    {
        Bind(linker, spActObj);
        _baseTrans = baseTrans;
        _bones = bones;
        return this;
    }

    protected override bool Link(ObjBase owner, SpecialActionObj kept)
    {
        kept.SetParent(!_baseTrans && owner is Character character ? character.getBodyTransform(_bones) : owner.nodeTrans, true);
        return true;
    }
}
