namespace LastCamp.Game.Combat;

/// <summary>An object that a skill puts into the world.</summary>
public class SpecialActionObj : ActionObj
{
    public int spId;
    public ExcelData.SpecialObjItem? item;
    public Player? _owner;

    public virtual void setOwner(Player owner) => _owner = owner;
    public void SetParent(Node? parent, bool resetPos) => nodeTrans.SetParent(parent, !resetPos);
}
