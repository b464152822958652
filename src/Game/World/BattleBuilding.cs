namespace LastCamp.Game.World;

/// <summary>A thing of the map that can be opened or fall from the sky.</summary>
public class BattleBuilding : ActionObj, ILinkJudgePart
{
    public int BattleBoxId;
    LinkJudgePart? linkJudgePart;

    public LinkJudgePart GetLinkJudgePart()
    {
        if (linkJudgePart is null)
        {
            linkJudgePart = new LinkJudgePart();
            linkJudgePart.Init(this, Dead);
        }
        return linkJudgePart;
    }

    public void addToUpdateList() { }
    public void delToUpdateList() { }
    public virtual void CreatItem() { }
}
