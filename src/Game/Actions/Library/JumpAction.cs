namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Being in the air: hands the arc to the movement part and answers its phases with clips, camera and a successor.
/// </summary>
public abstract class JumpAction : PlayerAction
{
    /// <summary>The farthest a body rises or falls in one logic frame.</summary>
    public const float MaxUpSpeed = 5;

    readonly DynamicDelegate.Callback falls;
    readonly DynamicDelegate.Callback lands;
    readonly DynamicDelegate.Callback<MoveFlags> collides;

    protected V3 camArmingOffset = new(0, 0.6f, -0.8f);
    protected V3 camFallArmingOffset = new(0, 0.6f, -0.8f);
    protected MovePart movePart = null!;
    protected GameEnum.AimState lastAimState;

    protected JumpAction() : base(Stick.Both)
    {
        isCostStaminaAction = true;
        falls = onJumpFall;
        lands = onJumpToGround;
        collides = onJumpCollided;
    }

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        movePart = owner.GetMovePart();
        EventDispatcher bus = owner.GetEvent();
        bus.addListener(CharEvent.Jump_Fall, falls);
        bus.addListener(CharEvent.Jump_To_Ground, lands);
        bus.addListener(CharEvent.Move_Collide, collides);
    }

    public override void onRecycle()
    {
        if (obj is not null)
        {
            EventDispatcher bus = obj.GetEvent();
            bus.removeListener(CharEvent.Jump_Fall, falls);
            bus.removeListener(CharEvent.Jump_To_Ground, lands);
            bus.removeListener(CharEvent.Move_Collide, collides);
        }
        movePart = null!;
        base.onRecycle();
    }

    public abstract void onBeginJumpAni();
    public abstract void onJumpFall();
    public abstract void onJumpToGround();
    protected abstract void HitCeiling();

    /// <summary>Redoes the picture of the present phase when an aim began or ended in the air.</summary>
    public override void Update()
    {
        base.Update();
        if (Data.aimState == lastAimState)
            return;
        switch (movePart.jumpState)
        {
            case GameEnum.JumpState.JumpOnGround:
                onJumpToGround();
                break;
            case GameEnum.JumpState.JumpRise:
                onBeginJumpAni();
                break;
            default:
                onJumpFall();
                break;
        }
    }

    protected void SetAirSpeed() =>
        SetSpeed((Data.isDashing ? player.GetDashSpeed() : player.GetRunSpeed()) * Data.jumpMoveSpeedRate);

    protected void Leap(float power, float gravity)
    {
        movePart.acceleratedupPow = speed * speed * gravity;
        movePart.upPow = power * speed;
        movePart.ZeroUpStop = false;
        movePart.useWeightPower = false;
        movePart.accDownPowUseGravityPower = true;
        movePart.MaxUpSpeed = MaxUpSpeed;
        movePart.Jump();
    }

    /// <summary>Where the camera sits while somebody aims in the air; a shotgun leaves it alone.</summary>
    protected void PlaceAimCamera(V3 withoutGun)
    {
        Gun? gun = Weapons.getActiveGun();
        if (gun is null)
            Rig.targetCamOffset = withoutGun;
        else if (gun.getGunType() != GameEnum.Weapon_GunType.ShotGun)
            Rig.targetCamOffset = Data.isScopeAiming ? Data.scopeAimCamOffset : Data.aimCamOffset;
    }

    protected void FaceMotion()
    {
        movePart.faceToRotation = true;
        player.ChangeBodyRotateImm();
        player.StopSyncRot = false;
    }

    protected void Touch()
    {
        Weapons.getActiveGun()?.OnJumpGroundHandler();
        lastAimState = Data.aimState;
        Rig.JumpToGround();
        Data.AimCount = 0;
    }

    /// <summary>Runs on or stands still, with the landing clip in front unless somebody aims.</summary>
    protected void GoOn(string clip, float dashBlend, float dashRate, float runBlend, float runRate, float standRate)
    {
        bool moves = player.NeedToMove;
        Data.isMoving = moves;
        if (!moves && !IsAiming)
            Start(nameof(Stand), [clip, 0.733f, speed * standRate]);
        else if (!moves)
            Start(nameof(Stand));
        else if (IsAiming)
            Start(nameof(Walk));
        else if (Data.isDashing)
            Start(nameof(Dash), [Data.dirPos, dashBlend, clip, 0.15f, speed * dashRate]);
        else
            Start(nameof(Run), [Data.dirPos, runBlend, clip, 0.15f, speed * runRate]);
    }

    public void onJumpCollided(MoveFlags flags)
    {
        if ((flags & MoveFlags.Above) == 0)
            return;
        V3 at = player.nodeTrans.Position;
        if (PhysicsHelper.Raycast(at, new V3(0, 1, 0), out _, 4, LayerHelper.GetGroundLayerMask()))
            HitCeiling();
        else
            player.nodeTrans.Position = at + new V3(0, 0.05f, 0);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        player.MoveByEvt(evt);
        Data.isMoving = true;
        player.checkTargetCamOffset();
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt)
    {
        StopMove(jumpToo: false);
        player.checkTargetCamOffset();
    }
}
