namespace LastCamp.Game.FrameSync;

/// <summary>The player marks a place or an item on the map for the team.</summary>
public sealed class CmdEvt_Sign() : CmdEvt<CmdEvt_Sign>(SynCmdType.Sign, CharEvent.Char_Sign)
{
    public V3 SignPoint;
    public int SignType;
    public int PvpId;
    public int ItemId;
    public int ItemPvpid;

    internal CmdEvt_Sign Set(V3 signPoint, int pvpId, int signType, int itemId, int itemPvpid)
    {
        SignPoint = signPoint;
        PvpId = pvpId;
        SignType = signType;
        ItemId = itemId;
        ItemPvpid = itemPvpid;
        return this;
    }

    internal override bool IsHonest(BattleCmdMsg m, int sender)
    {
        m.Value1 = sender;
        return true;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref PvpId);
        v.Next(ref SignPoint);
        v.Next(ref SignType);
        v.Next(ref ItemId);
        v.Next(ref ItemPvpid);
    }
}

public sealed partial class CmdPart
{
    public void On_Sign(V3 SignPoint, int Pvpid, int SignType, int ItemId, int ItemPvpid) => Raise(Open<CmdEvt_Sign>()?.Set(SignPoint, Pvpid, SignType, ItemId, ItemPvpid));
    public void Do_Sign(V3 SignPoint, int Pvpid, int SignType, int ItemId, int ItemPvpid) => Apply(Open<CmdEvt_Sign>()?.Set(SignPoint, Pvpid, SignType, ItemId, ItemPvpid));
}
