namespace LastCamp.Game.Objects;

public partial class Player
{
    const float ReportSeconds = 10;
    const int FirstReportFrame = 1999;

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
}
