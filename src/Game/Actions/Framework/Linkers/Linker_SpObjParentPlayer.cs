namespace LastCamp.Game.Actions.Framework;

/// <summary>Hangs a special object on a player, until that is knocked down.</summary>
public sealed class Linker_SpObjParentPlayer : Linker_SpObjParent
{
    public Linker_SpObjParentPlayer initData(Player linker, SpecialActionObj spActObj, bool baseTrans, HumanBone bones = HumanBone.Chest)
    {
        base.initData(linker, spActObj, baseTrans, bones);
        return this;
    }

    protected override bool IsOver(ObjBase owner) =>
        base.IsOver(owner) || ((Player)owner).GetCurStateID() is GameEnum.CharState.Char_Dead or GameEnum.CharState.Char_NearDeath;
}
