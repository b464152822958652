namespace LastCamp.Game.Actions.Library;

/// <summary>Running up a wall or along it, for as long as the feet find it and the stamina lasts.</summary>
public sealed class WallRun : PlayerAction
{
    const float Reach = 1.5f;
    const int FreeFrames = 9;

    static V3 Up => new(0, 1, 0);

    int wallDir;
    int curCostTick;
    V3 startCenter;
    Hit last;
    Hit current;
    Hit front;
    Hit result;

    public WallRun() : base(Stick.Released)
    {
        isLoop = true;
        isCostStaminaAction = true;
    }

    public int WallDir => wallDir;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        Data.isMoving = true;
        wallDir = Data.WallDirection;
        SetSpeed(Data.DashSpeed);
        Mover.SetForward(Data.WallForward);
        V3 at = player.nodeTrans.Position;
        player.nodeTrans.Position = new V3(Data.WallStart.X, at.Y, Data.WallStart.Z);
        curCostTick = 0;
        if (wallDir != 0)
        {
            Mover.extraForce = Up * 0.05f;
            Mover.StartMove();
            return;
        }
        Mover.useYspeed = true;
        Mover.StartMove(Up, true);
        PlayLoop("Wall Run Up", 0.533f, speed, 0.25f, frame);
    }

    public override void Update()
    {
        base.Update();
        if (Data.StaminaCur <= 0)
        {
            Data.StaminaCur = 0;
            player.showTipsNoStamina();
            ToIdle();
            return;
        }
        if (++curCostTick > FreeFrames)
            Data.StaminaCur -= (int)MathF.Round(Data.StamCost_WallRun / 10f);
        if (!Data.isDashing && Data.dirPos == default)
        {
            ToIdle();
            return;
        }
        startCenter = player.nodeTrans.Position;
        if (!KeepsContact())
            LeapOff();
    }

    bool KeepsContact() => wallDir switch
    {
        0 => CastFront(),
        1 => CastSide(-player.nodeTrans.Right),
        _ => CastSide(player.nodeTrans.Right),
    };

    void LeapOff()
    {
        Player who = player;
        ToIdleWithoutAction(who);
        who.charData.LeapsOffWall = true;
        who.Act(nameof(Jump), [who.nodeTrans.Forward * 0.003f]);
    }

    public bool CastFront()
    {
        if (PhysicsHelper.Raycast(startCenter, player.nodeTrans.Up, out current, Rig.targetFocusHeight + 0.5f, LayerHelper.GetGroundLayerMask()))
            return false;
        V3 ahead = player.nodeTrans.Forward;
        if (!PhysicsHelper.Raycast(startCenter, ahead, out front, Reach, LayerHelper.GetWallRunLayerMask()))
            return false;
        StepOn(front);
        if (-SimMath.Dot(ahead, front.Normal) < GameHelper.m_TurnTriggerCos)
            return false;
        SetRunDirection();
        return true;
    }

    public bool CastSide(V3 direction)
    {
        last = current;
        if (!PhysicsHelper.Raycast(startCenter, direction, out current, Reach, LayerHelper.GetWallRunLayerMask()))
            return false;
        if (PhysicsHelper.Raycast(startCenter, Mover.forwardDirection, out front, 1, LayerHelper.GetGroundLayerMask()))
        {
            if (SimMath.Dot(current.Normal, front.Normal) <= GameHelper.m_IntersectionCos)
                return false;
            StepOn(front);
        }
        else
        {
            if (last.Normal == default)
                last = current;
            if (SimMath.Dot(current.Normal, last.Normal) <= GameHelper.m_IntersectionCos)
                return false;
            StepOn(current);
        }
        SetRunDirection();
        return true;
    }

    void StepOn(in Hit wall)
    {
        result = wall;
        if (!GameSettings.IsServerPort)
            player.FootstepComponent?.SetSurfaceType(wall.Collider.Surface);
    }

    public void SetRunDirection()
    {
        V3 steered = Mover.getTargetDir();
        if (wallDir == 0)
        {
            V3 up = SimMath.OnPlane(Up, result.Normal);
            if (SimMath.Dot(up, steered) <= GameHelper.m_NormalTriggerCos)
                Mover.SetTargetDir(up);
        }
        else
        {
            V3 along = SimMath.Cross(result.Normal, Up) * (wallDir == 2 ? -1 : 1);
            if (SimMath.Dot(along, steered) <= GameHelper.m_NormalTriggerCos)
                FaceAndSteer(along);
        }
        player.AssistComponet.wallInstanceId = result.Collider.Id;
    }

    void FaceAndSteer(V3 along)
    {
        Mover.SetForward(along);
        Mover.SetTargetDir(along);
    }

    /// <summary>Turns a run up the wall into one along it.</summary>
    public void ChangeDir(int dir)
    {
        wallDir = dir;
        V3 along = SimMath.Cross(-player.nodeTrans.Forward, Up) * (dir == 2 ? -1 : 1);
        Mover.useYspeed = false;
        FaceAndSteer(along);
        PlayLoop(dir == 1 ? "Wall Run Left" : "Wall Run Right", 0.533f, speed, 0.1f);
    }

    /// <summary>Letting the stick go drops off the wall.</summary>
    public override void onJoyUp(CmdEvt_Joy_Up evt)
    {
        Player who = player;
        ToIdleWithoutAction(who);
        who.GetMovePart().doNeeFall(true);
    }

    public override void executeSwichAction()
    {
        StopMove(jumpToo: false);
        Mover.faceToRotation = true;
        Data.WallDirection = 0;
        Data.WallForward = Data.WallStart = default;
        ForgetWall();
    }

    void ForgetWall() => last = current = front = result = default;

    public override void onRecycle()
    {
        ForgetWall();
        base.onRecycle();
    }
}
