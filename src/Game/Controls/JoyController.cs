namespace LastCamp.Game.Controls;

/// <summary>The touch controls: hears what the HUD's stick, buttons and look area report, and reads the gyroscope.</summary>
public sealed class JoyController : PlayerController
{
    const float GyroShare = 3.75f;

    /// <summary>Keys that the own client applies before the server answers.</summary>
    static bool IsPredicted(int key) =>
        key is GameEnum.KeyInput.Squat or GameEnum.KeyInput.CgWeapon or GameEnum.KeyInput.Skill_1 or GameEnum.KeyInput.Skill_2 or GameEnum.KeyInput.OpenBag;

    bool _IsDraging;
    V2 lastDirPos;

    public JoyController() => Hears(
        (SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, new DynamicDelegate.Callback<V2, bool, double>(OnJoyMove)),
        (SystemEvent.UI_HUD_ON_JOYSTICK_UP, new DynamicDelegate.Callback<bool>(OnJoyUp)),
        (SystemEvent.UI_BAT_ON_SPRINT_STATE, new DynamicDelegate.Callback<bool>(OnSprint)),
        (SystemEvent.UI_HUD_ON_ROTATE_TOUCH_MOVE, new DynamicDelegate.Callback<V2>(onTouchMove)),
        (SystemEvent.UI_HUD_ON_ROTATE_TOUCH_STATE, new DynamicDelegate.Callback<bool>(onTouchState)),
        (SystemEvent.UI_BAT_ON_KEYSTATE, new DynamicDelegate.Callback<int, int, int>(onKeyState)),
        (SystemEvent.UI_BAT_ON_Aiming, new DynamicDelegate.Callback<int>(onKeyAiming)),
        (SystemEvent.UI_BAT_ON_JUMP, new DynamicDelegate.Callback<int>(onKeyJump)),
        (SystemEvent.UI_BAT_ON_Attack, new DynamicDelegate.Callback<int, int>(onKeyAttack)),
        (SystemEvent.UI_ON_NEAR_ITEM_PICKUP, new DynamicDelegate.Callback<object>(onItemPickUp)));

    public bool IsDraging() => _IsDraging;

    public override void Update()
    {
        if (_character is null)
            return;
        initCharDir();
        TurnByGyroscope();
    }

    void TurnByGyroscope()
    {
        InputSetting settings = InputSetting.Instance;
        bool used = settings.UseGyroscopeState == 1 || (settings.UseGyroscopeState == 3 && Data.isScopeAiming);
        if (!used)
            return;
        V3 rate = Input.GyroRate;
        if (rate == default)
            return;
        if (settings.isGyroscopeHorizontalReverse)
            rate.Y = -rate.Y;
        if (settings.isGyroscopeVerticalReverse)
            rate.X = -rate.X;
        onTouchMove(new V2(rate.Y * -GyroShare * settings.GyroscopeHorizontalSpeed, rate.X * GyroShare * settings.GyroscopeVerticalSpeed));
    }

    /// <summary>Keeps a dash, or a run straight ahead while the view is dragged, along the camera.</summary>
    void initCharDir()
    {
        if (Data.isBeginNoCtrl || cameraCtrl is null)
            return;
        bool follows = onJoyTouch ? _IsDraging && JoyAngle is 360 or >= -10 and <= 10 : isDashing;
        if (follows && cameraCtrl.GetH() != _last_H)
            MoveAlongView();
    }

    void OnJoyMove(V2 direction, bool dashing, double angle)
    {
        if (_character is null || Data.isBeginNoCtrl)
            return;
        onJoyTouch = true;
        V3 unit = SimMath.Normalize(new V3(direction.X, direction.Y, 0));
        lastDirPos = new V2(unit.X, unit.Y);
        isDashing = dashing;
        JoyAngle = (float)angle;
        Move(ToWorld(lastDirPos));
    }

    void OnJoyUp(bool _isDashing)
    {
        if (_character is null)
            return;
        isDashing = _isDashing;
        onJoyTouch = false;
        if (_isDashing)
            Data.isDashing = true;
        _character.GetCmdPart().On_Joy_Up(_isDashing);
    }

    void onTouchMove(V2 delta)
    {
        if (_character is null || cameraCtrl is null || _character.GetCurStateID() == GameEnum.CharState.Char_UIShow)
            return;
        V2 turn = Turned(delta);
        cameraCtrl.onTouchMove(turn.X, turn.Y);
        V3 look = cameraCtrl.targetLookAt;
        _character.GetCmdPart().On_TouchMove(turn.X, turn.Y, cameraCtrl.GetH(), cameraCtrl.GetV(), look.X, look.Y, look.Z);
    }

    void onTouchState(bool touched)
    {
        _IsDraging = touched;
        if (touched || _character is null)
            return;
        if (onJoyTouch && !Data.isBeginNoCtrl && Data.currentBaseAction is GameEnum.ActionLabel.Run or GameEnum.ActionLabel.Dash)
            Move(ToWorld(lastDirPos, mindFreelook: false));
        cameraCtrl?.OnIuputStop();
    }

    void onKeyState(int intValue1, int intValue2, int intValue3)
    {
        if (IsPredicted(intValue1))
            _character?.GetCmdPart().On_KeyStateClientFirst(intValue1, intValue2, intValue3);
        else
            _character?.GetCmdPart().On_KeyState(intValue1, intValue2, intValue3);
    }

    void onKeyJump(int isDown) => _character?.GetCmdPart().On_Jump(isDown);
    void onKeyAiming(int isDown) => _character?.GetCmdPart().On_Aimming(isDown);
    void onKeyAttack(int isDown, int isLeftDown) => _character?.GetCmdPart().On_Attack(isDown, isLeftDown);

    protected override void OnGet_Fun()
    {
        isDashing = onJoyTouch = false;
        base.OnGet_Fun();
    }
}
