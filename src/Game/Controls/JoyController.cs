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
    float deltaX, deltaY;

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
        deltaX = MyMath.FixFloat(delta.X);
        deltaY = MyMath.FixFloat(delta.Y);
        if (GameSettings.isMultiplayer && GameSettings.IsServerPort)
            return;
        deltaX = _character.OnInputHandler(deltaX);
        deltaY = _character.OnInputHandler(deltaY);
        cameraCtrl.onTouchMove(deltaX, deltaY);
        V3 look = cameraCtrl.targetLookAt;
        _character.GetCmdPart().On_TouchMove(deltaX, deltaY, cameraCtrl.GetH(), cameraCtrl.GetV(), look.X, look.Y, look.Z);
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
        EventDispatcher bus = EventCenter.eventDispatcher;
        bus.addListener<V2, bool, double>(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, OnJoyMove);
        bus.addListener<bool>(SystemEvent.UI_HUD_ON_JOYSTICK_UP, OnJoyUp);
        bus.addListener<bool>(SystemEvent.UI_BAT_ON_SPRINT_STATE, OnSprint);
        bus.addListener<V2>(SystemEvent.UI_HUD_ON_ROTATE_TOUCH_MOVE, onTouchMove);
        bus.addListener<bool>(SystemEvent.UI_HUD_ON_ROTATE_TOUCH_STATE, onTouchState);
        bus.addListener<int, int, int>(SystemEvent.UI_BAT_ON_KEYSTATE, onKeyState);
        bus.addListener<int>(SystemEvent.UI_BAT_ON_Aiming, onKeyAiming);
        bus.addListener<int>(SystemEvent.UI_BAT_ON_JUMP, onKeyJump);
        bus.addListener<int, int>(SystemEvent.UI_BAT_ON_Attack, onKeyAttack);
        bus.addListener<object>(SystemEvent.UI_ON_NEAR_ITEM_PICKUP, onItemPickUp);
    }

    protected override void OnRecycle_Fun()
    {
        EventDispatcher bus = EventCenter.eventDispatcher;
        bus.removeListener<V2, bool, double>(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, OnJoyMove);
        bus.removeListener<bool>(SystemEvent.UI_HUD_ON_JOYSTICK_UP, OnJoyUp);
        bus.removeListener<bool>(SystemEvent.UI_BAT_ON_SPRINT_STATE, OnSprint);
        bus.removeListener<V2>(SystemEvent.UI_HUD_ON_ROTATE_TOUCH_MOVE, onTouchMove);
        bus.removeListener<bool>(SystemEvent.UI_HUD_ON_ROTATE_TOUCH_STATE, onTouchState);
        bus.removeListener<int, int, int>(SystemEvent.UI_BAT_ON_KEYSTATE, onKeyState);
        bus.removeListener<int>(SystemEvent.UI_BAT_ON_Aiming, onKeyAiming);
        bus.removeListener<int>(SystemEvent.UI_BAT_ON_JUMP, onKeyJump);
        bus.removeListener<int, int>(SystemEvent.UI_BAT_ON_Attack, onKeyAttack);
        bus.removeListener<object>(SystemEvent.UI_ON_NEAR_ITEM_PICKUP, onItemPickUp);
    }

    protected override void OnRelease_Fun() => OnRecycle_Fun();
}
