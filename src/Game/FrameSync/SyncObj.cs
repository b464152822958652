namespace LastCamp.Game.FrameSync;

/// <summary>A thing in the world, such as a missile, that sends its own commands through the player who made it.</summary>
public class SyncObj : ObjBase, ISyncObj
{
    SyncCorrection correction;

    public SyncObj() => charType = GameEnum.ObjType.SyncObj;

    public int SyncID { get; set; }
    public Player? SyncOwner { get; set; }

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
