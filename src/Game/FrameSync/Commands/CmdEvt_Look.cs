namespace LastCamp.Game.FrameSync;

/// <summary>A turn of the camera rig, by finger or by mouse. The angles are those after the turn.</summary>
public abstract class CmdEvt_Look<TSelf>(SynCmdType type, string cmd) : CmdEvt<TSelf>(type, cmd, merged: true) where TSelf : CmdEvt_Look<TSelf>
{
    public float deltaX;
    public float deltaY;
    public float cameraCtrlH;
    public float cameraCtrlV;
    public float LookAtRotX;
    public float LookAtRotY;
    public float LookAtRotZ;

    internal TSelf Set(float dx, float dy, float h, float v, float lookX, float lookY, float lookZ)
    {
        deltaX = dx;
        deltaY = dy;
        cameraCtrlH = h;
        cameraCtrlV = v;
        LookAtRotX = lookX;
        LookAtRotY = lookY;
        LookAtRotZ = lookZ;
        return (TSelf)this;
    }

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        if (player.cameraCtrl is not { } rig)
            return true;
        if (player.Info is { } info)
            info.StillFrames = 0;
        // Whoever plays here has turned his eye himself, unless it was before he came back.
        if (!player.charData.IsPlayedHere || SyncClientGameFrame.CatchesUp)
        {
            rig.SetHV(cameraCtrlH, cameraCtrlV);
            rig.OnInputMove(deltaX, deltaY);
            rig.targetLookAt = new V3(LookAtRotX, LookAtRotY, LookAtRotZ);
        }
        (player.charData.cameraAngleH, player.charData.cameraAngleV) = player.IsAhead ? (rig.GetH(), rig.GetV()) : (cameraCtrlH, cameraCtrlV);
        return true;
    }

    public override void OnClientMergeSameCmdInOneList(BattleCmdMsg oldCmd, BattleCmdMsg newCmd)
    {
        newCmd.Value1 += oldCmd.Value1;
        newCmd.Value2 += oldCmd.Value2;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref deltaX);
        v.Next(ref deltaY);
        v.Next(ref cameraCtrlH);
        v.Next(ref cameraCtrlV);
        v.Next(ref LookAtRotX);
        v.Next(ref LookAtRotY);
        v.Next(ref LookAtRotZ);
    }
}
