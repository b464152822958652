namespace LastCamp.Game.Actions.Library;

/// <summary>Firing from the hip: a short raise of the gun, then shots until the trigger is free again.</summary>
public sealed class Aiming : AimAction
{
    const float aimSmoothing = 15;

    bool isBlockAim, waits;

    public override bool ShootsNext => gun?.SlotSystem is not null && !Weapons.getBlockedAim() && Data.aimState switch
    {
        GameEnum.AimState.Aiming => aimTime + Step >= RaiseTime,
        GameEnum.AimState.AimingFinish => !isFireing && WantsToFire && gun.FireReady(),
        _ => false,
    };

    float RaiseTime => weapon_gun!.AimTime * gun!.SlotSystem!.GetDashFireTimeRate();

    /// <summary>The trigger was free for a moment only. A gun that fires single shots wants it let go and pulled for each.</summary>
    bool PullsAgain => HoldsFire && weapon_gun is { CurrentMagzine: >= 1, FireType: not GameEnum.FireType.SEMI };

    protected override bool EasesForward => gun!.getGunType() != GameEnum.Weapon_GunType.ShotGun;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        isBlockAim = waits = false;
        TakeGun();
        if (gun is null)
            return;
        if (gun.ownerPlayer != player)
        {
            DebugLog.LogError("Gun aiming ownerPlayer is ERROR!", Data.PvpId, gun.ownerPlayer is { } other ? other.charData.PvpId : -1);
            return;
        }

        isAimBlocked = Weapons.CheckforBlockedAim();
        if (isAimBlocked)
        {
            isBlockAim = true;
            Data.aimState = GameEnum.AimState.AimOff;
            TakeGunInHand();
        }
        else if (weapon_gun!.CurrentMagzine >= 1 && gun.SlotSystem is not null)
        {
            waits = true;
            BeginWhenReady();
        }
    }

    /// <summary>Whoever pulls the trigger again right after a shot fires as soon as the gun can.</summary>
    void BeginWhenReady()
    {
        if (!gun!.FireReady())
            return;
        waits = false;
        TakeGunInHand();
        checkState(true);
    }

    public override void AimOn()
    {
        Player who = player;
        FreeHands();
        FaceCamera();
        switch (Data.currentBaseAction)
        {
            case nameof(Dash) or nameof(Run):
                Start(nameof(Walk));
                Rig.ResetFOV_D();
                break;
            case nameof(CrouchRun):
                Start(nameof(CrouchWalk));
                break;
            case nameof(PickUp):
                GetUp();
                break;
        }
        RaiseArms();
        aimTime = 0;
        Rig.smooth = aimSmoothing;
        if (gun!.getGunType() == GameEnum.Weapon_GunType.ShotGun)
        {
            Rig.targetCamOffset = Data.standCamOffset;
            Rig.targetPivotOffset = who.GetCurStateID() == GameEnum.CharState.Char_Crouch ? Data.crouchPivotOffset : Data.standPivotOffset;
        }
        else
        {
            who.setCameraAimingOffset(false);
        }
        AimInAir();
    }

    protected override void AimIn(bool isBegin)
    {
        if (!IsBot && AssistsAim && Rig.cameraFocusType != GameEnum.CameraFocusType.PlayTargetUpChest)
        {
            if (gun!.getGunType() is not (GameEnum.Weapon_GunType.ShotGun or GameEnum.Weapon_GunType.SR or GameEnum.Weapon_GunType.DMR))
                player.getCenterFocusTarget(weapon_gun!.Gundata?.AIWeaponRange ?? 0, 15, true);
            if (player.FocusTarget is not null)
                player.CameraFocusChangeType(25, GameEnum.CameraFocusType.PlayTargetUpChest, true);
        }
        aimTime += Step;
        if (aimTime < RaiseTime)
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        Rig.smooth = 10;
        Data.aimState = GameEnum.AimState.AimingFinish;
        Shoot();
    }

    protected override void Ready(bool isBegin)
    {
        if (isBegin)
            AimOn();
        FireWhenReady();
    }

    public override void Shoot()
    {
        FollowTarget(1.5f);
        Weapons.getActiveWeapon()?.Fire();
        isFireing = true;
    }

    public override void StopShoot()
    {
        ReleaseTarget();
        Weapons.getActiveWeapon()?.StopFire();
        isFireing = false;
    }

    public override void Update()
    {
        base.Update();
        if (waits && HoldsFire && gun is { isRecycleState: false })
        {
            BeginWhenReady();
            return;
        }
        // Before a wall the gun waits to be raised again, but only as long as somebody wants to fire: it would bar reloading and bandages.
        if (gun is null || weapon_gun is null || Data.aimState == GameEnum.AimState.Null && (!isBlockAim || !WantsToFire))
        {
            StartNow(nameof(UpIdle));
            return;
        }

        isAimBlocked = Weapons.CheckforBlockedAim();
        if (isAimBlocked && Data.aimState != GameEnum.AimState.Null)
        {
            Data.aimState = GameEnum.AimState.AimOff;
            isBlockAim = true;
        }
        else if (!isAimBlocked && isBlockAim)
        {
            Data.aimState = GameEnum.AimState.Begin;
            isBlockAim = false;
        }
        if (isFireing && !gun.onFire && !weapon_gun.ArmTesting)
        {
            if (!PullsAgain)
                Data.aimState = GameEnum.AimState.AimOff;
            isFireing = false;
        }
        if (weapon_gun.ArmTesting && Input.Pressed(Key.J))
            CopyHandPose();

        checkState(false);
        CountHang();
    }

    /// <summary>Lets a designer pose the left hand and keep the pose as the gun's own.</summary>
    void CopyHandPose()
    {
        if (player.bonePos?.leftHand is not { } hand || weapon_gun!.HandIKTarget is not { } target)
            return;
        target.Position = hand.Position;
        target.Rotation = hand.Rotation;
    }

    public override void AimOff()
    {
        weapon_gun?.SetHandIKTarget(false);
        FaceMotion();
        Rig.smooth = 10;
        Rig.ResetFOV();
        Rig.ResetTargetOffsets();
        Rig.ResetLookAtPoint(false);
        AnimHelper.ResetIdleAnim(player);
        FallOn();
    }

    public override void Rotating()
    {
        if (!IsAiming)
            return;
        if (weapon_gun is { ArmTesting: true })
            player.setCameraAimingOffset(false);
        TurnBody(Data.cameraAngleH);
    }

    public override void executeSwichAction()
    {
        AimOff();
        StopShoot();
    }
}
