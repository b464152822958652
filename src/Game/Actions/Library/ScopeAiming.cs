namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Aiming down the sights for as long as a button is held. Whoever looks through this player's eyes sees arms and gun
/// from inside, and with a strong scope only its glass.
/// </summary>
public sealed class ScopeAiming : AimAction
{
    const float aimSmoothing = 12;

    readonly DynamicDelegate.Callback focusChanged;
    float aimFinishTime;
    bool isBlocking;
    bool isCameraSetAim;
    bool setAimState;

    public ScopeAiming() => focusChanged = onFocusNewTarget;

    protected override bool EasesForward => true;

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        setAimState = isCameraSetAim = false;
        EventCenter.eventDispatcher.addListener(SystemEvent.UI_CAMERA_FOCUS_TARGET, focusChanged);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        if (Data.currentBaseAction == nameof(PickUp))
            GetUp();
        else if (Data.isMyPlayer && Data.isDashing)
            EventCenter.sendForLua(SystemEvent.KEY_INPUT_ONSPRINT_STATE, false);
        TakeGunInHand();

        isBlocking = false;
        TakeGun();
        if (gun is null)
            return;
        isAimBlocked = Weapons.CheckforBlockedAim();
        if (isAimBlocked)
        {
            isBlocking = true;
            Data.aimState = GameEnum.AimState.AimOff;
        }
        else
        {
            checkState(true);
        }
    }

    public override bool ShootsNext => gun is not null && !isFireing && !Weapons.getBlockedAim() && Data.aimState switch
    {
        GameEnum.AimState.Aiming => (Data.ScopeAimmingFireImm && Data.Btn_Fire) || (WantsToFire && aimTime + Step >= aimFinishTime),
        GameEnum.AimState.AimingFinish => WantsToFire && gun.FireReady(),
        _ => false,
    };

    public override void AimOn()
    {
        Player who = player;
        FreeHands();
        isBlocking = setAimState = false;
        if (!IsBot && AssistsAim && Rig.cameraFocusType != GameEnum.CameraFocusType.PlayTargetUpChest)
            FindTarget();
        FaceCamera();
        Data.isScopeAiming = true;
        if (Data.currentBaseAction is nameof(Dash) or nameof(Run))
            StartNow(nameof(Walk));
        else if (Data.currentBaseAction == nameof(CrouchRun))
            StartNow(nameof(CrouchWalk));
        RaiseArms();
        if (!weapon_gun!.scopeAimTesting && Rig.isCamTarget())
        {
            isCameraSetAim = true;
            SetAim(true);
            SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_AimIn, gun!.nodeTrans);
        }

        SlotSystem slots = gun!.SlotSystem!;
        Data.isMultiScope = slots.HasMultiScope();
        Rig.targetFOV = MathHelper.GetMagnificationFov(slots.GetCurMagnification(), Rig.defaultFOV);
        Rig.SetBreathState(weapon_gun.BreatheType, weapon_gun.BreathDelay);
        aimFinishTime = MathF.Max(0.01f, weapon_gun.ScopeAimTime * slots.GetScopeTimeRate()
            * Data.GetGunProp(GameEnum.GunBuffPropType.AimSpeed, gun.getGunType()));
        aimTime = 0;
        Rig.smooth = aimSmoothing;
        who.setCameraAimingOffset(true);
        gun.PlayScopeAimAnim(aimFinishTime, who);
        AimInAir();
    }

    void FindTarget()
    {
        float range = weapon_gun!.Gundata?.AIWeaponScopeAimRange ?? 0;
        if (player.isCamTarget() && CameraManager.Instance?.lastHitter is { isDead: false } enemy && player.checkFocusTarget(enemy, range))
            return;
        GameEnum.Weapon_GunType type = gun!.getGunType();
        if (type == GameEnum.Weapon_GunType.ShotGun)
            return;
        bool heavy = type is GameEnum.Weapon_GunType.SR or GameEnum.Weapon_GunType.LMG;
        player.getCenterFocusTarget(range, heavy ? 15 : 10, true);
        if (player.FocusTarget is not null)
            player.CameraFocusChangeType(heavy ? 60 : 40, GameEnum.CameraFocusType.PlayTargetUpChest, true);
    }

    protected override void AimIn(bool isBegin)
    {
        if (isBegin)
        {
            AimOn();
            Rig.smooth = 10;
        }
        if (Data.ScopeAimmingFireImm && !isFireing && Data.Btn_Fire)
            Shoot();
        aimTime += Step;
        if (aimTime > 0.95f * aimFinishTime)
            LookThroughScope();
        if (aimTime < aimFinishTime)
            return;
        aimTime = 0;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        Rig.smooth = 10;
        Data.aimState = GameEnum.AimState.AimingFinish;
        if (!isFireing && HoldsFire)
            Shoot();
    }

    protected override void Ready(bool isBegin)
    {
        if (isBegin)
        {
            AimOn();
            LookThroughScope();
            Rig.smooth = 10;
            Data.aimState = GameEnum.AimState.AimingFinish;
        }
        FollowTarget(2);
        FireWhenReady();
    }

    /// <summary>Just before the aim is done, a full-screen scope takes the gun out of the picture.</summary>
    void LookThroughScope()
    {
        if (setAimState || !player.isCamTarget())
            return;
        setAimState = true;
        if (!gun!.IsScreenScopeGun())
            return;
        gun.SetVisible(false);
        gun.SetAim(true);
    }

    public override void Shoot()
    {
        FollowTarget(2);
        gun!.Fire();
        isFireing = true;
    }

    /// <summary>The trigger is released by the gun's own update.</summary>
    public override void StopShoot()
    {
        FollowTarget(2);
        isFireing = false;
    }

    bool Holds => (IsAiming || isBlocking) && gun is not null && weapon_gun is not null
        && (Data.Btn_Aim || Data.Btn_Fire || isFireing && !gun.canStopFire || weapon_gun.ArmTesting || gun.BurstFireKeep());

    public override void Update()
    {
        base.Update();
        if (!Holds)
        {
            StartNow(nameof(UpIdle));
            return;
        }

        isAimBlocked = Weapons.CheckforBlockedAim();
        if (isAimBlocked && Data.aimState == GameEnum.AimState.AimingFinish)
        {
            isBlocking = true;
            Data.aimState = GameEnum.AimState.AimOff;
            StopShoot();
        }
        else if (!isAimBlocked && isBlocking)
        {
            Data.aimState = GameEnum.AimState.Begin;
        }
        if (isFireing && gun!.canStopFire && (!HoldsFire || weapon_gun!.FireType == GameEnum.FireType.SEMI && !gun.onFire))
            StopShoot();
        checkState(false);
        CountHang();
    }

    public override void AimOff()
    {
        weapon_gun?.SetHandIKTarget(false);
        gun?.StopScopeAimAnim();
        ReleaseTarget();
        FaceMotion();
        Data.isScopeAiming = Data.isMultiScope = false;
        Rig.smooth = 10;
        Rig.SetBreathState(GameEnum.BreathType.None, 0);
        Rig.ResetFOV();
        Rig.ResetTargetOffsets();
        Rig.ResetLookAtPoint(true);
        if (isCameraSetAim)
        {
            SetAim(false);
            isCameraSetAim = false;
            if (gun is not null)
                SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_AimOut, gun.nodeTrans);
        }
        AnimHelper.ResetIdleAnim(player);
        FallOn();
        setAimState = false;
    }

    /// <summary>Puts the gun between the viewer's own arms, or back into the body's hand.</summary>
    public void SetAim(bool isOn)
    {
        player.SetVisible(!isOn);
        if (gun is null || weapon_gun is null)
            return;
        gun.SetVisible(true);
        if (isOn)
        {
            Weapons.HideAllWeapon();
            Node arms = Rig.m_ArmsRoot!;
            gun.nodeTrans.HangOn(arms);
            arms.LocalPosition = gun.GetAimPosOffset();
            arms.LocalRotation = SimMath.Euler(gun.GetAimRotOffset());
            arms.LocalScale = new V3(1, 1, 1);
            if (gun.IsScreenScopeGun())
            {
                if (player.isCamTarget())
                    EventCenter.sendForLua(SystemEvent.ON_AIM_ON_IMMEDIATE);
                return;
            }
        }
        else
        {
            Weapons.ShowAllWeapon();
            gun.nodeTrans.HangOn(player.bonePos?.W_Hand_R, gun.GetScale());
        }
        gun.SetAim(isOn);
    }

    /// <summary>Whoever aims as somebody begins to watch him is seen as if he had just begun to aim.</summary>
    public void onFocusNewTarget()
    {
        bool watched = player.isCamTarget();
        if (watched == isCameraSetAim || watched && !(Data.isScopeAiming && Data.currentUpLayerAction == nameof(ScopeAiming)))
            return;
        isCameraSetAim = watched;
        setAimState = false;
        SetAim(watched);
        if (Data.aimState == GameEnum.AimState.AimingFinish)
            LookThroughScope();
    }

    public override void Rotating()
    {
        if (!IsAiming || Data.aimState == GameEnum.AimState.AimOff || isBlocking)
            return;
        if (weapon_gun is { ArmTesting: true })
            player.setCameraAimingOffset(true);
        TurnBody(Data.cameraAngleH + Rig.targetLookAt.Y);
    }

    public override void executeSwichAction() => AimOff();

    public override void onRecycle()
    {
        EventCenter.eventDispatcher.removeListener(SystemEvent.UI_CAMERA_FOCUS_TARGET, focusChanged);
        if (player is not null && Rig.isCamTarget())
            SetAim(false);
        base.onRecycle();
    }
}
