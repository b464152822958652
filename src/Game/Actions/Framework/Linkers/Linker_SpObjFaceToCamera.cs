namespace LastCamp.Game.Actions.Framework;

/// <summary>Keeps a special object with a player, turned to where that player looks.</summary>
public sealed class Linker_SpObjFaceToCamera : SpecialObjLinker
{
    protected override bool IsHung => false;

    public Linker_SpObjFaceToCamera initData(Player linker, SpecialActionObj target)
    {
        Bind(linker, target);
        return this;
    }

    protected override bool Link(ObjBase owner, SpecialActionObj kept)
    {
        Player player = (Player)owner;
        kept.nodeTrans.Position = player.nodeTrans.Position;
        kept.nodeTrans.Rotation = SimMath.Turn(new V3(0, 1, 0), player.charData.cameraAngleH);
        return false;
    }
}
