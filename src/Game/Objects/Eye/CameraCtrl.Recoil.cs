namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    const float KickSeconds = 0.3f;

    /// <summary>Recoil not applied yet; x is yaw, y is pitch.</summary>
    V2 recoilAngle;

    /// <summary>Recoil applied in this burst, and at its end: recovery takes it back.</summary>
    V2 recoilOnceSum, lastRecoilOnceSum;

    MinMaxValue recoverTimeLimit;
    float recoverSpeed, applySpeed, singleRecoilTime, recoilOnceTime;
    float rollAngle, currentRollAngle, rollAngleTime, currentRollTime, phase;
    float hitPitch, smoothHitPitch, currentHitTime;
    int gunStateFrameId, lastHitFrameId, curHitCount;
    uint rollCount;
    bool fireOver = true, dragCancel = true;

    /// <summary>A shot begins. In a new burst, what a running recovery has not taken back yet stays applied.</summary>
    public void FireStart(MinMaxValue limit, float _recoverSpeed, GameEnum.FireType fireType, float _applySpeed, GameEnum.GunNameLink link)
    {
        if (fireOver)
        {
            fireOver = false;
            if (gunStateFrameId != 0 && recoilOnceTime != 0)
                KeepOutstanding(link);
        }
        else
        {
            SyncRecoil();
        }
        recoverSpeed = _recoverSpeed;
        applySpeed = _applySpeed;
        recoverTimeLimit = limit;
        dragCancel = fireType == GameEnum.FireType.AUTO || link == GameEnum.GunNameLink.SCAR_20;
    }

    void KeepOutstanding(GameEnum.GunNameLink link)
    {
        angleH -= recoilOnceSum.X;
        angleV -= recoilOnceSum.Y;
        float whole = singleRecoilTime > 0 ? recoverTimeLimit.Max : RecoverTime(lastRecoilOnceSum.Y);
        float share = whole > 0 ? SimMath.Clamp01((whole - (Frame - gunStateFrameId) * GameSettings.Instance.fixDeltaTime) / whole) : 0;
        V2 outstanding = lastRecoilOnceSum * share;
        angleH += outstanding.X;
        angleV = ClampPitch(angleV + outstanding.Y);
        recoilOnceTime = 0;
        recoilOnceSum = lastRecoilOnceSum = default;
        if (link != GameEnum.GunNameLink.SCAR_20 && singleRecoilTime <= 0)
            return;
        singleRecoilTime = 0;
        recoilOnceSum = outstanding;
    }

    public void SetRecoilAngle(V2 recoil) => recoilAngle = recoil;

    /// <summary>Applies at once what is left of the last shot's recoil.</summary>
    public void SyncRecoil()
    {
        Recoil(recoilAngle);
        recoilAngle = default;
        if (hitPitch == 0)
            return;
        currentHitTime = (Frame - lastHitFrameId) * GameSettings.Instance.fixDeltaTime;
        Kick();
    }

    /// <summary>Turns the rig; what the upper limit of the pitch swallows is not taken back later.</summary>
    void Recoil(V2 by)
    {
        angleH += by.X;
        recoilOnceSum.X += by.X;
        if (Math.Abs(angleV - targetMaxVerticalAngle) <= 0.001f)
            return;
        float wanted = angleV + by.Y;
        if (wanted > targetMaxVerticalAngle)
        {
            recoilOnceSum.Y += targetMaxVerticalAngle - wanted;
            angleV = targetMaxVerticalAngle;
        }
        else
        {
            recoilOnceSum.Y += by.Y;
            angleV = wanted;
        }
    }

    /// <summary>The trigger is let go; a single shot ends a little later by itself.</summary>
    public void FireEnd(bool isSingle)
    {
        if (isSingle)
        {
            if (recoverTimeLimit.Max >= singleRecoilTime)
                singleRecoilTime = recoverTimeLimit.Max + recoverTimeLimit.Min;
            return;
        }
        if (!fireOver)
            EndBurst();
    }

    void EndBurst()
    {
        fireOver = true;
        SyncRecoil();
        lastRecoilOnceSum = recoilOnceSum;
        recoilOnceTime = RecoverTime(recoilOnceSum.Y);
        gunStateFrameId = Frame;
    }

    float RecoverTime(float pitch) => Math.Clamp(pitch / recoverSpeed, recoverTimeLimit.Min, recoverTimeLimit.Max);
    float ClampPitch(float v) => Math.Clamp(v, targetMinVerticalAngle, targetMaxVerticalAngle);

    /// <summary>One pass of recoil, its recovery, the kick of a hit and the roll of a shot.</summary>
    public void OnRecoilHandler()
    {
        angleV = ClampPitch(angleV);
        TimeSingleShot();
        if (fireOver && recoilOnceTime > 0)
            Recover();
        if (!fireOver)
        {
            V2 now = recoilAngle * SimMath.Clamp01(applySpeed * Step);
            Recoil(now);
            recoilAngle -= now;
        }
        if (hitPitch != 0)
        {
            currentHitTime += Step;
            Kick();
        }
        Roll();
    }

    void TimeSingleShot()
    {
        if (singleRecoilTime > 0)
        {
            pauseBreath = true;
            singleRecoilTime -= Step;
            if (recoverTimeLimit.Max > singleRecoilTime && !fireOver)
            {
                float whole = recoverTimeLimit.Max;
                fireOver = true;
                SyncRecoil();
                lastRecoilOnceSum = recoilOnceSum;
                recoilOnceTime = singleRecoilTime = whole;
                gunStateFrameId = Frame;
            }
        }
        if (singleRecoilTime <= 0)
            pauseBreath = false;
    }

    void Recover()
    {
        float share = recoilOnceTime > Step ? Step / recoilOnceTime : 1;
        V2 back = recoilOnceSum * share;
        angleH -= back.X;
        angleV -= back.Y;
        recoilOnceTime = share < 1 ? recoilOnceTime - Step : 0;
        recoilOnceSum = share < 1 ? recoilOnceSum - back : default;
    }

    /// <summary>Swings the pitch up and back within 0.3 s.</summary>
    void Kick()
    {
        angleV -= smoothHitPitch;
        if (currentHitTime < KickSeconds)
        {
            float at = currentHitTime / (KickSeconds / 2);
            smoothHitPitch = hitPitch * at * (2 - at);
            angleV = ClampPitch(angleV + smoothHitPitch);
        }
        else
        {
            angleV = ClampPitch(angleV);
            hitPitch = smoothHitPitch = 0;
        }
    }

    void Roll()
    {
        if (rollCount == 0)
            return;
        currentRollTime += Step;
        if (rollAngleTime <= currentRollTime)
        {
            currentRollTime = currentRollAngle = 0;
            rollCount--;
        }
        else
        {
            currentRollAngle = SimMath.Sin(currentRollTime * phase) * rollAngle;
        }
    }

    /// <summary>Rolls the camera once to and fro.</summary>
    public void SetRollAngle(float angle, float time)
    {
        if (rollCount > 0)
            currentRollTime = 0;
        else
            rollCount = 1;
        rollAngleTime = time;
        rollAngle = angle;
        phase = time > 0 ? 2 * MathF.PI / time : 0;
    }

    /// <summary>Kicks the pitch because the character was hit. Within 0.3 s only one more hit counts.</summary>
    public void SetHitRecoil(float pitch)
    {
        float elapsed = (Frame - lastHitFrameId) * GameSettings.Instance.fixDeltaTime;
        lastHitFrameId = Frame;
        if (elapsed < KickSeconds && curHitCount > 0)
            return;
        curHitCount = elapsed < KickSeconds ? curHitCount + 1 : 0;
        if (hitPitch != 0)
            angleV = ClampPitch(angleV - smoothHitPitch);
        smoothHitPitch = currentHitTime = 0;
        hitPitch = pitch;
    }

    void ResetRecoil()
    {
        rollAngle = currentRollAngle = rollAngleTime = currentRollTime = phase = 0;
        rollCount = 0;
        hitPitch = smoothHitPitch = currentHitTime = 0;
        lastHitFrameId = curHitCount = gunStateFrameId = 0;
        recoilAngle = recoilOnceSum = lastRecoilOnceSum = default;
        recoverTimeLimit = default;
        recoilOnceTime = recoverSpeed = applySpeed = singleRecoilTime = 0;
        fireOver = dragCancel = true;
    }
}
