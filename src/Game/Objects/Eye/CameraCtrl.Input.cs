namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    const float TouchYaw = 0.031f, TouchPitch = 0.0155f, MouseShare = 0.25f;

    /// <summary>Degrees for each unit of input.</summary>
    public float horizontalAimingSpeed = 6, verticalAimingSpeed = 6;

    /// <summary>A finger that moves at least this far turns faster, by this many percent.</summary>
    public int Horizontal_Acce_Dic = 60, Horizontal_Acce_Speed = 140;

    float freeAngleH, freeAngleV, freeSpeedH, freeSpeedV;
    V2 touchDelta;

    /// <summary>Yaw in degrees, clockwise seen from above.</summary>
    public float angleH { get; set; }

    /// <summary>Pitch in degrees, up.</summary>
    public float angleV { get; set; }

    /// <summary>How far free look has turned away.</summary>
    public float FreeAngleH => freeAngleH;

    public float FreeAngleV => freeAngleV;

    public float GetH() => angleH;
    public float GetV() => angleV;

    bool IsFreelook => targetCharacter is { } c && c.charData.isFreelook;
    bool IsScopeAiming => targetCharacter is { } c && c.charData.isScopeAiming;

    /// <summary>Turns the rig by a finger's way, already scaled by the player's sensitivity.</summary>
    public void onTouchMove(float deltaX, float deltaY)
    {
        float yaw = horizontalAimingSpeed * deltaX * TouchYaw;
        if (deltaX >= Horizontal_Acce_Dic)
            yaw *= Horizontal_Acce_Speed / 100 + 1;
        TurnBy(yaw, verticalAimingSpeed * deltaY * TouchPitch);
        OnInputMove(deltaX * 0.25f, deltaY * 0.25f);
    }

    /// <summary>Turns the rig by the mouse's way, already scaled by the player's sensitivity.</summary>
    public void onMouseMove(float mouseX, float mouseY)
    {
        TurnBy(horizontalAimingSpeed * mouseX * MouseShare, verticalAimingSpeed * mouseY * MouseShare);
        OnInputMove(mouseX, mouseY);
    }

    void TurnBy(float yaw, float pitch)
    {
        if (IsFreelook)
        {
            freeAngleH = MyMath.FixFloat(WithinTurn(freeAngleH + yaw));
            freeAngleV = MyMath.FixFloat(freeAngleV + pitch);
        }
        else
        {
            angleH = MyMath.FixFloat(WithinTurn(angleH + yaw));
            angleV = MyMath.FixFloat(angleV + pitch);
        }
    }

    static float WithinTurn(float yaw) => yaw is > 360 or < -360 ? yaw % 360 : yaw;

    /// <summary>Lets the scope sway with the input, and stops taking recoil back: the player has taken over.</summary>
    public void OnInputMove(float x, float y)
    {
        OnInputMove(new V2(x, y));
        if (dragCancel && singleRecoilTime <= 0)
        {
            recoilOnceTime = 0;
            recoilOnceSum = default;
        }
    }

    public void OnInputMove(V2 delta)
    {
        if (!IsScopeAiming)
            return;
        touchDelta = delta;
        targetCharacter!.OnInputMove(delta);
    }

    /// <summary>Finger or mouse rest.</summary>
    public void OnIuputStop() => OnInputMove(default(V2));

    /// <summary>Takes the angles that a command brought.</summary>
    public void SetHV(float cameraH, float cameraV)
    {
        angleH = cameraH;
        angleV = cameraV;
    }

    /// <summary>Aiming takes free look over: the character now aims where it looked.</summary>
    public void CloseFreelook()
    {
        angleH += freeAngleH;
        angleV += freeAngleV;
        freeAngleH = freeAngleV = 0;
        if (targetCharacter is { charData.IsPlayedHere: true } c)
            c.GetCmdPart().On_KeyState(GameEnum.KeyInput.CameraAngleSync, (int)(angleH * 1000), (int)(angleV * 1000));
    }

    void SetFreelookAngle()
    {
        if (IsFreelook || (freeAngleH == 0 && freeAngleV == 0))
            return;
        freeAngleH = Return(freeAngleH, ref freeSpeedH);
        freeAngleV = Return(freeAngleV, ref freeSpeedV);

        static float Return(float angle, ref float speed) =>
            angle is > -0.1f and < 0.1f ? 0 : SimMath.SmoothDamp(angle, 0, ref speed, 0.2f, Step);
    }
}
