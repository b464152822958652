namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Pointing a gun. <see cref="CharData.aimState"/> says how far the aim is; whoever sets it to Begin asks for a new one.
/// A gun that pokes into a wall is never aimed: the aim goes off and comes back once the way is free.
/// </summary>
public abstract class AimAction : PlayerAction
{
    protected Weapon_GunData? weapon_gun;
    protected Gun? gun;
    protected float aimTime;
    protected float hangTime;
    protected bool isAimBlocked;
    protected bool isFireing;

    protected AimAction()
    {
        actionType = GameEnum.ActionType.Guning;
        activeIK = true;
    }

    /// <summary>Turning the body at once, or easing the camera forward, as the kind of aim wants it.</summary>
    protected abstract bool EasesForward { get; }

    public abstract void AimOn();
    public abstract void AimOff();
    public abstract void Shoot();
    public abstract void StopShoot();
    public abstract void Rotating();

    /// <summary>The next logic frame pulls the trigger.</summary>
    public abstract bool ShootsNext { get; }

    protected abstract void AimIn(bool isBegin);
    protected abstract void Ready(bool isBegin);

    protected bool HoldsFire => Data.HoldsTrigger;
    protected bool WantsToFire => HoldsFire || Data.PullsTrigger;
    protected bool AssistsAim => Data.AutoAimmingHelp == 1;
    protected bool IsBot => Data.Is_AI;

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        isFireing = false;
        aimTime = hangTime = 0;
    }

    protected void TakeGun()
    {
        gun = Weapons.getActiveWeapon() as Gun;
        weapon_gun = gun?.gunD;
    }

    protected void TakeGunInHand()
    {
        if (Data.unEquipWeapon)
            Weapons.EquipWeapon();
    }

    public void checkState(bool isBegin)
    {
        Player who = player;
        CharData data = Data;
        switch (data.aimState)
        {
            case GameEnum.AimState.Null when isBegin:
            case GameEnum.AimState.Begin:
                AimOn();
                break;
            case GameEnum.AimState.Aiming:
                AimIn(isBegin);
                break;
            case GameEnum.AimState.AimingFinish:
                Ready(isBegin);
                break;
            case GameEnum.AimState.AimOff:
                AimOff();
                break;
        }
        if (data.aimState != GameEnum.AimState.Aiming)
            return;

        string? slower = data.currentBaseAction switch
        {
            nameof(Dash) or nameof(Run) => nameof(Walk),
            nameof(CrouchRun) => nameof(CrouchWalk),
            nameof(SwimmingMove) => nameof(SwimmingSlowMove),
            _ => null,
        };
        if (slower is not null)
            who.Act(slower);
    }

    protected void FireWhenReady()
    {
        if (!isFireing && HoldsFire && gun!.FireReady())
            Shoot();
    }

    protected void FreeHands()
    {
        weapon_gun!.SetHandIKTarget(true);
        if (!Data.isFreelook)
            return;
        Data.isFreelook = false;
        Rig.CloseFreelook();
    }

    protected void FaceCamera()
    {
        Mover.faceToRotation = false;
        Mover.rotateSpeed = 0;
        Data.aimState = GameEnum.AimState.Aiming;
    }

    protected void FaceMotion()
    {
        Mover.faceToRotation = true;
        Mover.rotateSpeed = Data.RotateSpeed;
        Data.aimState = GameEnum.AimState.Null;
    }

    protected void RaiseArms()
    {
        AnimHelper.PlayAimIdleAnim(player);
        Arms.Play("UpIdle", 0, 0.1f, 1, 0, 1, false, false);
    }

    /// <summary>On the ground the camera looks where the gun points; the first aims of a fall slow it down.</summary>
    protected void AimInAir()
    {
        if (!Mover.jumping)
        {
            LookAtHitpoint();
            return;
        }
        if (Mover.jumpState != GameEnum.JumpState.JumpFall)
            return;
        if (Data.AimCount <= 2)
        {
            hangTime = Data.HangShootTimeBuff / 1000f + 1;
            Mover.doNeeFall(false);
            Mover.acceleratedupPow = Mover.GravityPower * 0.2f;
        }
        Data.AimCount++;
    }

    protected void FallOn()
    {
        if (Mover.jumping && Data.AimCount <= 3)
            Mover.doNeeFall(true);
        hangTime = 0;
    }

    protected void CountHang()
    {
        if (hangTime <= 0)
            return;
        hangTime -= Step;
        if (hangTime > 0)
            return;
        hangTime = 0;
        if (Mover.jumping && Mover.jumpState == GameEnum.JumpState.JumpFall)
            Mover.doNeeFall(true);
    }

    public void LookAtHitpoint()
    {
        V3 from = Rig.Node.Position;
        V3 ahead = Rig.Node.Forward;
        float reach = weapon_gun!.DamageDisRange is [.., var last] ? last : 0;
        // Each device shows its own player ahead of where the others see him: whoever is steered elsewhere looks past bodies and doors.
        int seen = LayerHelper.GetAimLayerMask(withBodies: !GameSettings.isMultiplayer || Data.IsPlayedHere);
        if (!DamageHelper.GetHitPoint(from, ahead, reach, player, -1, seen, out Hit hit))
            Rig.SetLookAtPoint(from + ahead * reach, EasesForward);
        else if (SimMath.Distance(hit.Point, player.GetEyebrowsPos()) > 1.2f)
            Rig.SetLookAtPoint(hit.Point, EasesForward);
    }

    /// <summary>Lets the camera follow the enemy under the crosshair while shots fall, where the person wants that help.</summary>
    protected void FollowTarget(float pace)
    {
        if (AssistsAim && Data.isMyPlayer)
            player.CameraFocusChangeType(pace, GameEnum.CameraFocusType.PlayTargetAimmingFollow, false);
        else
            ReleaseTarget();
    }

    protected void ReleaseTarget()
    {
        if (IsBot || !AssistsAim || Rig.cameraFocusType == GameEnum.CameraFocusType.Null)
            return;
        player.CameraFocusChangeType(2.5f, GameEnum.CameraFocusType.Null, false);
        player.FocusTarget = null;
    }

    protected void TurnBody(float yaw)
    {
        player.nodeTrans.Rotation = SimMath.Euler(0, yaw, 0);
        player.ChangeBodyRotateImm();
    }

    public override void LateUpdate() => Rotating();

    public override void onRecycle()
    {
        gun = null;
        weapon_gun = null;
        base.onRecycle();
    }
}
