namespace LastCamp.Game.FrameSync;

/// <summary>Where the character stands on the side that raises it; the server corrects others with it.</summary>
public sealed class CmdEvt_Pos() : CmdEvt<CmdEvt_Pos>(SynCmdType.SyncPos, CharEvent.Char_Pos)
{
    public V3 syncPos;

    internal CmdEvt_Pos Set(V3 syncPos)
    {
        this.syncPos = syncPos;
        return this;
    }

    protected override void Fields(ref CmdValues v)
    {
        CharData data = character!.charData;
        int state = (int)data.aIState;
        v.Next(ref state);
        v.Next(ref syncPos);
        v.Next(ref data.AI_Level);
        v.Next(ref data.corrections);
        data.aIState = (GameEnum.AIState)state;
    }
}

public sealed partial class CmdPart
{
    /// <summary>Tells others where the character stands; the battle server can force it.</summary>
    public void On_Sync_Pos(bool isServerSync) => Raise(Input<CmdEvt_Pos>()?.Set(_char!.trans.Position), isServerSync);

    public void Do_Sync_Pos() => Apply(Open<CmdEvt_Pos>());
}
