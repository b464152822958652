namespace LastCamp.Game.FrameSync;

/// <summary>The player marks a place or an item on the map for the team.</summary>
public sealed class CmdEvt_Sign() : CmdEvt<CmdEvt_Sign>(SynCmdType.Sign)
{
    public V3 SignPoint;
    public int SignType;
    public int PvpId;
    public int ItemId;
    public int ItemPvpid;

    internal void Set(V3 signPoint, int pvpId, int signType, int itemId, int itemPvpid)
    {
        SignPoint = signPoint;
        PvpId = pvpId;
        SignType = signType;
        ItemId = itemId;
        ItemPvpid = itemPvpid;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = PvpId;
        m.Value2 = Milli(SignPoint.X);
        m.Value3 = Milli(SignPoint.Y);
        m.Value4 = Milli(SignPoint.Z);
        m.Value5 = SignType;
        m.Value6 = ItemId;
        m.SerValue1 = ItemPvpid;
    }
}
