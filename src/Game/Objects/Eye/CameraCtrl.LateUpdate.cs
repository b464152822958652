namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    readonly Hit[] sphereInfo = new Hit[10];
    V3 cameraPos, focusPos, statePos, stateForward;

    /// <summary>What the rig was last placed by.</summary>
    Gaze placed;

    /// <summary>A gun before the eye stays there; and the air ship flies through the invisible borders of the map, which would throw the view onto it.</summary>
    bool MeetsWalls => !IsScopeAiming && targetCharacter?.GetCurStateID() != GameEnum.CharState.Char_AirShip;

    /// <summary>What the rig's place follows from, apart from the body that carries it.</summary>
    Gaze Now => new(
        new V2(angleH, angleV), new V2(freeAngleH, freeAngleV), targetLookAt,
        smoothPivotOffset, smoothCamOffset, swayOffset + landingOffset + breathOffset + easeFrom * easeLeft, currentRollAngle);

    /// <summary>A logic frame begins: the rig looks where commands have turned it since the last one, and shots go there.</summary>
    public void BeginFrame()
    {
        if (!target)
            return;
        before = Now;
        if (before != placed)
            Place(before);
    }

    /// <summary>Moves angles and offsets on by a logic frame, and the rig with them. Whether anybody looks through it makes no difference.</summary>
    public void doLateUpdate()
    {
        if (!target)
            return;
        doCameraFocus();
        SetFreelookAngle();
        OnRecoilHandler();
        MotionAnimation();
        smoothPivotOffset = SimMath.Lerp(smoothPivotOffset, targetPivotOffset, smooth * Step);
        smoothCamOffset = SimMath.Lerp(smoothCamOffset, targetCamOffset, smooth * Step);
        easeLeft = MathF.Max(0, easeLeft - smooth * Step / LongestEase);
        Place(after = Now);
    }

    /// <summary>Puts the rig where this gaze has it; true when a wall stopped it on the way.</summary>
    bool Place(in Gaze gaze)
    {
        placed = gaze;
        Q turn = CameraTurn(gaze);
        V3 feet = target!.Position;
        cameraPos = feet + SimMath.Euler(0, gaze.Turn.X, 0) * gaze.Pivot + turn * gaze.Offset + gaze.Sway;
        if (targetCharacter is { } c)
            focusPos = feet + new V3(0, c.charData.currentBaseAction == GameEnum.ActionLabel.DoubleJump ? c.charData.Radius : targetFocusHeight - 0.1f, 0);
        bool stopped = MeetsWalls && StopAtWall(turn * V3.UnitZ, turn * V3.UnitY);
        Node.SetLocal(cameraPos, gaze.LookAt == default ? turn : SimMath.Euler(SimMath.ReadEuler(turn) + gaze.LookAt));
        return stopped;
    }

    Q CameraTurn(in Gaze gaze) =>
        SimMath.Euler(Math.Clamp(-gaze.Turn.Y - gaze.Free.Y, targetMinVerticalAngle, targetMaxVerticalAngle), gaze.Turn.X + gaze.Free.X, 0);

    /// <summary>
    /// Brings the rig round a wall, each time as far as its sphere has room: beside the head first, and from there back along the line of sight.
    /// So a wall behind only shortens the distance. Where one leaves no room beside the head, the rig looks over it. False when the way is clear.
    /// </summary>
    bool StopAtWall(V3 ahead, V3 up)
    {
        const float Lift = 0.7f;
        if (!Touches(focusPos, cameraPos, out Hit hit))
            return false;
        if (hit.Distance == 0 && ComeDown() && !Touches(focusPos, cameraPos, out hit))
            return false;
        V3 back = ahead * SimMath.Dot(cameraPos - focusPos, ahead), wanted = cameraPos - back;
        V3 beside = Reach(focusPos, wanted);
        beside = Reach(beside, beside + up * (SimMath.Distance(beside, wanted) * Lift));
        cameraPos = Reach(beside, beside + back);
        return true;
    }

    /// <summary>How far the rig's sphere comes on a way. It ends a little off the wall, so that it can go on along it.</summary>
    V3 Reach(V3 from, V3 to)
    {
        const float Gap = 0.005f;
        if (!Touches(from, to, out Hit hit))
            return to;
        V3 way = to - from;
        return hit.Distance == 0 ? from : MathHelper.GetSphereHitCenterPoint(hit, CollisionRadius, from, way / SimMath.Length(way)) + hit.Normal * Gap;
    }

    /// <summary>Lowers the rig until its sphere has room below the ceiling that the head nearly touches; false when something else is in its way.</summary>
    bool ComeDown()
    {
        const float Gap = 0.01f;
        V3 belt = SimMath.Lerp(target!.Position, focusPos, 0.5f);
        if (!Touches(belt, focusPos, out Hit ceiling) || ceiling.Distance == 0)
            return false;
        V3 lower = new(0, belt.Y + ceiling.Distance - Gap - focusPos.Y, 0);
        (focusPos, cameraPos) = (focusPos + lower, cameraPos + lower);
        return true;
    }

    /// <summary>The nearest thing on a way that is no trigger: those must not hide the wall behind them.</summary>
    bool Touches(V3 from, V3 to, out Hit hit)
    {
        hit = default;
        V3 way = to - from;
        float length = SimMath.Length(way);
        int ground = LayerHelper.GetGroundLayerMask();
        if (length <= 0.01f || !Physics.Capsule(from, to, CollisionRadius, ground))
            return false;
        int count = Physics.SphereAll(from, CollisionRadius, way, sphereInfo, length, ground);
        for (int i = 0; i < count; i++)
        {
            hit = sphereInfo[i];
            if (!hit.Collider.IsTrigger)
                return true;
        }
        return false;
    }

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
}
