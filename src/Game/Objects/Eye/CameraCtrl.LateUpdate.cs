namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    readonly Hit[] sphereInfo = new Hit[10];
    readonly Collider[] near = new Collider[1];
    V3 cameraPos, focusPos, statePos, stateForward;

    /// <summary>What the rig was last placed by.</summary>
    Gaze placed;

    /// <summary>1 while the rig looks over the right shoulder, -1 over the left one, and on its way between them what lies between.</summary>
    float side = 1;

    /// <summary>A gun before the eye stays there.</summary>
    bool MeetsWalls => !IsScopeAiming;

    /// <summary>How far beside the head the rig goes. Whoever fires has it turn about another point, which is farther out.</summary>
    float Shoulder => smoothPivotOffset.X + smoothCamOffset.X;

    /// <summary>What the rig's place follows from, apart from the body that carries it.</summary>
    Gaze Now => new(
        new V2(angleH, angleV), new V2(freeAngleH, freeAngleV), targetLookAt,
        smoothPivotOffset, Carried(), swayOffset + landingOffset + breathOffset + easeFrom * easeLeft, currentRollAngle);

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
        side = SimMath.MoveTowards(side, BetterSide(), ShoulderPace * Step);
        Place(after = Now);
    }

    /// <summary>Puts the rig where this gaze has it; true when a wall stopped it on the way.</summary>
    bool Place(in Gaze gaze)
    {
        placed = gaze;
        Q turn = CameraTurn(gaze);
        cameraPos = target!.Position + SimMath.Euler(0, gaze.Turn.X, 0) * gaze.Pivot + turn * gaze.Offset + gaze.Sway;
        focusPos = Focus();
        bool stopped = MeetsWalls && StopAtWall(turn * V3.UnitZ);
        Node.SetLocal(cameraPos, Look(turn, gaze.LookAt));
        return stopped;
    }

    /// <summary>Where commands have turned the rig. It follows as the next frame begins.</summary>
    internal V3 Ahead => Look(CameraTurn(Now), targetLookAt) * V3.UnitZ;

    static Q Look(Q turn, V3 aside) => aside == default ? turn : SimMath.Euler(SimMath.ReadEuler(turn) + aside);

    Q CameraTurn(in Gaze gaze) =>
        SimMath.Euler(Math.Clamp(-gaze.Turn.Y - gaze.Free.Y, targetMinVerticalAngle, targetMaxVerticalAngle), gaze.Turn.X + gaze.Free.X, 0);

    /// <summary>The point on the body that the rig looks past.</summary>
    V3 Focus()
    {
        bool rolls = targetCharacter is { charData.currentBaseAction: GameEnum.ActionLabel.DoubleJump };
        return target!.Position + new V3(0, rolls ? targetCharacter!.charData.Radius : targetFocusHeight - 0.1f, 0);
    }

    /// <summary>Where the rig is carried: over a shoulder. Between the two it passes above the head, never behind it.</summary>
    V3 Carried()
    {
        const float Lift = 0.7f;
        return smoothCamOffset + new V3(side - 1, Lift * MathF.Sqrt(1 - side * side), 0) * MathF.Max(0, Shoulder);
    }

    /// <summary>
    /// The left shoulder where a wall leaves clearly less room over the right one, beside the head or behind it. Where neither has room enough, the
    /// rig stays as far aside as it can, and higher.
    /// </summary>
    float BetterSide()
    {
        const float Room = 0.5f, Touch = 0.01f, BehindCounts = 0.2f, Leaves = 0.3f, Returns = 0.1f;
        float shoulder = Shoulder;
        if (!MeetsWalls || shoulder <= 0)
            return 1;
        Q turn = CameraTurn(Now);
        V3 head = Focus(), back = turn * new V3(0, 0, smoothCamOffset.Z);
        V3 room = new V3(shoulder + Room, 0, MathF.Abs(smoothCamOffset.Z) / 2) + new V3(CollisionRadius + Touch);
        // Mostly there is nothing near.
        if (Physics.BoxAll(head + back / 2, room, turn, near, LayerHelper.GetCameraLayerMask()) == 0)
            return 1;
        (float right, float rightRoom) = Try(1);
        (float left, float leftRoom) = Try(-1);
        return leftRoom - rightRoom > (side < 0 ? Returns : Leaves) ? -left : right;

        (float Share, float Room) Try(int way)
        {
            float beside = SimMath.Distance(head, Reach(head, head + turn * new V3(way * (shoulder + Room), 0, 0))), share = MathF.Min(1, beside / shoulder);
            V3 place = head + turn * new V3(way * share * shoulder, 0, 0);
            return (share, beside + BehindCounts * SimMath.Distance(place, Reach(place, place + back)));
        }
    }

    /// <summary>
    /// Brings the rig round a wall, each time as far as its sphere has room: beside the head first, and from there back along the line of sight.
    /// So a wall behind only shortens the distance. False when the way is clear.
    /// </summary>
    bool StopAtWall(V3 ahead)
    {
        if (!Touches(focusPos, cameraPos, out Hit hit))
            return false;
        if (hit.Distance == 0 && ComeDown() && !Touches(focusPos, cameraPos, out hit))
            return false;
        V3 back = ahead * SimMath.Dot(cameraPos - focusPos, ahead), beside = Reach(focusPos, cameraPos - back);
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

    /// <summary>
    /// The nearest thing on a way that one can't see past. Triggers and the map's invisible borders are none, nor are posts and beams, unless
    /// the way ends in them.
    /// </summary>
    bool Touches(V3 from, V3 to, out Hit hit)
    {
        hit = default;
        V3 way = to - from;
        float length = SimMath.Length(way);
        int ground = LayerHelper.GetCameraLayerMask();
        if (length <= 0.01f || !Physics.Capsule(from, to, CollisionRadius, ground))
            return false;
        int count = Physics.SphereAll(from, CollisionRadius, way, sphereInfo, length, ground);
        for (int i = 0; i < count; i++)
        {
            hit = sphereInfo[i];
            if (!hit.Collider.IsTrigger && (length - hit.Distance < Thin + 2 * CollisionRadius || !IsThin(hit.Collider)))
                return true;
        }
        return false;
    }

    static bool IsThin(Collider thing)
    {
        V3 size = thing is BoxCollider box ? box.Size * box.Node.WorldScale : thing.Bounds.Half * 2;
        // The middle one of its three sizes.
        return Math.Clamp(size.X, MathF.Min(size.Y, size.Z), MathF.Max(size.Y, size.Z)) < Thin;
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
