/*
 * Works out how far the object moves along its facing and up or down in a step, and handles the
 * start of a fall and the landing. Jump and doNeeFall set the powers and the clock, calJumpSpeed
 * turns them into jumpSpeed and switches between rise and fall, and chkJump ends the fall on the
 * ground. jumpState, jumping and the two clocks are shared by these methods and must change
 * together.
 */
namespace LastCamp.Game.Objects;

public sealed partial class MovePart
{
    const float SpeedWhileTurningRound = 0.4f;

    /// <summary>
    /// Leaves in moveSpeed the distance for one step, not a speed per second.
    /// </summary>
    public void calMoveSpeed()
    {
        moveStartTime += Step;
        // A braking move ends when its speed would pass zero: speed 6 with acceleration -3 stops
        // once the clock is past 2. stopMoveChk may then start the next point of the path.
        if (ZeroSpeedStop && moveStartTime > -speed / AcceleratedSpeed)
        {
            stopMoveChk(true);
            return;
        }
        currentSpeed = speed + moveStartTime * AcceleratedSpeed;
        if (MaxSpeed > 0 && currentSpeed > MaxSpeed)
            currentSpeed = MaxSpeed;
        // 10000 points are full speed, so 5000 halve it. This comes after the cap, which therefore
        // limits the unscaled speed.
        if (useMovePoint)
            currentSpeed *= points / 10000f;
        if (useWeightPower)
            currentSpeed /= obj!.weight;
        if (!useYspeed)
            forwardDirection.Y = 0;
        // A negative dot product means the goal lies more than 90 degrees off the facing; a speed
        // of 5 then drops to 2.
        if (isRotateLessSpeed && SimMath.Dot(forwardDirection, targetDirection) < 0)
            currentSpeed *= SpeedWhileTurningRound;
        moveSpeed = forwardDirection * currentSpeed * Step;
    }

    public void calJumpSpeed()
    {
        float rate = GameSettings.Instance.FrameSpeedRate;
        jumpStartTime += Step;
        // With upPow 10 and a scaled acceleration of -20 the rise is held at zero once the clock
        // is past 0.5.
        if (ZeroUpStop && jumpStartTime > -upPow / (acceleratedupPow * rate))
            jumpUp = 0;
        else if (jumpState == GameEnum.JumpState.JumpFall && accDownPowUseGravityPower)
            jumpUp = GravityPower * rate * jumpStartTime;
        else
            jumpUp = acceleratedupPow * rate * jumpStartTime + upPow * Step;
        if (useWeightPower)
            jumpUp /= obj!.weight;
        // Clamped after the division by weight, so the limit holds for light and heavy objects
        // alike.
        if (MaxUpSpeed > 0)
            jumpUp = Math.Clamp(jumpUp, -MaxUpSpeed, MaxUpSpeed);
        jumpSpeed = new V3(0, jumpUp, 0);

        if (jumpUp >= 0 && jumpState != GameEnum.JumpState.JumpRise)
        {
            jumpState = GameEnum.JumpState.JumpRise;
            obj!.EventsIfAny?.send(CharEvent.Jump_Rise);
        }
        else if (jumpUp < 0 && jumpState != GameEnum.JumpState.JumpFall)
        {
            jumpState = GameEnum.JumpState.JumpFall;
            // The gravity branch multiplies by this clock, so the fall must begin from zero;
            // otherwise the time spent rising would count as falling.
            if (accDownPowUseGravityPower)
                jumpStartTime = 0;
            obj!.EventsIfAny?.send(CharEvent.Jump_Fall);
        }
    }

    /// <summary>Starts a jump or a fall with the powers set before.</summary>
    public void Jump()
    {
        jumpState = GameEnum.JumpState.JumpOnGround;
        jumping = true;
        jumpUp = upPow * Step;
        // Without upward power but with a negative acceleration, as in a plain fall, jumpUp is 0
        // and the state becomes JumpFall.
        if (jumpUp != 0 || acceleratedupPow < 0)
            jumpState = jumpUp > 0 ? GameEnum.JumpState.JumpRise : GameEnum.JumpState.JumpFall;
        jumpStartTime = 0;
    }

    /// <summary>Starts a fall by gravity alone.</summary>
    public void doNeeFall(bool changeGravity)
    {
        ZeroUpStop = false;
        accDownPowUseGravityPower = changeGravity;
        upPow = 0;
        acceleratedupPow = GravityPower;
        Jump();
        obj!.EventsIfAny?.send(CharEvent.Begin_Fall);
    }

    /// <summary>Pulls an object that is off the ground down to it, or lets it fall when there is none near.</summary>
    public void chkFall(bool downChk)
    {
        if (jumpState != GameEnum.JumpState.JumpOnGround)
            return;
        if (obj!.IsGrounded(false))
        {
            if (downChk && !isMoving && !jumping && !obj.IsGrounded(true))
                obj.OnMove(GroundPull, true);
        }
        else if (obj.IsNeedFall())
        {
            doNeeFall(true);
        }
        else if (isMoving || jumping)
        {
            // A running move or jump gets the pull through jumpSpeed; an idle object is moved
            // directly below.
            jumpSpeed = GroundPull;
        }
        else
        {
            obj.OnMove(GroundPull, true);
        }
    }

    /// <summary>
    /// Landing is tested while falling, so the ground still close at take-off does not end a jump.
    /// </summary>
    public void chkJump()
    {
        if (jumpState == GameEnum.JumpState.JumpFall && obj!.IsGrounded(false))
            jumpToGround();
    }

    /// <summary>Lands. A running move goes on.</summary>
    public void jumpToGround()
    {
        jumpUp = 0;
        jumpState = GameEnum.JumpState.JumpOnGround;
        jumping = false;
        jumpSpeed = default;
        if (isMoving)
            reset(false, true, false);
        else
            StopMove(hasTarget, true, true);
        // Sent last, so a listener that starts a new jump is not undone by the resets above.
        obj!.EventsIfAny?.send(CharEvent.Jump_To_Ground);
    }

    public void doGravityMove()
    {
        if (!isMoving && !jumping)
            obj!.OnMove(GroundPull, true);
    }
}
