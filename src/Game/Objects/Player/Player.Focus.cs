namespace LastCamp.Game.Objects;

public partial class Player
{
    const float ReportSeconds = 10;
    const int FirstReportFrame = 1999;
    const float FallenBelow = -100, LiftedTo = 300, MapMargin = 100;

    /// <summary>How much nearer an enemy must be to replace the one that is focused.</summary>
    const float FocusHysteresis = 1.5f;

    /// <summary>In body radii.</summary>
    const float GrassPushedAside = 4;

    float nextSyncDelayFPSTime;

    public override bool isCamTarget() => cameraCtrl && cameraCtrl.isCamTarget();

    /// <summary>The view moves to this player, or away from it with null.</summary>
    public void CameraFocus(Camera? camera)
    {
        cameraCtrl.setMainCamera(camera);
        UpdateObjEffectRenderers();
        RefreshAudioOnCamTarget();
        if (viewNode is { } view)
            (view.BenderRaidus, view.UseGrassBender) = (charData.Radius * GrassPushedAside, camera);
        if (avatar)
        {
            if (camera)
                avatar.ShowClothBones();
            else
                avatar.HideClothBones();
        }
        GetEvent().send(CharEvent.Char_OnCameraFocusChanged, !camera);
        if (avatar)
            avatar.UseOriginal = IsOriginalModel();
    }

    public void RefreshAudioOnCamTarget()
    {
        if (!weaponSystem)
            return;
        (weaponSystem.getWeaponByPos(1) as Gun)?.RefreshAudio();
        (weaponSystem.getWeaponByPos(2) as Gun)?.RefreshAudio();
    }

    /// <summary>Sets what the camera turns to by itself, and how fast.</summary>
    public void CameraFocusChangeType(float speed, GameEnum.CameraFocusType type, bool onceFocus)
    {
        if (!cameraCtrl)
            return;
        cameraCtrl.smoothCameraFocus = speed;
        cameraCtrl.cameraFocusType = type;
        cameraCtrl.onceFocus = onceFocus;
    }

    /// <summary>The camera rig's part of the late pass.</summary>
    public void CameraUpdate()
    {
        if (!cameraCtrl)
            return;
        if (GameSettings.IsServerPort)
        {
            cameraCtrl.doLateUpdate();
            GetNetSyncPart().SyncCheck();
            return;
        }
        if (GameSettings.isMultiplayer && charData.isMyPlayer)
            ReportDelay();
        if (!GameSettings.isMultiplayer || !GameSettings.Instance.UseNetSyncState)
        {
            cameraCtrl.doLateUpdate();
        }
        else if (isCamTarget())
        {
            cameraCtrl.doLateUpdate();
            GetNetSyncPart().SyncCameraOutPlayer();
        }
        else
        {
            cameraCtrl.doLateStateUpdate(syncLeepIsJumping);
        }
    }

    void ReportDelay()
    {
        if (nextSyncDelayFPSTime == 0 && Now > FirstReportFrame)
            nextSyncDelayFPSTime = ReportSeconds;
        if (nextSyncDelayFPSTime <= 0)
            return;
        nextSyncDelayFPSTime -= GameSettings.Instance.fixDeltaTime;
        if (nextSyncDelayFPSTime > 0)
            return;
        nextSyncDelayFPSTime = 0;
        SyncClientGameFrame.Instance?.OnSendDelay_Fps(charData.PvpId);
    }

    /// <summary>Puts the camera where the present gait and aim want it.</summary>
    public void checkTargetCamOffset()
    {
        if (!cameraCtrl)
            return;
        if (charData.aimState != GameEnum.AimState.Null)
        {
            if (weaponSystem.getActiveGun() is { } gun && gun.getGunType() != GameEnum.Weapon_GunType.ShotGun)
                cameraCtrl.SetTargetCamOffset(charData.isScopeAiming ? charData.scopeAimCamOffset : charData.aimCamOffset);
        }
        else if (charData.dirPos == default)
        {
            cameraCtrl.SetTargetCamOffset(charData.standCamOffset);
        }
        else
        {
            cameraCtrl.SetTargetCamOffset(charData.isDashing ? charData.dashCamOffset : charData.runCamOffset);
        }
    }

    public void setCameraAimingOffset(bool isScopeAim)
    {
        if (!cameraCtrl)
            return;
        V3 pivot = Crouches
            ? isScopeAim ? charData.crouchScopeAimPivotOffset : charData.crouchAimPivotOffset
            : isScopeAim ? charData.scopeAimPivotOffset : charData.aimPivotOffset;
        cameraCtrl.SetTargetOffsets(pivot, isScopeAim ? charData.scopeAimCamOffset : charData.aimCamOffset);
    }

    /// <summary>Whether the crosshair lies on this enemy.</summary>
    public bool checkFocusTarget(Character enemy, float radius) =>
        DamageHelper.RayCheckFocusTarget_HitPoint(enemy, cameraCtrl.Node.Position, cameraCtrl.Node.Forward, radius, this, charData.camp);

    /// <summary>Focuses the visible enemy nearest to the middle of the screen.</summary>
    public void getCenterFocusTarget(float radius, float fovAngle, bool clearFirst)
    {
        if (clearFirst)
            FocusTarget = null;
        FocusTarget = FirstInSight(radius, fovAngle, byDistance: false) ?? FocusTarget;
    }

    /// <summary>Focuses the nearest visible enemy, but stays with the present one while it is about as near.</summary>
    public void getNearFocusTarget(float radius, float fovAngle, bool clearFirst)
    {
        if (clearFirst)
            FocusTarget = null;
        if (FirstInSight(radius, fovAngle, byDistance: true) is { } nearest
            && (FocusTarget is not { } held || Between(held) - Between(nearest) > FocusHysteresis))
            FocusTarget = nearest;
    }

    Player? FirstInSight(float radius, float fovAngle, bool byDistance)
    {
        V3 eye = cameraCtrl.Node.Position, ahead = cameraCtrl.Node.Forward;
        Player? best = null;
        float lowest = 999;
        foreach (Player enemy in Registry.GetCharOnList())
        {
            if (ReferenceEquals(enemy, this) || enemy.charData.camp == charData.camp)
                continue;
            V3 chest = enemy.RuleBone(HumanBone.UpperChest);
            float score = byDistance ? MyMath.withinSight(chest, eye, ahead, radius, fovAngle) : MyMath.withinSightOutAngle(chest, eye, ahead, radius, fovAngle);
            if (score <= 0)
                continue;
            if (byDistance)
                score = Between(enemy);
            if (score >= lowest || !Sees(enemy, eye, chest, radius))
                continue;
            best = enemy;
            lowest = score;
        }
        return best;
    }

    /// <summary>From skin to skin, heights included.</summary>
    float Between(Character other) => getDic(other.trans.Position, other.charData.Radius, true, true);

    bool Sees(Player enemy, V3 eye, V3 point, float radius) =>
        ReferenceEquals(DamageHelper.RayGetCharacter_HitPoint(eye, point - eye, radius, this, charData.camp), enemy);

    /// <summary>Puts a player who fell through the world back above the map.</summary>
    public void onDepthGroundChk()
    {
        if (isUI_Show || !trans || trans.Position.Y > FallenBelow)
            return;
        V3 at = trans.Position;
        DebugLog.LogError("角色无限下坠", "角色是否死亡", IsDeadState(), charData.PvpId, charData.Is_AI, at);
        at.Y = LiftedTo;
        if (ExcelData.Map.TryGetValue(BattleData.Instance.SceneID, out ExcelData.MapItem? map) && map.Center.Length >= 2)
        {
            at.X = Inside(at.X, map.Center[0]);
            at.Z = Inside(at.Z, map.Center[1]);
        }
        trans.Position = at;

        static float Inside(float v, float center) => Math.Max(MapMargin, Math.Min(2 * center - MapMargin, v));
    }

    /// <summary>Turns the visible body towards camera or stick; the character's own node keeps its rotation.</summary>
    public override void ViewObjFaceToObj(float seconds)
    {
        if (isUI_Show || ShownAt.Pose is not null || GetCurStateID() == GameEnum.CharState.Char_UIShow)
        {
            if (ViewGameObj is { } shown && shown.LocalRotation != Q.Identity)
                shown.LocalRotation = Q.Identity;
            return;
        }
        if (StopSyncRot)
            return;

        float rate = charData.BodyRotateSpeed * seconds;
        if (charData.isFreelook)
        {
            if (ViewGameObj is { } body && charData.FreelookForward != default)
                body.Rotation = SimMath.Slerp(body.Rotation, SimMath.Look(charData.FreelookForward), rate);
        }
        else
        {
            bodyForwardAngle = SimMath.LerpAngle(bodyForwardAngle, BodyYaw(ref rate), rate);
            if (ViewGameObj is { } body)
                body.Rotation = SimMath.Euler(0, bodyForwardAngle, 0);
        }
    }

    float BodyYaw(ref float rate)
    {
        if (charData.LockedForwardMove)
        {
            if (!charData.isDashing || !StickIsAhead(75))
            {
                rate *= 2;
                return cameraCtrl.GetH();
            }
        }
        else if (GameSettings.IsServerPort || isCamTarget())
        {
            if (charData.isMoving && StickIsAhead(10))
                return cameraCtrl.GetH();
            if (charData.aimState is GameEnum.AimState.Aiming or GameEnum.AimState.AimingFinish)
            {
                rate = 1;
                return cameraCtrl.GetH();
            }
        }
        else if (charData.aimState == GameEnum.AimState.Null
            && charData.currentBaseAction is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch)
        {
            return charData.cameraAngleH;
        }
        return trans.Euler.Y;
    }

    /// <summary>360 and 0 both mean straight ahead.</summary>
    bool StickIsAhead(float within) => charData.JoyAngle == 360 || (charData.JoyAngle >= -within && charData.JoyAngle <= within);

    /// <summary>In a dash the body leans forward, and its capsule with it.</summary>
    void LeanController()
    {
        if (!CC || isUI_Show || StopSyncRot)
            return;
        V3 center = CC.Center;
        bool leans = charData.isDashing && !GetMovePart().jumping;
        if (leans == (center.Z != 0))
            return;
        CC.Center = new V3(0, center.Y, leans ? 0.3f : 0);
    }

    public void changeFaceToCamera() { }
}
