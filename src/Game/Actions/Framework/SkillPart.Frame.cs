namespace LastCamp.Game.Actions.Framework;

public sealed partial class SkillPart
{
    /// <summary>Logic frames of the present hit-stop still to come.</summary>
    public int hitStopFrame;

    /// <summary>How many of the last ones are slow motion.</summary>
    public int hitSlowFrame;
    public float hitSlowSpeed;

    /// <summary>A camera shake that waits for the end of the freeze.</summary>
    public float hitCameraShockPower;
    public float hitCameraShockTime;
    public float hitCameraShockDecay;

    /// <summary>One logic frame, between the character's state and its movement.</summary>
    public void SynUpdate()
    {
        if (_char is not { } owner)
            return;
        CharData data = owner.charData;
        if (data.Is_AI && data.isMoving)
            data.JoyAngle = owner.GetJoyControllerAngle(owner.cameraCtrl.Node.Forward, SimMath.Normalize(owner.GetMovePart().GetNextMoveSpeedDic()));

        UpdateSkills();
        if (currentBaseAction is { _pause: false } whole)
        {
            whole.Update();
            if (currentBaseAction is { totalFrame: not 0 } now)
                data.currentBaseActionFrame = (int)MathF.Floor(now.currentFrame);
        }
        if (upSlot.Rest == 0)
            RunHands();
        if (currentAddAction is { _pause: false } added)
            added.Update();
        CountHitStop();
    }

    /// <summary>After everybody has moved, paused or not: melee hits are tested here.</summary>
    public void LateUpdate()
    {
        currentBaseAction?.LateUpdate();
        if (upSlot.Rest == 0)
            EndHands();
        else
            upSlot.Rest--;
        currentAddAction?.LateUpdate();
    }

    /// <summary>Shows in a picture how the actions go on.</summary>
    public void Show(float seconds)
    {
        currentBaseAction?.Show(seconds);
        currentUpAction?.Show(seconds);
        currentAddAction?.Show(seconds);
    }

    public void onAnimatorIK(int layerIndex)
    {
        if (currentBaseAction is { activeIK: true } whole)
            whole.onAnimatorIK(layerIndex);
        if (currentUpAction is { activeIK: true } upper)
            upper.onAnimatorIK(layerIndex);
        if (currentAddAction is { activeIK: true } added)
            added.onAnimatorIK(layerIndex);
    }

    /// <summary>
    /// Freezes the character for a moment after a hit, and lets it come back in slow motion. A longer stop that runs already stays.
    /// </summary>
    public void OnHitStopFrame(int doStopFrame, int hitSlowFrame, float cameraShockPower, float cameraShockTime, float cameraShockDecay, bool needPauseMove)
    {
        doStopFrame = Math.Max(doStopFrame, 0);
        hitSlowFrame = Math.Max(hitSlowFrame, 0);
        hitStopFrame = Math.Max(hitStopFrame, doStopFrame + hitSlowFrame);
        if (cameraShockPower != 0)
        {
            hitCameraShockPower = cameraShockPower;
            hitCameraShockTime = cameraShockTime;
            hitCameraShockDecay = cameraShockDecay;
        }
        if (hitStopFrame < 1)
            return;

        this.hitSlowFrame = hitSlowFrame;
        hitSlowSpeed = hitSlowFrame == 0 ? 1 : 1f / hitSlowFrame;
        Paused();
        if (needPauseMove)
            _char?.GetMovePart().PauseMove();
    }

    /// <summary>Ends a hit-stop at once.</summary>
    public void stopFrameOver(bool needResumeActionImm, bool needResumeMove)
    {
        hitStopFrame = 0;
        Resume();
        SetPlaySpeed(1);
        if (needResumeMove)
            _char?.GetMovePart().ResumeMove();
    }

    public void Paused()
    {
        currentBaseAction?.Paused();
        currentUpAction?.Paused();
        currentAddAction?.Paused();
    }

    public void Resume()
    {
        currentBaseAction?.Resume();
        currentUpAction?.Resume();
        currentAddAction?.Resume();
    }

    public void slowPaused(float slowSpeed) => SetSpeed(slowSpeed);
    public void slowResume(float normalSpeed) => SetSpeed(normalSpeed);

    void CountHitStop()
    {
        if (hitStopFrame < 1 || _char is not { } owner)
            return;
        hitStopFrame--;
        if (hitSlowFrame != 0 && hitStopFrame == hitSlowFrame)
        {
            Resume();
            owner.GetMovePart().ResumeMove();
            SetPlaySpeed(hitSlowSpeed);
            ShakeCamera();
        }
        else if (hitStopFrame < hitSlowFrame && hitSlowSpeed < 1)
        {
            hitSlowSpeed = MathF.Min(hitSlowSpeed + 1f / hitSlowFrame, 1);
            // To the power of 2.5, in operations that give the same bits everywhere.
            SetPlaySpeed(hitSlowSpeed * hitSlowSpeed * MathF.Sqrt(hitSlowSpeed));
        }
        if (hitStopFrame > 0)
            return;

        if (hitSlowFrame == 0)
            ShakeCamera();
        Resume();
        owner.GetMovePart().ResumeMove();
        SetPlaySpeed(1);
    }

    void SetPlaySpeed(float speed)
    {
        SetSpeed(speed);
        if (_char is not null)
            _char.charData.PlaySpeed = speed;
    }

    void SetSpeed(float speed)
    {
        currentBaseAction?.slowResume(speed);
        currentUpAction?.slowResume(speed);
        currentAddAction?.slowResume(speed);
    }

    /// <summary>The shake is over for everybody, watched or not: whoever looks at this character later missed it.</summary>
    void ShakeCamera()
    {
        float power = hitCameraShockPower;
        hitCameraShockPower = 0;
        if (power == 0 || GameSettings.IsServerPort || CameraManager.Instance is not { } camera || camera.target != _char)
            return;
        camera.resetPos();
        ShockEffectSystem.shock(camera, power, 90, hitCameraShockTime, 1, hitCameraShockDecay, false, true, false);
    }
}
