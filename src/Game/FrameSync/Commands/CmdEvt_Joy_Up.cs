namespace LastCamp.Game.FrameSync;

/// <summary>The stick was let go.</summary>
public sealed class CmdEvt_Joy_Up() : CmdEvt<CmdEvt_Joy_Up>(SynCmdType.StopMove, CharEvent.OnJoy_Up, predicted: true)
{
    /// <summary>A running dash goes on.</summary>
    public bool chkDashing;

    internal CmdEvt_Joy_Up Set(bool chkDashing)
    {
        this.chkDashing = chkDashing;
        return this;
    }

    public override bool Do_CmdEvent()
    {
        CharData data = character!.charData;
        if (chkDashing && data.isDashing)
            return false;
        data.dirPos = default;
        data.JoyAngle = 0;
        data.isDashing = false;
        data.targetPos = default;
        data.targetPosList.Clear();
        return true;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref chkDashing);
    }
}

public sealed partial class CmdPart
{
    public void On_Joy_Up(bool chkDashing) => Raise(Input<CmdEvt_Joy_Up>()?.Set(chkDashing));
    public void Do_Joy_Up(int clientFirstIdx, bool chkDashing) => Apply(Open<CmdEvt_Joy_Up>()?.Set(chkDashing), clientFirstIdx);
}
