namespace LastCamp.Game.FrameSync;

/// <summary>One buff as a snapshot or a replay keeps it.</summary>
public sealed class RePlayBuffData : PoolObj
{
    public float liftTime;
    public int curAddCount = 1;
    public int casterPvpId;
    public int buffDataId;
    public int intValue;
    public int ravlenID;
    public int intValue2;

    internal static RePlayBuffData Of(Buff buff)
    {
        RePlayBuffData record = BattlePool.get<RePlayBuffData>(nameof(RePlayBuffData));
        record.liftTime = buff.liftTime;
        record.curAddCount = buff.curAddCount;
        record.casterPvpId = buff.casterPvpId;
        record.buffDataId = buff.buffData!.BuffId;
        record.intValue = buff.intValue;
        record.ravlenID = buff.ravlenID;
        record.intValue2 = buff.intValue2;
        return record;
    }
}
