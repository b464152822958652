namespace LastCamp.Game.FrameSync;

/// <summary>Base of what a skill leaves in the world and what must act in the same frame everywhere: halos and missile areas.</summary>
public class SpSyncObj : SpecialActionObj, ISyncObj
{
    SyncCorrection correction;

    public SpSyncObj() => charType = GameEnum.ObjType.SpSyncObj;

    public int SyncID { get; set; }
    public Player? SyncOwner { get; private set; }

    public override void setOwner(Player player)
    {
        SyncOwner = player;
        player.AddToSyncObjList(this);
        base.setOwner(player);
    }

    /// <summary>Tells this object's twins on all peers six numbers, in the same frame; does nothing without an owner.</summary>
    public void Sync_Send(int value1, int value2, int value3, int value4, int value5, int value6) =>
        SyncOwner?.GetCmdPart().On_SyncObjID(SyncID, trans.Position, value1, value2, value3, value4, value5, value6);

    public virtual void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6) { }

    /// <summary>Moves the object by this way over about half a second.</summary>
    public void SyncMoveDic(V3 dic) => correction.Start(dic, ObjManager.CurrentTweenDeltaTime);

    public override void Update(bool isSyn)
    {
        base.Update(isSyn);
        correction.Move(trans);
    }

    public override void onRecycle()
    {
        LeaveOwner();
        base.onRecycle();
    }

    public override void onRelease()
    {
        LeaveOwner();
        base.onRelease();
    }

    void LeaveOwner()
    {
        correction.Stop();
        if (SyncOwner is not { } owner)
            return;
        owner.RemoveToSyncObjList(this);
        SyncOwner = null;
    }
}
