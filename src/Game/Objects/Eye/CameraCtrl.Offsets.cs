namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    /// <summary>The usual limits of the pitch.</summary>
    public float maxVerticalAngle = 85, minVerticalAngle = -85;

    /// <summary>The limits now in force.</summary>
    public float targetMinVerticalAngle = -85, targetMaxVerticalAngle = 85;

    /// <summary>The offsets in use, easing towards their targets.</summary>
    public V3 smoothPivotOffset, smoothCamOffset;

    public V3 targetPivotOffset, targetCamOffset;
    public float defaultNearClipPlane = 0.07f, defaultFarClipPlane = 2500, defaultFOV = 60, targetFOV;
    public float nearClipPlane = 0.07f, farClipPlane = 2500;

    public float MaxVerticalAngle => targetMaxVerticalAngle;
    public float MinVerticalAngle => targetMinVerticalAngle;

    public void SetTargetPivotOffset(V3 offset) => targetPivotOffset = offset;
    public void SetTargetCamOffset(V3 offset) => targetCamOffset = offset;

    public void SetTargetOffsets(V3 pivot, V3 cam)
    {
        targetPivotOffset = pivot;
        targetCamOffset = cam;
    }

    public void SetXCamOffset(float x) => targetCamOffset.X = x;
    public void SetYCamOffset(float y) => targetCamOffset.Y = y;
    public void SetZCamOffset(float z) => targetCamOffset.Z = z;
    public void ResetYCamOffset() => targetCamOffset.Y = camOffset.Y;

    public void ResetTargetPivotOffset()
    {
        if (targetCharacter is not { } c)
        {
            targetPivotOffset = pivotOffset;
            return;
        }
        CharData data = c.charData;
        bool crouches = c.GetCurStateID() == GameEnum.CharState.Char_Crouch;
        if (data.isScopeAiming)
            targetPivotOffset = crouches ? data.crouchScopeAimPivotOffset : data.scopeAimPivotOffset;
        else if (data.aimState != GameEnum.AimState.Null)
            targetPivotOffset = crouches ? data.crouchAimPivotOffset : data.aimPivotOffset;
        else
            targetPivotOffset = crouches ? data.crouchPivotOffset : data.standPivotOffset;
    }

    public void ResetTargetCamOffset()
    {
        if (targetCharacter is not { } c)
        {
            targetCamOffset = camOffset;
            return;
        }
        CharData data = c.charData;
        if (data.isScopeAiming)
        {
            targetCamOffset = data.scopeAimCamOffset;
            return;
        }
        targetCamOffset = data.aimState != GameEnum.AimState.Null ? data.aimCamOffset : data.standCamOffset;
        if (!data.isMoving)
            return;
        if (data.isDashing)
            targetCamOffset = data.dashCamOffset;
        else if (data.currentBaseAction == GameEnum.ActionLabel.Run)
            targetCamOffset = data.runCamOffset;
        else if (data.currentBaseAction == GameEnum.ActionLabel.CrouchRun)
            targetCamOffset = data.crouchRunCamOffset;
    }

    public void ResetTargetOffsets()
    {
        ResetTargetCamOffset();
        ResetTargetPivotOffset();
    }

    public float GetCurrentPivotMagnitude(V3 finalPivotOffset) => SimMath.Distance(finalPivotOffset, smoothPivotOffset);

    public void SetFOV(float customFOV) => targetFOV = customFOV;

    /// <summary>Back to the usual field of view, unless the character aims.</summary>
    public void ResetFOV()
    {
        if (targetCharacter is { charData.aimState: GameEnum.AimState.Null })
            targetFOV = defaultFOV;
    }

    /// <summary>Back to the usual field of view, aiming or not.</summary>
    public void ResetFOV_D() => targetFOV = defaultFOV;

    /// <summary>The camera takes the near plane; the far one belongs to whoever owns the camera.</summary>
    public void SetClipPlane(float nearClipPlane, float farClipPlane)
    {
        this.nearClipPlane = nearClipPlane;
        this.farClipPlane = farClipPlane;
        if (_camera)
            _camera.Near = nearClipPlane;
    }

    public void ResetClipPlane() => SetClipPlane(defaultNearClipPlane, defaultFarClipPlane);

    public void SetMaxVerticalAngle(float angle) => targetMaxVerticalAngle = angle;
    public void SetMinVerticalAngle(float angle) => targetMinVerticalAngle = angle;

    public void ResetVerticalAngle()
    {
        targetMinVerticalAngle = minVerticalAngle;
        targetMaxVerticalAngle = maxVerticalAngle;
    }
}
