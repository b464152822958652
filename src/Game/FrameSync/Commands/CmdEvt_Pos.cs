namespace LastCamp.Game.FrameSync;

/// <summary>Where the character stands on the side that raises it; the server corrects others with it.</summary>
public sealed class CmdEvt_Pos() : CmdEvt<CmdEvt_Pos>(SynCmdType.SyncPos)
{
    public V3 syncPos;

    protected override void Encode(BattleCmdMsg m)
    {
        CharData data = character!.charData;
        m.Value1 = (int)data.aIState;
        m.Value2 = Milli(syncPos.X);
        m.Value3 = Milli(syncPos.Y);
        m.Value4 = Milli(syncPos.Z);
        m.Value5 = data.AI_Level;
    }
}
