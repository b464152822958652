namespace LastCamp.Game.Combat;

// How the gun moves before the viewer's eye, and how far the crosshair opens. None of it changes a shot.
public sealed partial class Gun
{
    const int renderAccPower = 40;
    const float FollowSpeed = 10;
    const float FallSeconds = 0.2f;
    const float KickOnArms = 0.1f;

    /// <summary>Degrees that the muzzle climbs with each unit of the kick, and how far before the eye the sight is, about which it turns.</summary>
    const float Climb = 6, SightAhead = 0.08f;

    /// <summary>Where the gun comes up from when it is raised to the eye, measured like a kick.</summary>
    static readonly V3 Lowered = new(0.5f, -1.3f, -0.8f);

    const float RaiseSpeed = 14;

    /// <summary>Pixels that an angle with the tangent 1 covers.</summary>
    const float CrossHairPixels = 935.28f;

    V3 m_TargetPos, m_TargetRot, m_CurrentRot, m_AimGunFirePos, lowered;
    float m_JumpRotationX, m_JumpPositionY, m_JumpCurTime;
    bool m_JumpToGround;
    float renderAccuracy, renderMotionSpread;

    /// <summary>The gun lags behind when the view turns.</summary>
    public override void OnInputMove(float delta_x, float delta_y)
    {
        V3 gain = gunD.SwingSensitivity, limit = gunD.SwingAngle;
        m_TargetRot = new V3(
            Math.Clamp(gain.Y * delta_y, -limit.Y, limit.Y),
            Math.Clamp(gain.X * delta_x, -limit.X, limit.X),
            Math.Clamp(gain.Z * delta_x, -limit.Z, limit.Z));
        m_TargetPos = new V3(m_TargetRot.Z * -0.0001f * gunD.SwingBoostPosX, 0, 0);
    }

    /// <summary>A shot pushes the gun back.</summary>
    public void OnFireAnimHandler()
    {
        m_AimGunFirePos -= gunD.FireAnimOffset;
        if (Watched)
            ShotCamera.Kick(ownerPlayer!.charData.isScopeAiming ? gunD.RollAngle.Y : gunD.RollAngle.X);
    }

    /// <summary>The holder has landed.</summary>
    public void OnJumpGroundHandler()
    {
        if (m_JumpToGround)
            return;
        m_JumpToGround = true;
        m_JumpCurTime = 0;
    }

    public void ResetProcedural()
    {
        m_TargetPos = m_TargetRot = m_CurrentRot = m_AimGunFirePos = lowered = default;
        m_JumpRotationX = m_JumpPositionY = 0;
        m_JumpToGround = false;
    }

    /// <summary>Lets the time of a picture pass for the gun before the viewer's eye.</summary>
    public void Show(float seconds)
    {
        if (gunD is null || ownerPlayer is not { } owner || !InHand)
            return;
        ShowAhead(owner);
        LerpProceduralAnimation(owner, seconds);
        LerpAccuracyAndSpread(seconds);
    }

    void LerpProceduralAnimation(Player owner, float seconds)
    {
        Bob(owner.GetMovePart(), seconds);
        m_AimGunFirePos = SimMath.Lerp(m_AimGunFirePos, default, seconds * gunD.FireAnimPower);
        lowered = SimMath.Lerp(lowered, default, seconds * RaiseSpeed);
        if (!owner.charData.isScopeAiming)
            return;

        nodeTrans.LocalPosition = SimMath.Lerp(nodeTrans.LocalPosition, m_TargetPos + new V3(0, m_JumpPositionY, 0), seconds * FollowSpeed);
        m_CurrentRot = SimMath.Lerp(m_CurrentRot, m_TargetRot, seconds * FollowSpeed);
        nodeTrans.LocalRotation = SimMath.Euler(m_CurrentRot + new V3(m_JumpRotationX, 0, 0));
        CameraCtrl rig = owner.cameraCtrl;
        if (rig.m_ArmsRoot is not { } arms || arms == null)
            return;
        V3 place = GetAimPosOffset(), sight = new(0, -place.Y, SightAhead), kick = m_AimGunFirePos + lowered;
        Q climb = SimMath.Euler(kick.Z * Climb, 0, 0);
        arms.LocalPosition = place + sight - climb * sight + kick * KickOnArms + rig.GetMainCamPosition();
        arms.LocalRotation = climb * SimMath.Euler(rig.CurrentRollAngle != 0 ? GetAimRotOffset() : GetAimRotOffset() + rig.GetMainCamRotation());
    }

    void Bob(MovePart move, float seconds)
    {
        if (move.IsAir())
        {
            if (move.jumpState == GameEnum.JumpState.JumpRise)
            {
                m_JumpRotationX = SimMath.Lerp(m_JumpRotationX, gunD.JumpRiseRot, seconds * FollowSpeed);
                m_JumpPositionY = gunD.JumpRisePos;
            }
            else if (move.jumpState == GameEnum.JumpState.JumpFall)
            {
                m_JumpCurTime += seconds;
                m_JumpRotationX = SimMath.Lerp(gunD.JumpRiseRot, 0, Squared(m_JumpCurTime / FallSeconds));
                m_JumpPositionY = 0;
            }
            return;
        }
        if (!m_JumpToGround)
            return;
        MotionData motion = CameraManager.Instance!.MotionData;
        float down = motion.JumpGroundDownTime, up = motion.JumpGroundUpTime;
        m_JumpCurTime += seconds;
        if (m_JumpCurTime > down + up)
        {
            m_JumpRotationX = m_JumpPositionY = m_JumpCurTime = 0;
            m_JumpToGround = false;
        }
        else if (m_JumpCurTime < down)
        {
            m_JumpRotationX = SimMath.Lerp(0, gunD.JumpGroundRot, Squared(m_JumpCurTime / down));
            m_JumpPositionY = gunD.JumpGroundPos;
        }
        else
        {
            m_JumpRotationX = SimMath.Lerp(gunD.JumpGroundRot, 0, Squared((m_JumpCurTime - down) / up));
            m_JumpPositionY = 0;
        }
    }

    void LerpAccuracyAndSpread(float seconds)
    {
        renderAccuracy = Between(SimMath.Lerp(renderAccuracy, m_Accuracy, seconds * renderAccPower), HipAccMin, AimAccMax);
        renderMotionSpread = SimMath.Lerp(renderMotionSpread, m_MotionSpread, seconds * renderAccPower);
        EventCenter.sendForLua(SystemEvent.UI_CROSSHAIR_STATE, SimMath.Tan(GetCurrentRenderSpread()) * CrossHairPixels);
    }

    /// <summary>The spread as the crosshair shows it, without the holder's buffs.</summary>
    public float GetCurrentRenderSpread() => Crouches
        ? renderMotionSpread / gunD.AccuracyRateCrouch * 0.1f + (1 - SimMath.Clamp01(renderAccuracy * gunD.AccuracyRateCrouch)) * MaxSpread * 0.1f
        : renderMotionSpread * 0.1f + (1 - renderAccuracy) * MaxSpread * 0.1f;

    static float Squared(float x) => x * x;
}
