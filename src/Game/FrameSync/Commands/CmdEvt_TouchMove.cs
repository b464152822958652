namespace LastCamp.Game.FrameSync;

/// <summary>A finger turned the camera.</summary>
public sealed class CmdEvt_TouchMove() : CmdEvt_Look<CmdEvt_TouchMove>(SynCmdType.TouchMove)
{
    const float Share = 0.25f;

    public override bool Do_CmdEvent()
    {
        deltaX *= Share;
        deltaY *= Share;
        return base.Do_CmdEvent();
    }
}
