namespace LastCamp.Game.Actions.Framework;

public static partial class AFC_Manager
{
    const float UsualSmooth = 10;
    const float CalmFocusSpeed = 2.5f;
    const int BlurSamples = 6;

    /// <summary>Commands for camera rigs, the screen, the HUD and sounds.</summary>
    static AFC_Kind[] Views() =>
    [
        new("CameraFocus", "int cameraFocusType, float cameraFocusSpeed, bool targetNullToForward", FocusCamera, ReleaseCameraAtEnd, ReleaseCamera),
        new("CameraFov", "float targetFOV", static c => SetFov(c), undo: c => c.Player?.cameraCtrl.ResetFOV()),
        new("CameraZoom", "float smooth, vector PivotOffset, vector CameraOffset, bool needPivotOffset, bool needCameraOffset", Zoom, undo: ZoomBack),
        new("Shock", Shake, () => new AFC_Shock_Cmd(endsWithCommand: false)),
        new("ShockKeep", Shake, () => new AFC_Shock_Cmd(endsWithCommand: true)),
        new("RaidalBlur", "float viewportX, float viewportY, float keepInterval, float sampleDist, float sampleStrength, bool useAFCpos, bool isCameraTarget", Blur, undo: StopBlur),
        new("ScanEffect", "int TeamEFId, int EnemyEFId", Scan),
        new("UI_Camera", "bool isCameraParent, float fieldOfView, int frameCount", () => new AFC_UI_Camera_Cmd()),
        new("HideHudBtn", "bool hideAimBtn, bool hideCgWeaponBtn, bool hideReloadBtn, bool hideWeaponBtn", () => new AFC_HideHudBtn_Cmd()),
        new("SoundPlay", "string bankName, string eventName, int soundId, bool is3D, bool has3pSound, bool isStop", () => new AFC_SoundPlay_Cmd()),
    ];

    const string Shake = "float power, float angle, float time, int frequency, float decay, bool randomAngle, int shockTarget, float shockDic, bool chkCameraTarget";

    static void FocusCamera(AFC_Base_Cmd c)
    {
        if (c.Player is { } player && (player.FocusTarget is not null || c.Bool("targetNullToForward")))
            player.CameraFocusChangeType(c.Float("cameraFocusSpeed"), (GameEnum.CameraFocusType)c.Int("cameraFocusType"), false);
    }

    static void ReleaseCameraAtEnd(AFC_Base_Cmd c, int frame)
    {
        if (frame == c.MaxFrame)
            ReleaseCamera(c);
    }

    static void ReleaseCamera(AFC_Base_Cmd c) => c.Player?.CameraFocusChangeType(CalmFocusSpeed, GameEnum.CameraFocusType.Null, false);

    static void SetFov(AFC_Base_Cmd c)
    {
        if (c.Player is { } player)
            player.cameraCtrl.targetFOV = c.Float("targetFOV");
    }

    static void Zoom(AFC_Base_Cmd c)
    {
        if (c.Player?.cameraCtrl is not { } rig)
            return;
        rig.smooth = c.Float("smooth");
        if (c.Bool("needPivotOffset"))
            rig.targetPivotOffset = c.Vector("PivotOffset");
        if (c.Bool("needCameraOffset"))
            rig.targetCamOffset = c.Vector("CameraOffset");
    }

    static void ZoomBack(AFC_Base_Cmd c)
    {
        if (c.Player?.cameraCtrl is not { } rig)
            return;
        rig.smooth = UsualSmooth;
        if (c.Bool("needPivotOffset"))
            rig.ResetTargetPivotOffset();
        if (c.Bool("needCameraOffset"))
            rig.ResetTargetCamOffset();
    }

    static void Blur(AFC_Base_Cmd c)
    {
        if (GameSettings.IsServerPort || c.Player is not { } player)
            return;
        if (c.Bool("isCameraTarget") && !player.isCamTarget() && !player.charData.m_IsUIchar)
            return;
        float keep = c.Float("keepInterval");
        float spread = c.Float("sampleDist");
        float strength = c.Float("sampleStrength");
        if (c.Bool("useAFCpos"))
            CameraEffectManager.PlayRaidalBlur3Dpoint(Camera.Main, player.charData.AFC_Pos, keep, spread, strength, BlurSamples, 1, 0, 0);
        else
            CameraEffectManager.PlayRadialBlur(new V2(c.Float("viewportX"), c.Float("viewportY")), keep, spread, strength, BlurSamples, 1, 0, 0);
    }

    static void StopBlur(AFC_Base_Cmd c)
    {
        if (!GameSettings.IsServerPort)
            CameraEffectManager.StopRadialBlur(true);
    }

    /// <summary>The wave of a scan, in the colour of friend or enemy.</summary>
    static void Scan(AFC_Base_Cmd c)
    {
        if (GameSettings.IsServerPort || c.Player is not { } player)
            return;
        int id = c.Int(CameraManager.Instance?.isTargetPlayerTeam(player.charData.camp) != false ? "TeamEFId" : "EnemyEFId");
        EffectBase effect = ObjManager.Instance.CreatEffectById(id, null, GameEnum.EffectType.Effect, true);
        effect.nodeTrans.Position = player.nodeTrans.Position;
        effect.nodeTrans.Rotation = SimMath.Turn(Up, player.cameraCtrl.angleH);
    }
}
