namespace LastCamp.Game.FrameSync;

/// <summary>A finger turned the camera.</summary>
public sealed class CmdEvt_TouchMove() : CmdEvt_Look<CmdEvt_TouchMove>(SynCmdType.TouchMove, CharEvent.OnTouch_Move)
{
    const float Share = 0.25f;

    public override bool Do_CmdEvent()
    {
        deltaX *= Share;
        deltaY *= Share;
        return base.Do_CmdEvent();
    }
}

public sealed partial class CmdPart
{
    public void On_TouchMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ) => Raise(Input<CmdEvt_TouchMove>()?.Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ));
    public void Do_TouchMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ) => Apply(Open<CmdEvt_TouchMove>()?.Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ));
}
