namespace LastCamp.Game.FrameSync;

/// <summary>The player moves something in the bag.</summary>
public sealed class CmdEvt_BagOperation() : CmdEvtBase(SynCmdType.BagOperation, CharEvent.BagOperation)
{
    public int operationType;
    public int value1;
    public int value2;
    public int value3;

    internal CmdEvt_BagOperation Set(int operationType, int value1, int value2, int value3)
    {
        this.operationType = operationType;
        this.value1 = value1;
        this.value2 = value2;
        this.value3 = value3;
        return this;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref operationType);
        v.Next(ref value1);
        v.Next(ref value2);
        v.Next(ref value3);
    }
}

public sealed partial class CmdPart
{
    public void On_BagOperation(int operationType, int value1, int value2, int value3) => Raise(Open<CmdEvt_BagOperation>()?.Set(operationType, value1, value2, value3));
    public void DO_BagOperation(int operationType, int value1, int value2, int value3) => Apply(Open<CmdEvt_BagOperation>()?.Set(operationType, value1, value2, value3));
}
