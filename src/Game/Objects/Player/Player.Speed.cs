namespace LastCamp.Game.Objects;

public partial class Player
{
    float lastMovePoint;

    static float SpeedRate(Gun gun) => gun.SlotSystem?.GetSpeedRate() ?? 1;
    static float AimSpeedRate(Gun gun) => gun.SlotSystem?.GetAimSpeedRate() ?? 1;

    /// <summary>Metres a second while aiming or wading.</summary>
    public float GetWalkSpeed()
    {
        float speed = charData.WalkSpeed * (Crouches ? charData.CrouchWalkRate : 1);
        return weaponSystem.getActiveGun() is { } gun ? speed * gun.gunD.WalkSpeed * AimSpeedRate(gun) : speed;
    }

    public float GetRunSpeed()
    {
        float speed = charData.RunSpeed * (Crouches ? charData.CrouchRunRate : 1);
        return weaponSystem.getActiveGun() is { } gun ? speed * gun.gunD.RunSpeed * SpeedRate(gun) : speed;
    }

    public float GetDashSpeed() =>
        weaponSystem.getActiveGun() is { } gun ? charData.DashSpeed * gun.gunD.DashSpeed * SpeedRate(gun) : charData.DashSpeed;

    /// <summary>How much faster or slower than usual, in percent.</summary>
    public int GetChangeSpeed()
    {
        int own = GetMovePart().movePoint / 100 - 100;
        if (weaponSystem.getActiveGun() is not { } gun)
            return own;
        float rate = charData.aimState != GameEnum.AimState.Null ? AimSpeedRate(gun) : SpeedRate(gun);
        return (int)MathF.Ceiling(rate * 100 - 100) + own;
    }

    /// <summary>Lets the legs keep step with a changed speed.</summary>
    public void SetAnimSpeed()
    {
        if (!animator || lastMovePoint == charData.movePoint)
            return;
        bool walks = charData.currentBaseAction is GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk or GameEnum.ActionLabel.Run
            or GameEnum.ActionLabel.CrouchRun or GameEnum.ActionLabel.Dash;
        if (!walks)
            animator.Set(AnimConst.m_AniBaseSpeed, 1);
        else if (charData.currentUpLayerAction != GameEnum.ActionLabel.UseItem)
            animator.Set(AnimConst.m_AniBaseSpeed, GetMovePart().movePoint / 10000f);
        lastMovePoint = charData.movePoint;
    }
}
