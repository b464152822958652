namespace LastCamp.Game.Actions.Library;

/// <summary>A person's own way down: steered by stick and camera, the parachute opens by itself near the ground.</summary>
public sealed class Parachuting : SkyDiveAction
{
    const int SpeedRow = 20;
    const int PaceRow = 21;
    const int FramesBeforeLanding = 50;

    readonly float maxX = 15;
    readonly float minY = -5;
    readonly float minFallingSpeed = 20;
    readonly float maxFallingSpeed = 30;
    readonly float groundFallingSpeed = 10;
    readonly float glideSpeedRight = 10;
    readonly float glideSpeedDown = 15;
    readonly float minGlideSpeedForward = 10;
    readonly float maxGlideSpeedForward = 40;
    readonly float heightToFall = 3;
    readonly float heightToParachute = 16;
    readonly float heightRecover = 21;
    readonly float fallHeight = 100;
    readonly float limitCameraRotX;
    readonly float fallingLerpPower = 20;
    readonly float glideLerpPower = 40;
    readonly float rotateSmooth = 10;
    readonly float landingLerpPower = 10;

    float currentFallingSpeed;
    float currentGlideSpeedForward;
    float currentGlideSpeedRight;
    float currentGlideSpeedDown;
    float currentFallHeight;
    float deltaX;
    float deltaY;
    V3 moveOffset;
    V3 moveForward;

    /// <summary>Opened so low that only the touch of the ground ends the flight.</summary>
    bool e_StopMode;

    public Parachuting()
    {
        if (ExcelData.BattleConfig.TryGetValue(SpeedRow, out ExcelData.BattleConfigItem? speeds) && speeds.Para.Length >= 7)
        {
            minFallingSpeed = speeds.Para[0];
            maxFallingSpeed = speeds.Para[1];
            groundFallingSpeed = speeds.Para[2];
            glideSpeedRight = speeds.Para[3];
            glideSpeedDown = speeds.Para[4];
            minGlideSpeedForward = speeds.Para[5];
            maxGlideSpeedForward = speeds.Para[6];
        }
        if (ExcelData.BattleConfig.TryGetValue(PaceRow, out ExcelData.BattleConfigItem? paces) && paces.Para.Length >= 3)
        {
            fallingLerpPower = paces.Para[0];
            glideLerpPower = paces.Para[1];
            landingLerpPower = paces.Para[2];
        }
    }

    /// <summary>How far the fall still goes before the ground is looked for.</summary>
    public float CurrentFallHeight => currentFallHeight;

    /// <summary>Under the open parachute, how many metres are left until he lands.</summary>
    public float MetresLeft { get; private set; }

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        e_StopMode = false;
        Data.isParachuteMode = false;
        deltaX = deltaY = 0;
        moveOffset = default;
        currentFallingSpeed = maxFallingSpeed;
        currentGlideSpeedForward = currentGlideSpeedRight = currentGlideSpeedDown = 0;
        currentFallHeight = fallHeight;
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        fallFrame = ObjManager.CurrRenderFrameId;
        bool watched = player.isCamTarget();
        if (watched)
            EventCenter.sendForNativeLua(SystemEvent.ON_AIR_STATE, true);
        if (player.GetSkillPart().LastBaseActionName == nameof(ParachutingFollow))
        {
            GoOnFromLeader();
            SwitchParachuteMode(frame);
            return;
        }

        LeaveGround();
        SwitchParachuteMode(frame);
        if (!Data.JumpedByKey && Sky?.Ship is { } ship)
            Data.cameraAngleH = Rig.angleH = ship.Node.Euler.Y - 180;
        if (watched)
        {
            if (Data.FallsBelowShip)
            {
                CameraEffectManager.Blink(Data.BlinkSeconds);
                SoundManager.PlayVoice(Data.charId, CharacterVoice.Revive, null);
            }
            SoundManager.Play(Data.FallsBelowShip ? 47 : 27);
        }
        player.nodeTrans.Rotation = SimMath.Euler(0, Data.cameraAngleH, 0);
    }

    /// <summary>Whoever breaks off a follow falls on as the leader does.</summary>
    void GoOnFromLeader()
    {
        if (ObjManager.Instance.GetCaptain(Data.PvpId) is not { } leader)
        {
            DebugLog.LogError("The leader of the jump is no longer there");
            return;
        }
        if (leader.GetSkillPart().currentBaseAction is not Parachuting dive)
        {
            // He stands already.
            DebugLog.Log("The leader of the jump isn't falling any more:", Data.currentBaseAction);
            return;
        }
        Data.isParachuteMode = looksUp = leader.charData.isParachuteMode;
        e_StopMode = dive.e_StopMode;
        currentFallingSpeed = dive.currentFallingSpeed;
        currentGlideSpeedForward = dive.currentGlideSpeedForward;
        currentGlideSpeedRight = dive.currentGlideSpeedRight;
        currentGlideSpeedDown = dive.currentGlideSpeedDown;
        currentFallHeight = dive.currentFallHeight;
    }

    /// <summary>Shows whether the parachute is open.</summary>
    public void SwitchParachuteMode(int frame)
    {
        if (GameSettings.IsServerPort)
            return;
        ShowMode(Data.isParachuteMode, frame);
        if (Data.isParachuteMode)
            Data.lastAISeekPlayerFrame = ObjManager.CurrRenderFrameId;
    }

    void SetMode(bool isOpen)
    {
        looksUp = isOpen;
        Data.isParachuteMode = isOpen;
        SwitchParachuteMode(0);
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        player.nodeTrans.Rotation = SimMath.Euler(0, Data.cameraAngleH, 0);
        UpdatePosition(!IsFlownHere(player));
    }

    /// <summary>The body leans into its glide.</summary>
    public override void Show(float seconds)
    {
        if (HasLanded)
            return;
        Node? view = player.viewNode?.trans;
        if (!view)
            return;
        if (Data.isParachuteMode)
        {
            view!.LocalRotation = Q.Identity;
            return;
        }

        Q tilt = Q.Identity;
        if (Data.JoyAngle == 0)
        {
            Animator? animator = Body.GetAnimator();
            if (animator)
                animator!.Set(AnimatorParameter.PosY, 0, 0.1f, seconds);
        }
        else
        {
            float pitch = deltaY > 0 ? deltaY * minY + MathF.Max(limitCameraRotX, -Rig.angleV) : 0;
            float pace = SimMath.Clamp01((currentGlideSpeedDown + (currentGlideSpeedForward - minGlideSpeedForward) * 0.9f
                + MathF.Abs(currentGlideSpeedRight)) / (maxGlideSpeedForward - minGlideSpeedForward));
            float yaw = maxX * deltaX;
            tilt = SimMath.Euler(pitch, yaw, (3 - 2.5f * pace) * yaw);
            ShowFloat(AnimatorParameter.PosY, pace);
        }
        view!.LocalRotation = SimMath.Slerp(view.LocalRotation, tilt, SimMath.Clamp01(rotateSmooth * seconds));
    }

    /// <summary>One logic frame of the flight. A character flown elsewhere only looks for its landing.</summary>
    public void UpdatePosition(bool isNetObj)
    {
        if (isNetObj && player.getVisGounded() && ObjManager.CurrRenderFrameId - fallFrame >= FramesBeforeLanding)
        {
            Land();
            return;
        }
        Glide();
        if (Data.isParachuteMode)
            Sink(isNetObj);
        else
            Fall(isNetObj);
    }

    static void Settle(ref float value, float to, float rate) => value = SimMath.MoveTowards(value, to, rate * Step);

    void Glide()
    {
        bool isOpen = Data.isParachuteMode;
        currentGlideSpeedDown = 0;
        Rig.targetCamOffset = isOpen ? Data.parachutingLandCamOffset : Data.parachutingCamOffset;
        if (isOpen)
            Settle(ref currentFallingSpeed, groundFallingSpeed, landingLerpPower);
        else
            Settle(ref currentFallingSpeed, minFallingSpeed, fallingLerpPower);
        moveOffset = new V3(0, -currentFallingSpeed, 0);

        bool steers = Data.JoyAngle != 0;
        if (steers)
            GlideSideways();
        if (steers && deltaY > 0 && !isOpen)
        {
            Dive();
        }
        else
        {
            Settle(ref currentGlideSpeedForward, minGlideSpeedForward, glideLerpPower);
            moveForward = player.nodeTrans.Forward;
        }
        moveOffset = (moveOffset + moveForward * (currentGlideSpeedForward + currentGlideSpeedDown)) * Step;
    }

    void GlideSideways()
    {
        deltaX = Data.isDashing ? 0 : Data.GetRealInputX();
        deltaY = Data.isDashing ? 1 : Data.GetRealInputY();
        if (deltaX > 0.1f)
            Settle(ref currentGlideSpeedRight, glideSpeedRight, glideLerpPower);
        else if (deltaX < -0.1f)
            Settle(ref currentGlideSpeedRight, -glideSpeedRight, glideLerpPower);
        else
            currentGlideSpeedRight = 0;
        moveOffset += player.nodeTrans.Right * currentGlideSpeedRight;
    }

    /// <summary>Looking down makes a dive faster; it never goes up.</summary>
    void Dive()
    {
        Settle(ref currentGlideSpeedForward, maxGlideSpeedForward, glideLerpPower);
        float down = -Data.cameraAngleV;
        if (limitCameraRotX <= down)
        {
            float t = (down - limitCameraRotX) / (Rig.targetMaxVerticalAngle - limitCameraRotX) - 1;
            currentGlideSpeedDown = glideSpeedDown * (1 + t * t * t);
        }
        moveForward = SimMath.Euler(down, Data.cameraAngleH, 0) * new V3(0, 0, 1);
        if (moveForward.Y > 0)
            moveForward = SimMath.Normalize(moveForward with { Y = 0 });
        Rig.targetCamOffset = Data.parachutingFastCamOffset;
    }

    /// <summary>How long he sinks so far, in frames.</summary>
    public float FramesFor(float metres) => metres / (currentFallingSpeed * Step);

    void Sink(bool isNetObj)
    {
        if (!isNetObj)
            player.OnMove(moveOffset, false);
        Hit ground = default;
        bool stands = (player.moveflags & MoveFlags.Below) != 0;
        if (!stands && !PhysicsHelper.Raycast(OverHead, new V3(0, -1, 0), out ground, heightRecover, LayerHelper.GetParachutingLayerMask()))
        {
            e_StopMode = false;
            SetMode(false);
            return;
        }
        MetresLeft = stands ? 0 : player.nodeTrans.Position.Y - ground.Point.Y - heightToFall;
        LookUp(FramesFor(MetresLeft));
        if (stands || (!e_StopMode && MetresLeft < 0))
            Land();
    }

    void Fall(bool isNetObj)
    {
        currentFallHeight += moveOffset.Y;
        if (isNetObj)
            return;
        if (currentFallHeight > 0 && !Data.FallsBelowShip)
        {
            player.OnMove(moveOffset, false);
            return;
        }
        Ray down = new(OverHead, new V3(0, -1, 0));
        float reach = heightToParachute + MathF.Abs(moveOffset.Y);
        if (!PhysicsHelper.SphereCast(down, player.characterController!.Radius, out Hit ground, reach, LayerHelper.GetParachutingLayerMask()))
        {
            player.OnMove(moveOffset, false);
            return;
        }
        e_StopMode |= player.nodeTrans.Position.Y + moveOffset.Y - ground.Point.Y < heightToParachute * 0.5f;
        SetMode(true);
    }

    public override void OnReconnect() => Data.FallsBelowShip = true;

    public override void executeSwichAction()
    {
        RecycleEffects();
        BackToGround();
        Data.JumpedByKey = Data.FallsBelowShip = Data.isParachuteMode = false;
        Data.BlinkSeconds = 0;
        if (!player.isCamTarget())
            return;
        EventCenter.sendForNativeLua(SystemEvent.ON_AIR_STATE, false);
        if (!Data.IsRevive())
            ClearSky();
    }
}
