namespace LastCamp.Game.FrameSync;

/// <summary>The mouse, a bot or the automatic focus turned the camera.</summary>
public sealed class CmdEvt_MouseMove() : CmdEvt_Look<CmdEvt_MouseMove>(SynCmdType.MouseMove, CharEvent.OnMouse_Move);

public sealed partial class CmdPart
{
    public void On_MouseMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ) => Raise(Input<CmdEvt_MouseMove>()?.Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ));
    public void Do_MouseMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ) => Apply(Open<CmdEvt_MouseMove>()?.Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ));
}
