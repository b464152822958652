namespace LastCamp.Game.FrameSync;

/// <summary>What every <see cref="ISyncObj"/> keeps, whatever its base: the player who speaks for it, and a correction of its place.</summary>
struct SyncLink
{
    const float CorrectionSeconds = 0.5f;

    V3 step;
    int stepsLeft;

    internal Player? Owner { get; private set; }

    /// <summary>Whose it is and on which side, also when the owner is gone; 0 without one.</summary>
    internal int OwnerId { get; private set; }

    internal int OwnerCamp { get; private set; }

    internal void Join(ISyncObj self, Player? owner)
    {
        Owner = owner;
        OwnerId = owner?.charData.PvpId ?? 0;
        OwnerCamp = owner?.charData.camp ?? 0;
        owner?.AddToSyncObjList(self);
    }

    internal void Lose() => Owner = null;

    internal void Leave(ISyncObj self)
    {
        Owner?.RemoveToSyncObjList(self);
        this = default;
    }

    internal readonly void Send(ISyncObj self, int value1, int value2, int value3, int value4, int value5, int value6) =>
        Owner?.GetCmdPart().On_SyncObjID(self.SyncID, self.trans.Position, value1, value2, value3, value4, value5, value6);

    /// <summary>Cuts a way into equal steps, one for each update pass.</summary>
    internal void Correct(V3 way)
    {
        float pass = ObjManager.CurrentTweenDeltaTime;
        stepsLeft = pass > 0 ? Math.Max(1, (int)(CorrectionSeconds / pass)) : 1;
        step = way / stepsLeft;
    }

    internal void Move(Node node)
    {
        if (stepsLeft == 0)
            return;
        stepsLeft--;
        node.Position += step;
    }
}
