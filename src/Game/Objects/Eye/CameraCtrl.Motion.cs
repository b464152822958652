namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    V3 swayOffset, landingOffset, breathOffset;
    float swayTime, landingTime, breathDelay, breathAngle;
    int swayDirection;
    bool lands, pauseBreath, startBreath;
    GameEnum.BreathType breathType;

    static MotionData Motion => CameraManager.Instance!.MotionData;

    /// <summary>True while the character walks; a rig without one stands still.</summary>
    bool Moves => targetCharacter?.GetMovePart().isMoving == true;

    /// <summary>Breathing, walking sway and landing bob move the camera a little.</summary>
    public void MotionAnimation()
    {
        BreathAnimation();
        MovementAnimation();
        JumpAnimation();
    }

    public void BreathAnimation()
    {
        if (pauseBreath)
            return;
        if (startBreath && breathDelay > 0)
        {
            breathDelay -= Step;
            return;
        }
        if (breathType == GameEnum.BreathType.None || targetCharacter is null || Moves)
        {
            breathOffset = SimMath.Lerp(breathOffset, default, smooth * Step);
            return;
        }

        MotionData motion = Motion;
        if (breathAngle >= 2 * MathF.PI)
            breathAngle -= 2 * MathF.PI;
        breathAngle += Step * motion.BreathSpeed;
        float at = breathType == GameEnum.BreathType.Bounce ? breathAngle + 4.712389f : breathAngle;
        float sin = SimMath.Sin(at), cos = SimMath.Cos(at);
        (float side, float up) = breathType switch
        {
            GameEnum.BreathType.Eight => (sin * motion.BreathEightHA, sin * cos * motion.BreathEightVA),
            GameEnum.BreathType.Bounce => (cos * motion.BreathBounceVA, cos * motion.BreathBounceHA),
            _ => (sin * motion.BreathQuasiCircleVA, cos * motion.BreathQuasiCircleHA),
        };
        // The eye behind a sight asks for no walls, so its breath must.
        V3 still = Node.Position - breathOffset, goal = Reach(still, still + Node.Right * side + new V3(0, up, 0)) - still;
        breathOffset = breathType == GameEnum.BreathType.Bounce
            ? SimMath.MoveTowards(breathOffset, goal, Step * motion.BreathPower)
            : SimMath.Lerp(breathOffset, goal, Step * motion.BreathPower * 0.5f);
    }

    /// <summary>The scope swings from side to side while its bearer walks.</summary>
    public void MovementAnimation()
    {
        if (!IsScopeAiming || recoilOnceSum.X * recoilOnceSum.X + recoilOnceSum.Y * recoilOnceSum.Y >= 1e-10f)
            return;
        if (!Moves)
        {
            InitMoveMotionVariables();
            swayOffset = SimMath.MoveTowards(swayOffset, default, Step * 0.5f);
            return;
        }

        MotionData motion = Motion;
        float half = motion.MoveFrequency;
        swayTime += Step * swayDirection;
        if (swayTime >= half || swayTime <= -half)
        {
            swayTime = Math.Clamp((swayTime >= half ? 2 : -2) * half - swayTime, -half, half);
            swayDirection = -swayDirection;
        }
        swayOffset = Node.Right * (motion.MoveHorizontalAmplitude * swayTime) + new V3(0, (half * half - swayTime * swayTime) * motion.MoveVerticalAmplitude, 0);
    }

    /// <summary>The view dips when the character lands.</summary>
    public void JumpAnimation()
    {
        if (!lands)
            return;
        MotionData motion = Motion;
        landingTime += Step;
        if (landingTime >= 2 * motion.JumpFrequency)
        {
            landingTime = 0;
            landingOffset = default;
            lands = false;
            return;
        }
        landingOffset = new V3(0, MathHelper.GetDownPowerFuncValue(motion.JumpFrequency, motion.JumpVerticalAmplitude, landingTime), 0);
    }

    public void SetBreathState(GameEnum.BreathType type, float delay)
    {
        breathDelay = delay;
        breathType = type;
        startBreath = type != GameEnum.BreathType.None;
        if (!startBreath)
            breathAngle = 0;
    }

    public void JumpToGround() => lands = true;

    public void InitMotionVariables()
    {
        InitMoveMotionVariables();
        InitBreathMotionVariables();
    }

    public void InitMoveMotionVariables()
    {
        swayDirection = 1;
        swayTime = -Motion.MoveFrequency;
    }

    public void InitBreathMotionVariables()
    {
        breathType = GameEnum.BreathType.None;
        breathAngle = 0;
    }

    void ResetMotion()
    {
        InitMoveMotionVariables();
        landingTime = breathDelay = breathAngle = 0;
        swayOffset = landingOffset = breathOffset = default;
        lands = pauseBreath = startBreath = false;
        breathType = GameEnum.BreathType.None;
    }
}
