namespace LastCamp.Game.FrameSync;

/// <summary>A thing in the world, such as a missile, that sends its own commands through the player who made it.</summary>
[AutoRegistLua]
public class SyncObj : ObjBase, ISyncObj
{
    SyncLink link;

    public SyncObj() => charType = GameEnum.ObjType.SyncObj;

    public int SyncID { get; set; }
    public Player? SyncOwner => link.Owner;
    protected int OwnerId => link.OwnerId;
    protected int OwnerCamp => link.OwnerCamp;

    internal void JoinOwner(Player? owner) => link.Join(this, owner);

    /// <summary>Tells this object's twins on all peers six numbers, in the same frame; does nothing without an owner.</summary>
    public void Sync_Send(int value1, int value2, int value3, int value4, int value5, int value6) =>
        link.Send(this, value1, value2, value3, value4, value5, value6);

    public virtual bool Works => false;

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
