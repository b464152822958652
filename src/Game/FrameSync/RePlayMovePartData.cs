namespace LastCamp.Game.FrameSync;

/// <summary>A copy of how a character moves, for snapshots and replays.</summary>
public sealed class RePlayMovePartData
{
    public V3 targetDirection;
    public bool isMoving;
    public bool jumping;
    public V3 forwardDirection;
    public V3 TweenforwardDirection;
    public bool faceToRotation = true;
    public float rotateSpeed = 18;
    public bool isRotateLessSpeed;
    public int movePoint = 10000;
    public bool useGravityPower;
    public float GravityPower = -0.98f;
    public float StopMoveGravityChkTime;
    public float moveStartTime;
    public V3 moveSpeed;
    public V3 vSpeed;
    public float currentSpeed;
    public V3 targetPos;
    public readonly List<V3> targetPosList = [];
    public bool hasTarget;
    public float speed;
    public V3 moveRoate;
    public GameEnum.JumpState jumpState;
    public float jumpStartTime;
    public V3 jumpSpeed;
    public float jumpUp;
    public float upPow;
    public float acceleratedupPow;
    public bool ZeroUpStop;
    public bool useYspeed;
    public float AcceleratedSpeed;
    public float MaxSpeed = -1;
    public bool ZeroSpeedStop;
    public bool useMovePoint;
    public bool useWeightPower;
    public bool ImmDir;
    public V3 targetOffset;
    public float extraAcSpeed = -1;
    public float extraCurSpeed;
    public float extraSpeed;
    public float extraDir = 1;
    public float extraMaxSpeed;
    public float extraMoveStartTime;
    public bool pause;

    public void initData(MovePart movePart)
    {
        targetDirection = movePart.targetDirection;
        isMoving = movePart.isMoving;
        jumping = movePart.jumping;
        forwardDirection = movePart.forwardDirection;
        TweenforwardDirection = movePart.TweenforwardDirection;
        faceToRotation = movePart.faceToRotation;
        rotateSpeed = movePart.rotateSpeed;
        isRotateLessSpeed = movePart.isRotateLessSpeed;
        movePoint = movePart.movePoint;
        useGravityPower = movePart.useGravityPower;
        GravityPower = movePart.GravityPower;
        targetPos = movePart.targetPos;
        hasTarget = movePart.hasTarget;
        speed = movePart.speed;
        jumpState = movePart.jumpState;
        upPow = movePart.upPow;
        acceleratedupPow = movePart.acceleratedupPow;
        ZeroUpStop = movePart.ZeroUpStop;
        useYspeed = movePart.useYspeed;
        AcceleratedSpeed = movePart.AcceleratedSpeed;
        MaxSpeed = movePart.MaxSpeed;
        ZeroSpeedStop = movePart.ZeroSpeedStop;
        useMovePoint = movePart.useMovePoint;
        useWeightPower = movePart.useWeightPower;
        ImmDir = movePart.ImmDir;
        targetOffset = movePart.targetOffset;
        extraAcSpeed = movePart.extraAcSpeed;
        extraCurSpeed = movePart.extraCurSpeed;
        extraSpeed = movePart.extraSpeed;
        extraDir = movePart.extraDir;
        extraMaxSpeed = movePart.extraMaxSpeed;
        extraMoveStartTime = movePart.extraMoveStartTime;
        movePart.initRePlayData(this);
    }

    public void SetData(MovePart movePart)
    {
        // First, since it decides whether the direction may rise.
        movePart.useYspeed = useYspeed;
        movePart.SetTargetDir(targetDirection);
        movePart.forwardDirection = forwardDirection;
        movePart.TweenforwardDirection = TweenforwardDirection;
        movePart.faceToRotation = faceToRotation;
        movePart.rotateSpeed = rotateSpeed;
        movePart.isRotateLessSpeed = isRotateLessSpeed;
        movePart.movePoint = movePoint;
        movePart.useGravityPower = useGravityPower;
        movePart.GravityPower = GravityPower;
        movePart.targetPos = targetPos;
        movePart.hasTarget = hasTarget;
        movePart.speed = speed;
        movePart.jumpState = jumpState;
        movePart.upPow = upPow;
        movePart.acceleratedupPow = acceleratedupPow;
        movePart.ZeroUpStop = ZeroUpStop;
        movePart.AcceleratedSpeed = AcceleratedSpeed;
        movePart.MaxSpeed = MaxSpeed;
        movePart.ZeroSpeedStop = ZeroSpeedStop;
        movePart.useMovePoint = useMovePoint;
        movePart.useWeightPower = useWeightPower;
        movePart.ImmDir = ImmDir;
        movePart.targetOffset = targetOffset;
        movePart.extraAcSpeed = extraAcSpeed;
        movePart.extraCurSpeed = extraCurSpeed;
        movePart.extraSpeed = extraSpeed;
        movePart.extraDir = extraDir;
        movePart.extraMaxSpeed = extraMaxSpeed;
        movePart.extraMoveStartTime = extraMoveStartTime;
        movePart.SetRePlayData(this);
    }
}
