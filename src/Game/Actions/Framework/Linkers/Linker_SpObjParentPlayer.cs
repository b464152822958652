namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs a special object on a player, until that is knocked down.</summary>
public sealed class Linker_SpObjParentPlayer : SpecialObjLinker
{
    HumanBone bone;
    bool onNode;

    public Linker_SpObjParentPlayer initData(Player linker, SpecialActionObj spActObj, bool baseTrans, HumanBone bones = HumanBone.Chest)
    {
        Bind(linker, spActObj);
        onNode = baseTrans;
        bone = bones;
        return this;
    }

    protected override bool IsOver(ObjBase owner) =>
        base.IsOver(owner) || ((Player)owner).GetCurStateID() is GameEnum.CharState.Char_Dead or GameEnum.CharState.Char_NearDeath;

    protected override bool Link(ObjBase owner, SpecialActionObj kept)
    {
        kept.SetParent(onNode ? owner.nodeTrans : ((Player)owner).getBodyTransform(bone), true);
        return true;
    }
}
