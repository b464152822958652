namespace LastCamp.Game.FrameSync;

/// <summary>The mouse, a bot or the automatic focus turned the camera.</summary>
public sealed class CmdEvt_MouseMove() : CmdEvt_Look<CmdEvt_MouseMove>(SynCmdType.MouseMove)
{
    protected override void OnRemoteLook(Player player, CameraCtrl rig)
    {
        CharData data = player.charData;
        if (data.Is_AI && data.isMoving && data.targetPos != default)
            data.JoyAngle = player.GetJoyControllerAngle(rig.Node.Forward, SimMath.Normalize(data.targetPos - player.trans.Position));
    }
}
