namespace LastCamp.Game.FrameSync;

/// <summary>Base of what a skill leaves in the world and what must act in the same frame everywhere: halos and missile areas.</summary>
[AutoRegistLua]
public class SpSyncObj : SpecialActionObj, ISyncObj
{
    SyncLink link;

    public SpSyncObj() => charType = GameEnum.ObjType.SpSyncObj;

    public int SyncID { get; set; }
    public Player? SyncOwner => link.Owner;
    protected int OwnerId => link.OwnerId;
    protected int OwnerCamp => link.OwnerCamp;

    public virtual bool Works => true;

    public override void setOwner(Player player)
    {
        link.Join(this, player);
        base.setOwner(player);
    }

    /// <summary>Tells this object's twins on all peers six numbers, in the same frame; does nothing without an owner.</summary>
    public void Sync_Send(int value1, int value2, int value3, int value4, int value5, int value6) =>
        link.Send(this, value1, value2, value3, value4, value5, value6);

    public void OwnerLeft() => link.Lose();

    public virtual void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6) { }

    /// <summary>Moves the object by this way over about half a second.</summary>
    public void SyncMoveDic(V3 dic) => link.Correct(dic);

    public override void Update()
    {
        base.Update();
        link.Move(trans);
    }

    public override void onRecycle()
    {
        link.Leave(this);
        base.onRecycle();
    }

    public override void onRelease()
    {
        link.Leave(this);
        base.onRelease();
    }
}
