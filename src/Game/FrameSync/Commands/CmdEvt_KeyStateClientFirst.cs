namespace LastCamp.Game.FrameSync;

/// <summary>A key that the own client applies before the server answers.</summary>
public sealed class CmdEvt_KeyStateClientFirst() : CmdEvt_KeyState(SynCmdType.KeyStateClientFirst, predicted: true)
{
    /// <summary>It has happened already where it was raised.</summary>
    internal override bool Settle(BattleCmdMsg m) => true;
}

public sealed partial class CmdPart
{
    public void On_KeyStateClientFirst(int keyType, int value1, int value2) => Raise(Input<CmdEvt_KeyStateClientFirst>()?.Set(keyType, value1, value2));
    public void Do_KeyStateClientFirst(int clientFirstIdx, int keyType, int value1, int value2) => Apply(Open<CmdEvt_KeyStateClientFirst>()?.Set(keyType, value1, value2), clientFirstIdx);
}
