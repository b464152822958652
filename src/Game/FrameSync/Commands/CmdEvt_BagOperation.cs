namespace LastCamp.Game.FrameSync;

/// <summary>The player moves something in the bag.</summary>
public sealed class CmdEvt_BagOperation() : CmdEvtBase(SynCmdType.BagOperation)
{
    public int operationType;
    public int value1;
    public int value2;
    public int value3;

    internal void Set(int operationType, int value1, int value2, int value3)
    {
        this.operationType = operationType;
        this.value1 = value1;
        this.value2 = value2;
        this.value3 = value3;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = operationType;
        m.Value2 = value1;
        m.Value3 = value2;
        m.Value4 = value3;
    }
}
