namespace LastCamp.Game.Objects;

public partial class Character
{
    const float NearEnough = 5;
    const float TurnRoom = 0.3f, Lane = 0.6f, LaneHeight = 0.5f, Open = 6;
    const int Lanes = 4;

    readonly List<V3> tarList = [];
    V3 findendPoint, findPathDirPos;
    bool fullPathFind, findPathAddEndPoint, wantsDash;

    /// <summary>There is somewhere to go: a stick direction, a path or a point.</summary>
    public bool NeedToMove => charData.dirPos != default || charData.targetPosList.Count > 0 || charData.targetPos != default;

    public void NavPathFind(V3 endPoint, bool fullPathFind, bool findPathAddEndPoint)
    {
        findendPoint = endPoint;
        this.fullPathFind = fullPathFind;
        this.findPathAddEndPoint = findPathAddEndPoint;
        charData.isfindingPath = true;
        doFindPath();
    }

    /// <summary>Looks for the way asked for, once the character stands on the ground.</summary>
    public void doFindPath()
    {
        if (!charData.isfindingPath || GetMovePart().IsJumping())
            return;
        tarList.Clear();
        NavMeshSceneInstance.FindWay(tarList, nodeTrans.Position, findendPoint, fullPathFind, fullPathFind ? 10 : 5, true,
            fullPathFind ? 100 : 10, findPathAddEndPoint);
        charData.isfindingPath = false;
        TurnWide();
        if (tarList.Count == 0)
        {
            GetEvent().send(CharEvent.Char_KA_ZHU);
            return;
        }
        V3 last = tarList[^1];
        if (SimMath.Distance(last, findendPoint) > NearEnough)
        {
            V3 rest = findendPoint - last;
            findPathDirPos = SimMath.Normalize(new V3(rest.X, 0, rest.Z));
            if (SimMath.Length(findPathDirPos) > 0.01f)
                tarList.Add(findendPoint);
        }
        GoTo(tarList);
    }

    /// <summary>
    /// Ways graze the corners of walls, while a running character turns a little before or behind the point where it should. In the
    /// open mates turn in lanes beside each other, or they would go on in one another's steps.
    /// </summary>
    void TurnWide()
    {
        V3 before = nodeTrans.Position, up = new(0, LaneHeight, 0);
        float wide = TurnRoom + charData.PvpId % Lanes * Lane;
        for (int i = 0; i + 1 < tarList.Count; i++)
        {
            V3 corner = tarList[i];
            if (SimMath.Distance(corner, before) < TurnRoom)
                continue;
            V3 outwards = SimMath.Normalize(corner - before) + SimMath.Normalize(corner - tarList[i + 1]);
            outwards.Y = 0;
            outwards = SimMath.Normalize(outwards);
            if (NavMesh.Nearest(corner + outwards * wide, TurnRoom, out V3 place) && IsOpen(place, before) && IsOpen(place, tarList[i + 1]))
                tarList[i] = place;
            else if (NavMesh.Nearest(corner + outwards * TurnRoom, TurnRoom, out place))
                tarList[i] = place;
            before = corner;
        }

        bool IsOpen(V3 from, V3 to)
        {
            V3 way = to - from;
            return SimMath.Length(way) > Open && !Physics.Line(from + up, from + up + SimMath.Normalize(way) * Open, out _, LayerHelper.GetGroundLayerMask());
        }
    }

    public void MoveToTargetPoint(V3 targetPos, bool isDashing, bool findPath, bool fullPathFind, bool findPathAddEndPoint)
    {
        if (GetCurStateID() == GameEnum.CharState.Char_Hurt)
            return;
        wantsDash = isDashing;
        if (findPath)
        {
            NavPathFind(targetPos, fullPathFind, findPathAddEndPoint);
            return;
        }
        tarList.Clear();
        tarList.Add(targetPos);
        GoTo(tarList);
    }

    /// <summary>Goes on along the same way, faster or slower.</summary>
    internal void ChangePace(bool isDashing)
    {
        wantsDash = isDashing;
        tarList.Clear();
        tarList.AddRange(charData.targetPosList);
        GoTo(tarList);
    }

    /// <summary>A bot goes by the same command as a stick, and by it alone: everybody walks the corners that travelled.</summary>
    void GoTo(List<V3> corners)
    {
        if (!IsSteeredHere)
            return;
        for (int i = 0; i < corners.Count; i++)
            GetCmdPart().On_Joy_Way(corners[i], wantsDash, isFirst: i == 0, isLast: i == corners.Count - 1);
    }

    public void onMoveEnd()
    {
        if (charData.Is_AI && IsSteeredHere)
            GetCmdPart().On_Joy_Up(false);
    }

    /// <summary>Patrols the other way round.</summary>
    public void changeDirPatrolBycamp() => charData.PatrolDirBycamp = charData.PatrolDirBycamp switch
    {
        0 => charData.camp,
        1 => 2,
        2 => 1,
        int other => other,
    };

    /// <summary>Starts along the bot's path, to the target point, or where the stick points.</summary>
    public void StartMove()
    {
        MovePart move = GetMovePart();
        if (charData.targetPosList.Count > 0)
            move.StartMoveToByList(charData.targetPosList);
        else if (charData.targetPos != default)
            move.StartMoveTo(charData.targetPos, true, false); // reached in the air, where no way ends
        else
            move.StartMove(charData.dirPos, true);
    }

    /// <summary>A stick command reached the moving action.</summary>
    public void MoveByEvt(CmdEvt_Joy_Move joy_Move)
    {
        MovePart move = GetMovePart();
        if (!move.isMoving)
            StartMove();
        else if (!joy_Move.isPointMove)
            Steer(move);
        else
            move.StartMoveToByList(charData.targetPosList);
    }

    /// <summary>A direction ends the way to a point, or he would go on to it.</summary>
    void Steer(MovePart move)
    {
        if (move is { hasTarget: true, target: null })
            move.clearTarget();
        move.SetTargetDir(charData.dirPos);
    }

    public virtual void OnInputMove(V2 delta) { }
    public virtual float OnInputHandler(float x) => x;

    /// <summary>Degrees from the camera's direction to that of a move, seen from above; right is positive.</summary>
    public float GetJoyControllerAngle(V3 cameraDir, V3 moveDir) => SimMath.DeltaAngle(Yaw(cameraDir), Yaw(moveDir));

    static float Yaw(V3 dir) => SimMath.Atan2(dir.X, dir.Z) * SimMath.Degrees;
}
