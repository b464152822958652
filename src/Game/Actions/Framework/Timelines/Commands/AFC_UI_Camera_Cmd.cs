namespace LastCamp.Game.Actions.Framework;

/// <summary>Puts the main camera onto the mount of a character that is shown off in a menu.</summary>
sealed class AFC_UI_Camera_Cmd : AFC_Base_Cmd
{
    const string Mount = "W_Camera01";
    const float UsualFov = 60;

    bool wasTarget;
    bool taken;
    PoolRef<LinKer_CamFovInTime> zoom;

    public override void execute()
    {
        if (Player is not { } player || player.viewNode?.gameObj.Child(Mount) is not { } mount || CameraManager.Instance is not { cam: { } camera } manager)
            return;
        wasTarget = player.isCamTarget();
        taken = true;
        if (wasTarget)
            manager.FocusPlayer(null);
        if (Bool("isCameraParent"))
        {
            camera.Node.SetParent(mount);
            camera.Node.SetLocal(default, SimMath.Euler(0, -180, 0));
        }
        int frames = Int("frameCount");
        if (frames == 0)
        {
            camera.Fov = Float("fieldOfView");
            return;
        }
        zoom.Item?.dispose();
        LinKer_CamFovInTime linker = BattlePool.get<LinKer_CamFovInTime>(nameof(LinKer_CamFovInTime)).initData(frames, camera, Float("fieldOfView"));
        zoom = new(linker);
        player.GetLinkJudgePart().addLinker(linker);
    }

    public override void onSwitchCmd()
    {
        zoom.Item?.dispose();
        zoom = default;
        if (!taken || CameraManager.Instance is not { } manager)
            return;
        taken = false;
        if (manager.cam is { } camera)
        {
            camera.Node.SetParent(null);
            camera.Node.KeepOnLoad = true;
            camera.Fov = UsualFov;
        }
        if (wasTarget && Player is { } player)
            manager.FocusPlayer(player);
    }
}
