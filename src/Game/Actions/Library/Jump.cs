namespace LastCamp.Game.Actions.Library;

/// <summary>The first jump, the fall off an edge, the throw of a board, and the leap that ends a wall run, a ladder or a pull.</summary>
public sealed class Jump : JumpAction
{
    int beginFrame;
    bool forbidMove;

    /// <summary>The weapon goes onto the back for the leap off a wall.</summary>
    bool LeavesWall => Data.LeapsOffWall && !Data.isScopeAiming;

    public override void onGet()
    {
        beginFrame = 0;
        base.onGet();
    }

    /// <summary>A vector as argument throws the player that way, and the stick does nothing until the landing.</summary>
    public override void GotoFrame(int frame, ActionParams args)
    {
        beginFrame = frame;
        currentFrame = frame;
        if (Data.IsThrown)
            StopMove(jumpToo: false);
        forbidMove = args.Count > 0;
        if (forbidMove)
            movePart.extraForce = args[0].Vector;
        Data.isFallAction = false;
        player.checkTargetCamOffset();

        if (frame < 1 && movePart.jumping)
        {
            if (movePart.jumpState == GameEnum.JumpState.JumpOnGround)
            {
                onJumpToGround();
                return;
            }
            if (movePart.jumpState == GameEnum.JumpState.JumpFall)
            {
                Data.isFallAction = true;
                onJumpFall();
                return;
            }
        }
        if (frame == 0)
        {
            Data.StaminaCur -= Data.StamCost_Jump;
            Data.AimCount = 0;
        }
        onBeginJump(frame);
    }

    public void onBeginJump(int frame)
    {
        SetAirSpeed();
        float gravity = frame < 1 ? Data.GravityPower : movePart.GravityPower;
        if (LeavesWall)
        {
            Weapons.UnEquipWeapon();
            StopMove(jumpToo: false);
            gravity = movePart.GravityPower * 1.8f;
        }
        Leap(frame < 1 || Data.LeapPower == 0 ? Data.jumpPower : Data.LeapPower, gravity);

        if (player.NeedToMove && !Data.IsThrown)
        {
            if (movePart.isMoving)
                movePart.SetTargetDir(Data.dirPos);
            else
                player.StartMove();
            Data.isMoving = true;
        }
        if (Data.StamCost_Jump == 0)
            BlurView();
        onBeginJumpAni();
        SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_Jump, player.GetAudioGameObj());
    }

    public override void onBeginJumpAni()
    {
        lastAimState = Data.aimState;
        if (IsAiming)
        {
            Rig.ResetLookAtPos();
            PlaceAimCamera(camArmingOffset);
            return;
        }
        Rig.targetPivotOffset = Data.beginJumpPivotOffset;
        Rig.smooth = 5;
        if (Data.LeapsOffWall)
            PlayOnce("Wall_Vertical_Exit", 0.567f, speed, 0.15f);
        else
            PlayOnce("JumpRise", 0.4f, speed, 0.15f);
    }

    public override void onJumpFall()
    {
        if (LeavesWall)
            Weapons.EquipWeapon();
        lastAimState = Data.aimState;
        if (IsAiming)
        {
            PlaceAimCamera(camFallArmingOffset);
            return;
        }
        Rig.targetPivotOffset = Data.beginFallPivotOffset;
        if (!Data.LeapsOffWall || Body.isFinish())
            PlayOnce("JumpFall", 0.3f, speed, 0.2f);
    }

    public override void onJumpToGround()
    {
        movePart.extraForce = default;
        if (player.GetSkillPart().LastBaseActionName is nameof(Parachuting) or nameof(ParachutingFollow))
            FaceMotion();
        Touch();
        if (beginFrame > 0 && Data.Is_AI)
        {
            DebugLog.Log("A bot landed late:", Data.PvpId);
            player.GetEvent().send(CharEvent.Move_End);
            if (isRecycleState)
                return;
        }
        GoOn("JumpGround", 0.15f, 1, 0.15f, 1, 1);
    }

    /// <summary>The next step goes down.</summary>
    protected override void HitCeiling() => movePart.upPow = 0;

    public override void Show(float seconds) => ShowMovePoint();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        if (!forbidMove)
            base.onJoyMove(evt);
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt)
    {
        if (!forbidMove)
            base.onJoyUp(evt);
    }

    public override void executeSwichAction()
    {
        Data.LeapPower = 0;
        if (LeavesWall && Data.unEquipWeapon)
            Weapons.EquipWeapon();
        Data.LeapsOffWall = Data.isMoving = false;
        // A hook that flies by now notes in the same place that it holds.
        if (Data is not { currentUpLayerAction: nameof(UseGrapple), HookFlies: true })
            Data.IsThrown = false;
        if (!IsAiming)
        {
            Rig.ResetTargetOffsets();
            Rig.smooth = 10;
        }
        else if (Weapons.hasActiveGun())
        {
            PlaceAimCamera(default);
        }
    }
}
