namespace LastCamp.Game.FrameSync;

/// <summary>The jump button.</summary>
public sealed class CmdEvt_Jump() : CmdEvt<CmdEvt_Jump>(SynCmdType.Jump, CharEvent.On_Jump, predicted: true)
{
    public bool isDown;
    public int clientFrame;

    internal CmdEvt_Jump Set(bool isDown, int clientFrame)
    {
        this.isDown = isDown;
        this.clientFrame = clientFrame;
        return this;
    }

    public override bool Do_CmdEvent() => !character!.charData.isBeginNoCtrl;

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref isDown);
        v.Go(2);
        v.Next(ref clientFrame);
    }
}

public sealed partial class CmdPart
{
    /// <summary>The jump button; only 1 means pressed.</summary>
    public void On_Jump(int isDown) => Raise(Input<CmdEvt_Jump>()?.Set(isDown == 1, ObjManager.CurrRenderFrameId));
    public void Do_Jump(int clientFirstIdx, int isDown, int clientFrame) => Apply(Open<CmdEvt_Jump>()?.Set(isDown == 1, clientFrame), clientFirstIdx);
}
