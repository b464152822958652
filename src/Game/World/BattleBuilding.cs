namespace LastCamp.Game.World;

/// <summary>A thing of the map that can be opened or fall from the sky.</summary>
public class BattleBuilding : ActionObj, ILinkJudgePart
{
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
    public int BattleBoxId;

    public int getBuildingPvpId() => 0;
    public virtual bool chkCanOpen() => false;
    public virtual void OpenBox(Player player) { }
    public virtual void AddToPlayerNearChest(Player player) => player.nearChestList.Add(this);
    public virtual void DelToPlayerNearChest(Player player) => player.nearChestList.Remove(this);
}
