namespace LastCamp.Game.Objects;

public sealed partial class MovePart
{
    /// <summary>Without a speed of its own, a move takes that of the object.</summary>
    public void InitSpeed()
    {
        if (speed == 0 && AcceleratedSpeed == 0)
            speed = obj!.moveSpeed;
    }

    /// <summary>Moves on the way it faces.</summary>
    public void StartMove()
    {
        targetDirection = forwardDirection;
        useMovePoint = true;
        extraMaxSpeed = extraSpeed;
        InitSpeed();
        isMoving = true;
    }

    /// <summary>Moves in a direction, without a goal.</summary>
    public void StartMove(V3 dir, bool useMovePoint)
    {
        targetDirection = SimMath.Normalize(Flat(dir));
        hasTarget = false;
        target = null;
        targetPos = default;
        this.useMovePoint = useMovePoint;
        BeginClock();
    }

    /// <summary>Moves to a point; with <paramref name="setDataDir"/> the data component learns of it.</summary>
    public void StartMoveTo(V3 point, bool useMovePoint, bool setDataDir)
    {
        hasTarget = true;
        targetDirection = SimMath.Normalize(Flat(point - Node.Position));
        if (setDataDir)
        {
            obj!.objData.targetPos = point;
            obj.objData.dirPos = targetDirection;
        }
        targetPos = Flat(point);
        target = null;
        this.useMovePoint = useMovePoint;
        BeginClock();
    }

    public void StartMoveToByList(List<V3>? points)
    {
        if (points is null || points.Count == 0)
            return;
        if (!ReferenceEquals(points, targetPosList))
        {
            targetPosList.Clear();
            targetPosList.AddRange(points);
        }
        startMoveToByListWithReverseList(false);
    }

    /// <summary>Shows the path for some seconds.</summary>
    public void DebugLogPathDrawLine()
    {
        LineRenderer line = new Node("Path").Add<LineRenderer>();
        (line.Points, line.Color) = ([Node.Position, .. targetPosList], new Color(0, 1, 0, 1));
        RoutineEx.Start(EndLater());

        System.Collections.IEnumerator EndLater()
        {
            yield return new Wait(10);
            line.Node.Destroy();
        }
    }

    /// <summary>Heads for the first point of the path.</summary>
    public void startMoveToByListWithReverseList(bool dispathEvent)
    {
        if (targetPosList.Count == 0)
            return;
        hasTarget = true;
        V3 goal = targetPosList[0], way = Flat(goal - Node.Position);
        targetDirection = SimMath.Normalize(way);
        targetPos = Flat(goal);
        bool there = useYspeed ? way == default : SimMath.LengthSquared(way) < ReachedSquared;
        if (there && target is null)
        {
            stopMoveChk(dispathEvent);
            return;
        }
        obj!.objData.targetPos = goal;
        obj.objData.dirPos = targetDirection;
        target = null;
        BeginClock();
        if (dispathEvent)
            obj.EventsIfAny?.send(CharEvent.Move_Step_End, false);
    }

    /// <summary>The goal is reached: on to the next point of the path, or stop.</summary>
    public void stopMoveChk(bool needEvent)
    {
        if (targetPosList.Count > 0)
        {
            targetPosList.RemoveAt(0);
            if (obj!.objData.targetPosList.Count > 0)
                obj.objData.targetPosList.RemoveAt(0);
            if (targetPosList.Count > 0)
            {
                startMoveToByListWithReverseList(true);
                return;
            }
        }
        StopMove(needEvent, true, false);
    }

    /// <summary>Follows what the owner has as its target.</summary>
    public void followMyTarget()
    {
        if (obj!.Target is { isRecycleState: false } mine)
            startFollowTarget(mine);
    }

    public void startFollowTarget(ObjBase? target)
    {
        if (target is null || target.isDead)
            return;
        StopMove(false, false, false);
        SetFollowTarget(target);
        isMoving = true;
    }

    public void SetFollowTarget(ObjBase target)
    {
        this.target = target;
        hasTarget = true;
        InitSpeed();
    }

    /// <summary>Keeps the followed object in step with the owner's target; false when there is nothing left to follow.</summary>
    public bool chkFollowTarget()
    {
        if (target is { isDead: false } && obj!.Target is { isDead: false, isRecycleState: false } mine)
        {
            target = mine;
            return true;
        }
        StopMove(false, true, false);
        return false;
    }

    public void cancelFollowTarget() => StopMove(false, true, false);

    /// <summary>Whether the goal is reached. Whoever turns at once may step over it and is put back on it.</summary>
    public void chkMove()
    {
        if (!hasTarget || targetPos == default)
            return;
        bool there;
        if (rotateSpeed == 0)
        {
            if (targetDirection != default)
                StopAtGoal();
            there = SimMath.LengthSquared(Flat(targetPos - Node.Position)) < ReachedSquared;
        }
        else
        {
            there = obj!.getDic(targetPos, 0, true, useYspeed) <= 0;
        }
        if (there && target is null)
            stopMoveChk(true);
    }

    void StopAtGoal()
    {
        V3 at = Node.Position;
        V3 put = new(
            Over(targetDirection.X, at.X, targetPos.X),
            useYspeed ? Over(targetDirection.Y, at.Y, targetPos.Y) : at.Y,
            Over(targetDirection.Z, at.Z, targetPos.Z));
        if (put != at)
            Node.Position = put;
    }

    static float Over(float way, float at, float goal) => (way > 0 && at > goal) || (way < 0 && at < goal) ? goal : at;

    void BeginClock()
    {
        moveStartTime = extraMoveStartTime = 0;
        extraMaxSpeed = extraSpeed;
        InitSpeed();
        isMoving = true;
    }
}
