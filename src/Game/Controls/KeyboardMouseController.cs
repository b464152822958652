namespace LastCamp.Game.Controls;

/// <summary>
/// Keyboard and mouse. While the cursor is locked the mouse looks, aims and fires; while it is free it belongs to the menus,
/// and only letting go of a button still counts.
/// </summary>
public sealed partial class KeyboardMouseController : PlayerController
{
    V2 KeyDir;
    V3 lastDirPos;

    /// <summary>The cursor is free.</summary>
    bool stopMouse = true;

    /// <summary>Sprint was switched since the last move.</summary>
    bool dashCg;

    /// <summary>A menu took the cursor from somebody who was walking: his keys count again once he has let them go.</summary>
    bool walkedIntoMenu;

    /// <summary>A menu was open, now and when the keys were last read. It hears its key itself: what closes it must not open it again.</summary>
    bool inMenu, wasInMenu;

    /// <summary>What waits for free hands, with the logic frame in which its key was pressed.</summary>
    readonly Dictionary<PlayerKey, int> waiting = [];

    /// <summary>The blow of the blade's own key has begun and not been let go.</summary>
    bool strikes;

    public KeyboardMouseController() => Hears(
        (SystemEvent.UI_BAT_ON_SPRINT_STATE, new DynamicDelegate.Callback<bool>(OnSprint)),
        (SystemEvent.UI_ON_NEAR_ITEM_PICKUP, new DynamicDelegate.Callback<object>(onItemPickUp)),
        (SystemEvent.ON_UNLOCK_MOUSE, new DynamicDelegate.Callback(onUnLockMouse)),
        (SystemEvent.ON_LOCK_MOUSE, new DynamicDelegate.Callback(onLockMouse)),
        (SystemEvent.UI_HUD_ON_JOYSTICK_UP, new DynamicDelegate.Callback<bool>(OnStop)),
        (SystemEvent.PLAYER_CONNECTED, new DynamicDelegate.Callback<int, int>(OnHeardAgain)));

    public void UnLockMouse(bool isStopMouse)
    {
        stopMouse = isStopMouse;
        inMenu = walkedIntoMenu = false;
        Input.CursorLocked = !isStopMouse;
        if (!isStopMouse)
            return;
        isDashing = false;
        OnJoyUp();
    }

    public void onUnLockMouse()
    {
        UnLockMouse(true);
        inMenu = walkedIntoMenu = true;
        RestHands();
    }

    void OnFocus(bool has)
    {
        if (!has)
            RestHands();
    }

    void onLockMouse() => UnLockMouse(false);

    public override void Update()
    {
        if (_character is null)
            return;
        Look();
        bool moved = KeyDir != default, moving = ReadDirection();
        if (Asks(PlayerKey.Sprint))
        {
            dashCg = true;
            isDashing = !isDashing;
            TellSprint(isDashing);
        }
        if (!Data.isBeginNoCtrl)
        {
            MoveByKeys();
        }
        else if (isDashing && moved && !moving)
        {
            // Or he would run off by himself as the fight begins.
            isDashing = false;
            TellSprint(false);
        }
        if (moving && stopMouse)
            UnLockMouse(false);
        ReadKeys(_character);
        if (!wasInMenu)
            ReadMenuKeys(_character);
        wasInMenu = inMenu;
    }

    void Look()
    {
        if (stopMouse || !cameraCtrl || _character!.GetCurStateID() == GameEnum.CharState.Char_UIShow)
            return;
        V2 way = Input.MouseMove;
        if (way == default)
        {
            cameraCtrl.OnIuputStop();
            return;
        }
        V2 turn = Turned(way);
        cameraCtrl.onMouseMove(turn.X, turn.Y);
        V3 look = cameraCtrl.targetLookAt;
        _character.GetCmdPart().On_MouseMove(turn.X, turn.Y, cameraCtrl.GetH(), cameraCtrl.GetV(), look.X, look.Y, look.Z);
    }

    /// <summary>Reads the movement keys as a stick. Walking back, or sideways without W, ends a sprint.</summary>
    bool ReadDirection()
    {
        KeyDir.Y = PlayerKey.Forward.IsHeld() ? 1 : PlayerKey.Back.IsHeld() ? -1 : 0;
        KeyDir.X = PlayerKey.Left.IsHeld() ? -1 : PlayerKey.Right.IsHeld() ? 1 : 0;
        walkedIntoMenu &= KeyDir != default;
        if (walkedIntoMenu)
            KeyDir = default;
        if (isDashing && (KeyDir.Y < 0 || (KeyDir.Y == 0 && KeyDir.X != 0)))
        {
            isDashing = false;
            TellSprint(false);
        }
        bool moving = KeyDir != default;
        JoyAngle = moving ? SimMath.Angle(new V3(KeyDir.X, KeyDir.Y, 0), new V3(0, 1, 0)) * KeyDir.X : 0;
        if (JoyAngle == 0 && moving)
            JoyAngle = KeyDir.Y < 0 ? 180 : 360;
        return moving;
    }

    void MoveByKeys()
    {
        if (onJoyTouch && KeyDir == default)
        {
            isDashing = false;
            OnJoyUp();
            TellSprint(false);
        }
        else if (!onJoyTouch && isDashing && cameraCtrl && cameraCtrl.GetH() != _last_H)
        {
            MoveAlongView();
        }
        else if (KeyDir != default)
        {
            OnJoyMove(KeyDir);
        }
    }

    /// <summary>Moves along the keys; the same direction is not raised twice.</summary>
    public void OnJoyMove(V2 dir)
    {
        if (Data.isBeginNoCtrl)
            return;
        onJoyTouch = true;
        V3 way = ToWorld(dir);
        if (!dashCg && SimMath.DistanceSquared(way, lastDirPos) < 1e-10f)
            return;
        lastDirPos = way;
        dashCg = false;
        Move(way);
    }

    public void OnJoyUp()
    {
        onJoyTouch = false;
        lastDirPos = default;
        if (_character is null)
            return;
        if (isDashing)
            Data.isDashing = true;
        _character.GetCmdPart().On_Joy_Up(isDashing);
    }

    /// <summary>The HUD ends all movement.</summary>
    void OnStop(bool dashing)
    {
        isDashing = onJoyTouch = false;
        lastDirPos = default;
        KeyDir = default;
        _character?.GetCmdPart().On_Joy_Up(false);
    }

    /// <summary>The battle had let go of his stick while it didn't hear him: what he still holds counts anew.</summary>
    void OnHeardAgain(int pvpId, int frame)
    {
        if (pvpId == _character?.charData.PvpId)
            lastDirPos = default;
    }

    protected override void OnSprint(bool on)
    {
        dashCg = false;
        base.OnSprint(on);
    }

    protected override void OnSprintReleased() => OnJoyUp();

    static void TellSprint(bool on) => EventCenter.sendForLua(SystemEvent.KEY_INPUT_ONSPRINT_STATE, on);

    protected override void OnGet_Fun()
    {
        UnLockMouse(true);
        dashCg = onJoyTouch = strikes = false;
        trigger = sight = hook = default;
        // What a dying player asked for must not come in his next life.
        waiting.Clear();
        Engine.App.FocusChanged += OnFocus;
        base.OnGet_Fun();
    }

    protected override void OnRecycle_Fun()
    {
        Input.CursorLocked = false;
        OnRelease_Fun();
    }

    protected override void OnRelease_Fun()
    {
        stopMouse = true;
        onJoyTouch = false;
        Engine.App.FocusChanged -= OnFocus;
        base.OnRelease_Fun();
    }
}
