namespace LastCamp.Game.Controls;

/// <summary>What finger and mouse have in common: directions relative to the camera, dashing along the view, picking up.</summary>
public abstract class PlayerController : Controller
{
    /// <summary>The stick's angle in degrees: 360 straight ahead, 90 right, -90 left, 180 back.</summary>
    protected float JoyAngle;

    protected bool onJoyTouch;
    protected bool isDashing;

    /// <summary>The camera's yaw at the last command that dashed along it.</summary>
    protected float _last_H;

    protected CameraCtrl? cameraCtrl;

    // Made once, since a player gets a controller with each life.
    (string Event, Delegate Listener)[] heard = [];

    protected CharData Data => _character!.charData;

    /// <summary>Names what the controller hears while somebody uses it.</summary>
    protected void Hears(params (string Event, Delegate Listener)[] events) => heard = events;

    protected override void OnGet_Fun()
    {
        foreach ((string name, Delegate listener) in heard)
            EventCenter.eventDispatcher.Add(name, listener);
    }

    protected override void OnRecycle_Fun() => OnRelease_Fun();

    protected override void OnRelease_Fun()
    {
        foreach ((string name, Delegate listener) in heard)
            EventCenter.eventDispatcher.Remove(name, listener);
    }

    public override void init(Character character)
    {
        base.init(character);
        cameraCtrl = character switch
        {
            Player p => p.cameraCtrl,
            Monster m => m.cameraCtrl,
            _ => cameraCtrl,
        };
    }

    /// <summary>The stick's direction in the world: up is where the camera looks, or where the body keeps facing during free look.</summary>
    protected V3 ToWorld(V2 stick, bool mindFreelook = true)
    {
        V3 f;
        if (mindFreelook && (Data.isFreelook || cameraCtrl is { FreeAngleH: not 0 } or { FreeAngleV: not 0 }))
        {
            f = Data.FreelookForward;
        }
        else
        {
            f = ViewForward;
            f.Y = 0;
            f = SimMath.Normalize(f);
        }
        return new V3(f.Z * stick.X + f.X * stick.Y, f.Y * stick.Y, f.Z * stick.Y - f.X * stick.X);
    }

    /// <summary>The main camera's direction; without one, that of the own rig.</summary>
    V3 ViewForward => CameraManager.Instance!.mainCameraTrans is { } main ? main.Forward : cameraCtrl ? cameraCtrl.Node.Forward : new V3(0, 0, 1);

    /// <summary>How far the view turns when a finger or the mouse moves so far.</summary>
    protected V2 Turned(V2 way) => new(_character!.OnInputHandler(MyMath.FixFloat(way.X)), _character.OnInputHandler(MyMath.FixFloat(way.Y)));

    protected void Move(V3 direction) => _character!.GetCmdPart().On_Joy_Move(direction, isDashing, false, JoyAngle, false);

    /// <summary>Dashes on along the camera's yaw.</summary>
    protected void MoveAlongView()
    {
        _last_H = cameraCtrl?.GetH() ?? 0;
        Move(_character!.GetMovePart().getRotation(_last_H));
    }

    /// <summary>The sprint button. Letting go while the keys are held falls back to a run.</summary>
    protected virtual void OnSprint(bool on)
    {
        if (_character is null || Data.isBeginNoCtrl)
            return;
        isDashing = on;
        if (on)
            MoveAlongView();
        else if (!onJoyTouch)
            OnSprintReleased();
        else if (Data.currentBaseAction == GameEnum.ActionLabel.Dash)
            Move(_character.trans.Forward);
    }

    protected virtual void OnSprintReleased() => _character!.GetCmdPart().On_Joy_Up(false);

    protected void onItemPickUp(object? data)
    {
        if (data is not Item item || _character is null)
            return;
        item.TryTikeFrame = ObjManager.CurrRenderFrameId;
        _character.GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, item.getItemPvpId(), 0);
    }
}
