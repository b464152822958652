namespace LastCamp.Game.Objects;

/// <summary>
/// How one object moves: where it steers, how fast it goes, whether it jumps or falls, and which point, path or object it is after.
/// Each logic step it works out one displacement and hands it to the owner's <see cref="ObjBase.OnMove"/>.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayMovePartDataInfo>]
public sealed partial class MovePart
{
    const float ReachedSquared = 0.1f;
    const float StandingGroundCheck = 0.35f;

    // Added to every step on the ground, so that feet stay on stairs and slopes.
    internal static V3 GroundPull => new(0, -0.18f, 0);

    public V3 forwardDirection; // the way the object goes and faces
    public V3 TweenforwardDirection;
    public bool faceToRotation = true; // the node turns with forwardDirection
    public float rotateSpeed = 18; // a second; 0 turns at once
    public bool isRotateLessSpeed; // slow while turning round
    public float GravityPower = -0.98f;
    public V3 targetPos; // zero for none
    public bool hasTarget;
    public float speed; // metres a second at the start of the move
    public GameEnum.JumpState jumpState;
    public V3 extraForce; // a push, metres per logic step, fading
    public float upPow; // metres a second
    public float acceleratedupPow;
    public bool accDownPowUseGravityPower = true; // the fall after a jump starts its own clock
    public bool ZeroUpStop; // hang at the apex
    public float MaxUpSpeed = -1;
    public bool useYspeed; // steer up and down as well
    public float AcceleratedSpeed;
    public float MaxSpeed = -1;
    public bool ZeroSpeedStop;
    public bool useMovePoint;
    public bool useWeightPower;
    public bool ImmDir;
    public ObjBase? target;
    public V3 targetOffset; // in the target's space

    // Kept for the scripts and snapshots; nothing here moves by them.
    public float extraAcSpeed = -1;
    public float extraCurSpeed;
    public float extraSpeed;
    public float extraDir = 1;
    public float extraMaxSpeed;
    public float extraMoveStartTime;

    readonly List<V3> targetPosList = [];
    ObjBase? obj;
    V3 moveSpeed, jumpSpeed, vSpeed, moveRoate;
    float currentSpeed, jumpUp, moveStartTime, jumpStartTime, stopMoveGravityChkTime;
    int points = 10000;
    bool pause;

    public MovePart(ObjBase owner) => obj = owner;

    /// <summary>Where the part steers: a unit vector, level unless <see cref="useYspeed"/>.</summary>
    public V3 targetDirection { get; private set; }

    public bool isMoving { get; private set; }
    public bool jumping { get; private set; }
    public bool useGravityPower { get; set; }

    /// <summary>Speed in 1/10000; the data component keeps it too.</summary>
    public int movePoint
    {
        get => points;
        set
        {
            points = value;
            if (obj is not null && obj.objData != null)
                obj.objData.movePoint = value;
        }
    }

    /// <summary>The vertical step of this logic frame.</summary>
    public float VelocityY => jumpUp;

    Node Node => obj!.nodeTrans;
    float PlaySpeed => obj!.objData != null ? obj.objData.PlaySpeed : 1;
    float Step => GameSettings.Instance.fixDeltaTime * PlaySpeed;

    /// <summary>Back to the start of a use, all but the turning rate, which the owner hands over before.</summary>
    public void Init()
    {
        faceToRotation = true;
        isRotateLessSpeed = useGravityPower = false;
        GravityPower = -0.98f;
        points = 10000;
        reset(true, true, true);
        pause = false;
        jumpSpeed = moveRoate = targetOffset = vSpeed = moveSpeed = extraForce = TweenforwardDirection = default;
        stopMoveGravityChkTime = 0;
        accDownPowUseGravityPower = true;
        if (HasNode)
            forwardDirection = Node.Forward;
    }

    public void initRePlayData(RePlayMovePartData copy) => Save(copy.Record);

    public void SetRePlayData(RePlayMovePartData copy) => Load(copy.Record);

    public void Dispose()
    {
        obj = null;
        target = null;
    }

    public void Update()
    {
        SynUpdate();
        doCheckFrame();
    }

    /// <summary>One logic step; <see cref="doCheckFrame"/> has to follow once everything else of the object has taken its step.</summary>
    public void SynUpdate()
    {
        if (Stands)
            return;
        if (isMoving || jumping)
        {
            if (target is { isRecycleState: true })
            {
                StopMove(true, true, false);
                return;
            }
            changeDir(rotateSpeed);
            if (isMoving)
                calMoveSpeed();
            if (jumping)
                calJumpSpeed();
            else if (useGravityPower)
                chkFall(false);

            vSpeed = moveSpeed + jumpSpeed;
            if (useGravityPower && !jumping && isMoving)
                vSpeed += GroundPull;
            obj!.OnMove(vSpeed + extraForce, false);
            extraForce += (default(V3) - extraForce) * SimMath.Clamp01(2 * Step);
        }
    }

    /// <summary>Looks for goals, ground and falls.</summary>
    public void doCheckFrame()
    {
        if (Stands)
            return;
        if (jumping)
        {
            chkJump();
            if (isMoving)
                chkMove();
        }
        else if (isMoving)
        {
            chkMove();
        }
        else if (useGravityPower)
        {
            if (stopMoveGravityChkTime >= StandingGroundCheck)
            {
                stopMoveGravityChkTime = 0;
                chkFall(true);
            }
            stopMoveGravityChkTime += Step;
        }
    }

    public bool IsMove() => isMoving;
    public bool IsAir() => jumping;
    public bool IsJumping() => jumping;
    public bool IsFollowTarget() => target is not null;
    public int getTargetPosListCount() => targetPosList.Count;
    public V3 getTargetDir() => targetDirection;

    /// <summary>The displacement of this logic step.</summary>
    public V3 GetNextMoveSpeedDic() => vSpeed + extraForce;

    public void SetExtraForce(V3 force) => extraForce = force;

    /// <summary>Freezes all movement; the speeds stay as they are.</summary>
    public void PauseMove() => pause = true;

    public void ResumeMove() => pause = false;

    /// <summary>Stops the move, and on request the jump.</summary>
    public void StopMove(bool needEvent, bool resSpeed, bool resJumpSpeed)
    {
        if (obj is null)
            return;
        obj.resetOneMoveDic();
        reset(resSpeed, resJumpSpeed, true);
        if (needEvent && !jumping)
            obj.EventsIfAny?.send(CharEvent.Move_End);
    }

    public void reset(bool clearMoveSpeed, bool clearJumpSpeed, bool clearTarget)
    {
        if (clearTarget)
            this.clearTarget();
        if (clearMoveSpeed)
        {
            isMoving = false;
            currentSpeed = speed = AcceleratedSpeed = 0;
            MaxSpeed = -1;
            ZeroSpeedStop = useMovePoint = useWeightPower = ImmDir = useYspeed = false;
            extraMaxSpeed = extraMoveStartTime = moveStartTime = 0;
            moveSpeed = default;
            extraAcSpeed = -1;
            extraCurSpeed = extraSpeed = 0;
            extraDir = 1;
        }
        if (clearJumpSpeed)
        {
            jumpState = GameEnum.JumpState.JumpOnGround;
            jumpStartTime = jumpUp = 0;
            MaxUpSpeed = -1;
            acceleratedupPow = useGravityPower ? GravityPower : 0;
            upPow = 0;
            accDownPowUseGravityPower = ZeroUpStop = false;
            jumping = false;
            jumpSpeed = default;
        }
    }

    public void clearTarget()
    {
        target = null;
        targetPos = targetOffset = default;
        targetPosList.Clear();
        targetDirection = rotateSpeed != 0 ? default : HasNode ? Node.Forward : targetDirection;
        hasTarget = false;
    }

    bool HasNode => obj is not null && obj.nodeTrans != null;
    bool Stands => pause || obj is null || obj.isRecycleState;
    V3 Flat(V3 v) => useYspeed ? v : new V3(v.X, 0, v.Z);
}
