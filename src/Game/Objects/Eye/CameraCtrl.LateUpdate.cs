namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    const float FadedAlpha = 0.3f, FadeDistance = 0.5f;

    /// <summary>A rig without a camera keeps out of walls, too: its character fires, and its eye must not look through them.</summary>
    public bool needChkCameraPos;

    readonly Hit[] sphereInfo = new Hit[10];
    V3 cameraPos, focusPos, statePos, stateForward;

    /// <summary>Distance at which the last check found a wall; -1 when the way was clear.</summary>
    float blockedAt;

    /// <summary>The camera is so near that the character is drawn faded.</summary>
    bool targetAlpha;

    /// <summary>Composes the rig's pose out of its angles and offsets; at the end of every logic and interpolation pass.</summary>
    public void doLateUpdate(bool isSyn)
    {
        if (!target)
            return;
        shakeIsOld |= isSyn;
        if (cameraFocusType != GameEnum.CameraFocusType.Null)
        {
            doCameraFocus();
            DropLookAtWithoutScope();
        }
        SetFreelookAngle();
        OnRecoilHandler();
        bool viewed = isCamTarget();
        if (viewed && GameSettings.isMultiplayer && targetCharacter is { charData.isMyPlayer: false })
        {
            angleV = SimMath.LerpAngle(angleV, targetAngleV, smothAngle * Step);
            angleH = SimMath.LerpAngle(angleH, targetAngleH, smothAngle * Step);
        }

        Q turn = CameraTurn();
        Node.Rotation = targetLookAt == default ? turn : SimMath.Euler(SimMath.ReadEuler(turn) + targetLookAt);
        MotionAnimation();
        if (viewed)
            _camera!.Fov = SimMath.Lerp(_camera.Fov, targetFOV, smooth * Step);
        smoothPivotOffset = SimMath.Lerp(smoothPivotOffset, targetPivotOffset, smooth * Step);
        smoothCamOffset = SimMath.Lerp(smoothCamOffset, targetCamOffset, smooth * Step);

        V3 feet = target.Position;
        cameraPos = feet + SimMath.Euler(0, angleH, 0) * smoothPivotOffset + turn * smoothCamOffset + swayOffset + landingOffset + breathOffset;
        if (targetCharacter is { } c)
            focusPos = feet + new V3(0, c.charData.currentBaseAction == GameEnum.ActionLabel.DoubleJump ? c.charData.Radius : targetFocusHeight - 0.1f, 0);

        if (GameSettings.IsServerPort || (GameSettings.IsSingleMode && !viewed))
            needDoCameraPosChk(needChkCameraPos);
        else if (!SyncClientGameFrame.CatchesUp && !viewed)
            cameraPos = focusPos;
        else if (!SyncClientGameFrame.CatchesUp && !IsScopeAiming && (isSyn || blockedAt >= 0) && StopAtWall())
            return;

        Place();
        if (targetAlpha && viewed && targetCharacter is { charData.isHideBody: false } faded)
        {
            faded.SetTransparent(1);
            targetAlpha = false;
        }
        UpdateCameraColorAdjustments();
    }

    Q CameraTurn() => SimMath.Euler(Math.Clamp(-angleV - freeAngleV, targetMinVerticalAngle, targetMaxVerticalAngle), angleH + freeAngleH, 0);

    void Place()
    {
        easeLeft = MathF.Max(0, easeLeft - smooth * Step / LongestEase);
        Node.Position = cameraPos + easeFrom * easeLeft;
    }

    /// <summary>Puts the viewed rig where its sphere first touches a wall; false when the way is clear.</summary>
    bool StopAtWall()
    {
        int ground = LayerHelper.GetGroundLayerMask();
        if (!Physics.Capsule(focusPos, cameraPos, CollisionRadius, ground))
        {
            blockedAt = -1;
            return false;
        }
        V3 way = cameraPos - focusPos;
        float length = SimMath.Length(way);
        if (length <= 0.01f || !FirstSolid(way, length, ground, fromInside: true, out Hit hit))
            return false;

        if (hit.Distance == 0)
        {
            cameraPos = focusPos;
            blockedAt = 0;
        }
        else
        {
            cameraPos = MathHelper.GetSphereHitCenterPoint(hit, CollisionRadius, focusPos, way / length);
            blockedAt = SimMath.Distance(cameraPos, focusPos);
        }
        Node.Position = cameraPos;
        SetCharacterAlpha();
        return true;
    }

    /// <summary>Keeps a rig without a camera out of walls, when <paramref name="_needChkCameraPos"/> asks for it.</summary>
    public void needDoCameraPosChk(bool _needChkCameraPos)
    {
        if (!_needChkCameraPos || IsScopeAiming || isCamTarget())
            return;
        int ground = LayerHelper.GetGroundLayerMask();
        V3 way = cameraPos - focusPos;
        if (SimMath.LengthSquared(way) <= 0.0001f || !Physics.Capsule(focusPos, cameraPos, CollisionRadius, ground))
            return;
        float length = SimMath.Length(way);
        if (!FirstSolid(way, length, ground, fromInside: false, out Hit hit))
            return;
        cameraPos = MathHelper.GetSphereHitCenterPoint(hit, CollisionRadius, focusPos, way / length);
        Node.Position = cameraPos;
    }

    /// <summary>The nearest thing on the way that is no trigger: those must not hide the wall behind them.</summary>
    bool FirstSolid(V3 way, float length, int mask, bool fromInside, out Hit hit)
    {
        int count = Physics.SphereAll(focusPos, CollisionRadius, way, sphereInfo, length, mask);
        for (int i = 0; i < count; i++)
        {
            hit = sphereInfo[i];
            if (!hit.Collider.IsTrigger && (fromInside || hit.Distance > 0))
                return true;
        }
        hit = default;
        return false;
    }

    /// <summary>Fades a character that stands in the camera's way.</summary>
    public void SetCharacterAlpha()
    {
        if (targetCharacter is not { } c || c.charData.isHideBody)
            return;
        V3 seen = focusPos;
        if (c.charData.currentBaseAction == GameEnum.ActionLabel.DoubleJump)
        {
            float height = c.CC ? c.CC.Height : targetFocusHeight - c.charData.charBodyH_Sub + c.charData.groundOffset;
            seen = target!.Position + new V3(0, height, 0);
        }
        bool near = SimMath.Distance(Node.Position, seen) < FadeDistance;
        if (near == targetAlpha)
            return;
        targetAlpha = near;
        c.SetTransparent(near ? FadedAlpha : 1);
    }

    public void ResetCharacterAlpha() => targetCharacter?.SetTransparent(1);

    /// <summary>Takes the pose that another machine reported.</summary>
    public void setSyncPosState(V3 statePos, V3 stateForWard, bool isEveryFrame)
    {
        this.statePos = statePos;
        stateForward = stateForWard;
        doLateStateUpdate(isEveryFrame);
    }

    /// <summary>Eases to the pose that another machine reported.</summary>
    public void doLateStateUpdate(bool isEveryFrame)
    {
        float share = isEveryFrame ? Step * 30 : Step * 30 / NetSyncPart.UPDATE_FRAME_GAP;
        Node.Position = SimMath.Lerp(Node.Position, statePos, share);
        if (stateForward != default)
            Node.Forward = SimMath.Lerp(Node.Forward, stateForward, share);
    }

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
