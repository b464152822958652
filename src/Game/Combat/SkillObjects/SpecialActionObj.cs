namespace LastCamp.Game.Combat;

/// <summary>
/// Something that a skill, a buff or a grenade puts into the world: it runs one action and ends after its time. The special kinds derive
/// from it and do a job beside that.
/// </summary>
[AutoRegistLua]
public class SpecialActionObj : ActionObj
{
    public int spId;
    public ExcelData.SpecialObjItem? item;
    public Player? ownerPlayer;

    public SpecialActionObj() => charType = GameEnum.ObjType.SpecialActionObj;

    public Player? getOwner() => ownerPlayer;
    public bool hasOwner() => ownerPlayer is not null;
    public virtual void setOwner(Player player) => ownerPlayer = player;

    public override void initData()
    {
        base.initData();
        StandStill();
        StartAction();
    }

    /// <summary>Hangs the object on a node, or lets it go; with <paramref name="resetPos"/> it sits right on it.</summary>
    public void SetParent(Node? parent, bool resetPos)
    {
        nodeTrans.SetParent(null);
        nodeTrans.LocalScale = V3.One;
        nodeTrans.SetParent(parent);
        if (resetPos)
            nodeTrans.SetLocal(default, Q.Identity);
    }

    public override void onRecycle()
    {
        Forget();
        base.onRecycle();
    }

    public override void onRelease()
    {
        Forget();
        base.onRelease();
    }

    protected void StandStill()
    {
        MovePart move = GetMovePart();
        move.faceToRotation = false;
        move.useGravityPower = false;
    }

    protected void StartAction() =>
        Act(item is { InitAction.Length: > 0 } row ? row.InitAction : GameEnum.ActionLabel.SpecialObjDefault);

    void Forget()
    {
        ownerPlayer = null;
        item = null;
    }
}
