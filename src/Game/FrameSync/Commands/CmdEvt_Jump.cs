namespace LastCamp.Game.FrameSync;

/// <summary>The jump button.</summary>
public sealed class CmdEvt_Jump() : CmdEvt<CmdEvt_Jump>(SynCmdType.Jump, predicted: true)
{
    public bool isDown;
    public int clientFrame;

    public override bool Do_CmdEvent() => !character!.charData.isBeginNoCtrl;

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = Flag(isDown);
        m.Value3 = clientFrame;
    }
}
