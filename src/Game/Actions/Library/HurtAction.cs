namespace LastCamp.Game.Actions.Library;

/// <summary>
/// A body that takes a hit: pushed, thrown, frozen for a moment. Who is hit while dead goes on to "Dead" at the end.
/// </summary>
public abstract class HurtAction : PlayerAction
{
    // The freeze starts on the second frame, so that the body is seen moving first.
    const int HitStopFrame = 2;

    bool hitStop;

    protected HitBox_Serializable? hitDataHurt;
    protected int addStopFrame;

    protected int StopFrames => Math.Max(0, addStopFrame + (hitDataHurt?.bearStopFrame ?? 0) - HitStopFrame);

    protected bool IsDying => player.GetCurStateID() == GameEnum.CharState.Char_Dead;

    protected void TakeHit(int frame)
    {
        currentFrame = frame;
        Data.targetPos = default;
        Data.targetPosList.Clear();
        StopMove(jumpToo: false);
        Start(nameof(UpIdle));
        if (string.IsNullOrEmpty(Data.hurtActionLabel))
            Data.hurtActionLabel = GameSettings.Instance.DeadHitData;
        hitDataHurt = DataManager.Instance?.HitBoxDic.GetValueOrDefault(Data.hurtActionLabel);
        addStopFrame = Data.hurtAddToStopFrame;
        hitStop = false;
    }

    /// <summary>Carries the body backwards; a push whose acceleration opposes it ends when its speed does.</summary>
    protected void Push(float power, float acceleration)
    {
        MovePart mover = Mover;
        mover.speed = -power;
        mover.AcceleratedSpeed = -acceleration;
        mover.ZeroSpeedStop = power / -acceleration > 0;
        mover.useWeightPower = hitDataHurt!.powerZUseWeight;
        mover.StartMove(mover.getDirByRotationY(Data.hurtDir), false);
    }

    protected void Launch(float power, float acceleration)
    {
        MovePart mover = Mover;
        mover.acceleratedupPow = acceleration;
        mover.upPow = power;
        mover.ZeroUpStop = false;
        mover.useWeightPower = hitDataHurt!.powerYUseWeight;
        mover.accDownPowUseGravityPower = true;
        mover.Jump();
    }

    protected void FreezeOnce()
    {
        if (hitStop || hitDataHurt is null || currentFrameInt != HitStopFrame)
            return;
        hitStop = true;
        player.OnHitStopFrame(StopFrames, Math.Max(0, addStopFrame + hitDataHurt.bearSlowFrame - HitStopFrame),
            hitDataHurt.CameraShockPower, hitDataHurt.CameraShockTime, hitDataHurt.CameraShockDecay);
    }

    public override void onRecycle()
    {
        hitDataHurt = null;
        base.onRecycle();
    }
}
