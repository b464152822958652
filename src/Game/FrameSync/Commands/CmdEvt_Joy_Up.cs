namespace LastCamp.Game.FrameSync;

/// <summary>The stick was let go.</summary>
public sealed class CmdEvt_Joy_Up() : CmdEvt<CmdEvt_Joy_Up>(SynCmdType.StopMove, predicted: true)
{
    /// <summary>A running dash goes on.</summary>
    public bool chkDashing;

    public override bool Do_CmdEvent()
    {
        CharData data = character!.charData;
        if (chkDashing && data.isDashing)
            return false;
        data.dirPos = default;
        data.JoyAngle = 0;
        data.isDashing = false;
        if (data.ctrlType != GameEnum.CtrlType.AiCtrl)
        {
            data.targetPos = default;
            data.targetPosList.Clear();
        }
        return true;
    }

    protected override void Encode(BattleCmdMsg m) => m.Value1 = Flag(chkDashing);
}
