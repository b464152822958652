namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    /// <summary>A character is whole at the farther of these distances, and gone at the nearer: there the camera is in his head.</summary>
    const float FadeDistance = 0.5f, WholeDistance = 1.4f;

    /// <summary>Beside and above him the camera may come nearer: back and bag are not in its way, and whoever looks down expects to see himself.</summary>
    const float AsideCounts = 2.2f;

    /// <summary>The same for a mate who stands before the viewer's eye, which must not see him from inside.</summary>
    const float MateFadeDistance = 0.9f, MateWholeDistance = 2.4f;

    /// <summary>Changing materials costs a little, so he fades by steps that nobody sees.</summary>
    const float FadeSteps = 20;

    /// <summary>The gaze as the last logic frame found it, and as it left it.</summary>
    Gaze before, after;

    /// <summary>How much of the character is drawn; less than 1 while the camera is very near.</summary>
    float targetAlpha = 1;

    /// <summary>Where pictures show a rig that nobody looks through.</summary>
    internal ShownPlace ShownAt { get; private set; } = null!;

    /// <summary>
    /// Places the viewer's camera in a picture: at the body as it is shown, and turned as far as the input of this very picture has turned it.
    /// What the rules do to the view, such as recoil, is spread over the pictures between two of their frames.
    /// </summary>
    public void Show(float seconds)
    {
        if (!target)
            return;
        if (!_camera)
        {
            ClearTheView();
            return;
        }
        Gaze now = Now, gaze = before.Towards(after, ObjManager.Instance.Between).TurnedBy(now.Turn - after.Turn, now.Free - after.Free);
        Gaze truth = placed;
        bool stopped = Place(gaze);
        placed = truth;
        ShownAt.Take();
        _camera.Fov = SimMath.Lerp(_camera.Fov, targetFOV, smooth * seconds);
        _camera.Node.LocalRotation = SimMath.Euler(0, 0, gaze.Roll);
        SetCharacterAlpha(stopped);
        UpdateCameraColorAdjustments();
    }

    /// <summary>Fades a character that stands in the camera's way.</summary>
    void SetCharacterAlpha(bool stopped)
    {
        if (targetCharacter is not { } c || c.charData.isHideBody)
            return;
        V3 seen = focusPos;
        if (c.charData.currentBaseAction == GameEnum.ActionLabel.DoubleJump)
        {
            float height = c.CC ? c.CC.Height : targetFocusHeight - c.charData.charBodyH_Sub + c.charData.groundOffset;
            seen = target!.Position + new V3(0, height, 0);
        }
        V3 way = Node.Position - seen, side = Node.Right * SimMath.Dot(way, Node.Right);
        V3 counts = way + (side + new V3(0, way.Y, 0)) * (AsideCounts - 1);
        FadeTo(c, stopped ? (SimMath.Length(counts) - FadeDistance) / (WholeDistance - FadeDistance) : 1);
    }

    /// <summary>Fades a mate right before the viewer's eye. Rivals fade only while whom he watches lies on the ground and can't shoot at them.</summary>
    void ClearTheView()
    {
        if (targetCharacter is not { isUI_Show: false, charData.isHideBody: false } c || CameraManager.Instance is not { mainCameraTrans: { } eye } view)
            return;
        bool mayFade = view.getTargetPlayerCamp() == c.charData.camp && view.WinnerId != c.charData.PvpId
            || ObjManager.Instance.GetCharacterByPvpId(view.targetPvpId) is { charData.serverDead: GameEnum.CharDeadState.NearDead };
        V3 way = eye.Position - target!.Position;
        way.Y -= Math.Clamp(way.Y, 0, targetFocusHeight);
        FadeTo(c, mayFade ? (SimMath.Length(way) - MateFadeDistance) / (MateWholeDistance - MateFadeDistance) : 1);
    }

    void FadeTo(Character c, float share)
    {
        float alpha = MathF.Round(SimMath.Clamp01(share) * FadeSteps) / FadeSteps;
        if (alpha == targetAlpha)
            return;
        targetAlpha = alpha;
        c.SetTransparent(alpha);
    }

    public void ResetCharacterAlpha() => targetCharacter?.SetTransparent(1);

    /// <summary>Tints the view outside the safe zone.</summary>
    public void UpdateCameraColorAdjustments()
    {
        if (!isCamTarget() || targetCharacter is not { } c || PoisonCircleManager.Instance is not { } zone)
            return;
        bool safe = zone.InCircle(c);
        GameEnum.CameraColorAdjustmentsType wanted = safe ? GameEnum.CameraColorAdjustmentsType.Normal : GameEnum.CameraColorAdjustmentsType.Poisoning;
        if (colorAdjustments.type == wanted)
            return;
        colorAdjustments.type = wanted;
        colorAdjustments.ApplyToCamera(_camera!, true);
    }

    public void UpdateCameraEffect() => UpdateCameraColorAdjustments();
}
