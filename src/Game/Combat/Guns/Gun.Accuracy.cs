namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    float m_Accuracy, m_MotionSpread;
    V2 _CurRecoil;

    bool ScopeAims => ownerPlayer is { charData.isScopeAiming: true };
    bool Crouches => ownerPlayer!.GetCurStateID() == GameEnum.CharState.Char_Crouch;

    float MaxSpread => ScopeAims ? gunD.AimMaxSpread : gunD.MaxSpread;
    float HipAccMin => SimMath.Clamp01(gunD.HipAccuracy.Min * SlotSystem!.GetHipAccuracyRate());
    float HipAccMax => SimMath.Clamp01(gunD.HipAccuracy.Max * SlotSystem!.GetHipAccuracyRate());
    float AimAccMin => SimMath.Clamp01(gunD.AimAccuracy.Min * SlotSystem!.GetAimAccuracyRate());
    float AimAccMax => SimMath.Clamp01(gunD.AimAccuracy.Max * SlotSystem!.GetAimAccuracyRate());

    /// <summary>A new sequence of shots starts as exact as the stance allows.</summary>
    public void SetFirstAccuracy()
    {
        if (shotFire != 0)
            return;
        m_Accuracy = GetStateAccuracy(false);
        firstFireRate = true;
    }

    /// <summary>Half the angle of the cone that bullets leave in, radians.</summary>
    public float GetCurrentSpread()
    {
        bool scope = ScopeAims;
        float accuracy = Prop(scope ? GameEnum.GunBuffPropType.AimAccuracy : GameEnum.GunBuffPropType.HipAccuracy);
        if (ownerPlayer!.GetMovePart().IsAir())
            accuracy *= Prop(GameEnum.GunBuffPropType.HangAccuracy);
        float steady = Prop(GameEnum.GunBuffPropType.MoveAccuracy);
        return Crouches
            ? m_MotionSpread / gunD.AccuracyRateCrouch / steady * 0.1f + (1 - SimMath.Clamp01(accuracy * m_Accuracy * gunD.AccuracyRateCrouch)) * MaxSpread * 0.1f
            : m_MotionSpread / steady * 0.1f + (1 - SimMath.Clamp01(accuracy * m_Accuracy)) * MaxSpread * 0.1f;
    }

    /// <summary>The accuracy of the present stance that shots wear down to, or that rest brings back.</summary>
    float GetStateAccuracy(bool fireAccState)
    {
        if (ownerPlayer is not { } owner)
            return 0;
        if (owner.charData is { isScopeAiming: true, aimState: GameEnum.AimState.AimingFinish })
            return fireAccState ? AimAccMin : AimAccMax;
        return fireAccState ? HipAccMin : HipAccMax;
    }

    void UpdateFireAccuracy(bool fire)
    {
        float most = (fire ? gunD.AccuracyDeltaByShoot.X : gunD.AccuracyDeltaByShoot.Y) * Step;
        m_Accuracy = Between(SimMath.MoveTowards(m_Accuracy, GetStateAccuracy(fire), most), HipAccMin, AimAccMax);
    }

    void RecoverAccuracy(float time)
    {
        if (ownerPlayer is null)
            return;
        m_Accuracy = ScopeAims
            ? Between(m_Accuracy + gunD.IncreaseAccByShoot.Y * time, AimAccMin, AimAccMax)
            : Between(m_Accuracy + gunD.IncreaseAccByShoot.X * time, HipAccMin, HipAccMax);
    }

    /// <summary>Whoever rests in the aim gets the recoil pattern back from its start, bit by bit; whoever lowers the gun, at once.</summary>
    void RecoverShootFire()
    {
        bool aims = ownerPlayer!.charData.currentUpLayerAction is GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming;
        shotFire = aims ? Math.Max(0, shotFire - gunD.ShootRecovery * Step) : 0;
    }

    float GetStateMotionSpread()
    {
        if (ownerPlayer is not { } owner)
            return 0;
        MovePart move = owner.GetMovePart();
        float spread = move.IsAir() ? gunD.JumpSpread
            : !move.isMoving ? 0
            : owner.charData.aimState != GameEnum.AimState.Null ? gunD.MoveSpread.Z
            : owner.charData.isDashing ? gunD.MoveSpread.Y
            : gunD.MoveSpread.X;
        return spread * SlotSystem!.GetMotionSpreadRate();
    }

    void UpdateCurrentMotionSpread()
    {
        m_MotionSpread = SimMath.MoveTowards(m_MotionSpread, GetStateMotionSpread(), gunD.MotionRate * Step);
        if (m_SingleRecoilTime <= 0)
            return;
        m_SingleRecoilTime -= Step;
        if (m_SingleRecoilTime > 0)
            return;
        canStopFire = true;
        // Loading works the bolt, too; drawing it would break that off.
        if (ownerPlayer!.charData.currentUpLayerAction != GameEnum.ActionLabel.Reloading)
            ownerPlayer.ActAnyway(GameEnum.ActionLabel.PullingPlug, [ownerPlayer.charData.isScopeAiming]);
    }

    void AddRecoil()
    {
        List<V2> pattern = gunD.recoilList;
        V2 kick = default;
        if (pattern.Count > 0)
        {
            int n = Math.Clamp((int)MathF.Ceiling(shotFire), 0, pattern.Count - 1);
            kick = n < 1 ? pattern[n] : pattern[n] - pattern[n - 1];
        }
        float yaw = SlotSystem!.GetYawRate() * Prop(GameEnum.GunBuffPropType.RecoilYaw) * kick.X * gunD.RecoilRateYaw;
        float pitch = gunD.FireType == GameEnum.FireType.AUTO && MaxPitch() ? 0
            : SlotSystem.GetPitchRate() * Prop(GameEnum.GunBuffPropType.RecoilPitch) * kick.Y * gunD.RecoilRatePitch;
        _CurRecoil = new V2(yaw, pitch);

        CameraCtrl rig = ownerPlayer!.cameraCtrl;
        rig.FireStart(gunD.RecoilRecoverTime, gunD.RecoilRecoverSpeed, gunD.FireType, gunD.RecoilApplySpeed, gunD.GunLinkType);
        rig.SetRecoilAngle(_CurRecoil);
        if (ScopeAims)
            rig.SetRollAngle(gunD.RollAngle.Y, gunD.RollAngleTime.Y);
        else
            rig.SetRollAngle(gunD.RollAngle.X, gunD.RollAngleTime.X);
    }

    // Attachments may bring the least value above the greatest.
    static float Between(float value, float least, float most) => Math.Max(least, Math.Min(most, value));
}
