namespace LastCamp.Game.Actions.Framework;

/// <summary>Shakes a character or the camera: for the time the event names, or only as long as the command lasts.</summary>
sealed class AFC_Shock_Cmd(bool endsWithCommand) : AFC_Base_Cmd
{
    int shake;

    public override void execute()
    {
        if (GameSettings.IsServerPort || Player is not { } player)
            return;
        switch ((GameEnum.ShockTarget)Int("shockTarget"))
        {
            case GameEnum.ShockTarget.MySelf:
                Shake(player, synced: true);
                break;
            case GameEnum.ShockTarget.FocusTarget when player.FocusTarget is { } target:
                Shake(target, synced: true);
                break;
            case GameEnum.ShockTarget.CameraCtrl when !Bool("chkCameraTarget") || player.isCamTarget():
                ShakeCamera();
                break;
            case GameEnum.ShockTarget.Dic_AllCamera:
                ShakeNear(player);
                break;
        }
    }

    public override void Update(int curFrame)
    {
        if (endsWithCommand && curFrame == MaxFrame)
            Stop();
    }

    public override void onSwitchCmd() => Stop();

    void Stop()
    {
        if (shake != 0)
            ShockEffectSystem.stopShock(shake);
        shake = 0;
    }

    void ShakeNear(Player player)
    {
        foreach (Player other in ObjManager.Instance.GetCharOnList())
        {
            if (Bool("chkCameraTarget") && !other.isCamTarget())
                continue;
            if (player.getDic(other.nodeTrans.Position, 0, true, true) <= Float("shockDic"))
                ShakeCamera();
        }
    }

    void ShakeCamera()
    {
        if (CameraManager.Instance is not { } camera)
            return;
        camera.resetPos();
        Shake(camera, synced: false);
    }

    void Shake(IWorldObject target, bool synced) =>
        shake = ShockEffectSystem.shock(target, Float("power"), Float("angle"), Float("time"), Int("frequency"), Float("decay"), Bool("randomAngle"), true, synced);
}
