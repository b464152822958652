namespace LastCamp.Game.Actions.Library;

/// <summary>
/// What the actions of player characters share: the player and its parts, the stick, clips, gait speeds and successors.
/// Starting a label on the own layer recycles this action, so whoever does that and goes on keeps the player in a local.
/// </summary>
public abstract class PlayerAction : ActionBase
{
    /// <summary>Which stick commands an action hears while it runs.</summary>
    [Flags]
    protected enum Stick
    {
        None = 0,
        Moved = 1,
        Released = 2,
        Both = Moved | Released,
    }

    readonly DynamicDelegate.Callback<CmdEvt_Joy_Move>? stickMoved;
    readonly DynamicDelegate.Callback<CmdEvt_Joy_Up>? stickReleased;

    protected PlayerAction(Stick listens = Stick.None)
    {
        if ((listens & Stick.Moved) != 0)
            stickMoved = onJoyMove;
        if ((listens & Stick.Released) != 0)
            stickReleased = onJoyUp;
    }

    /// <summary>The acting player; none while the action lies in its pool or runs on something that is no player.</summary>
    public Player player = null!;

    protected static float Step => GameSettings.Instance.fixDeltaTime;
    protected CharData Data => player.charData;
    protected MovePart Mover => obj!.GetMovePart();
    protected AniPart Body => obj!.GetAniBasePart();
    protected AniPart Arms => player.GetAniUpPart();
    protected CameraCtrl Rig => player.cameraCtrl;
    protected WeaponSystem Weapons => player.weaponSystem;

    protected bool IsAiming => Data.aimState != GameEnum.AimState.Null;

    /// <summary>A downed character gets slower each time.</summary>
    protected float CrawlSpeed => Data.GetRescueItem()?.FallingSpeed ?? 0;

    /// <summary>The gait that suits the held stick.</summary>
    protected string Gait => IsAiming ? nameof(Walk) : Data.isDashing ? nameof(Dash) : nameof(Run);

    /// <summary>The upper body holds a hook or a grenade ready.</summary>
    protected bool IsThrowing => Data.currentUpLayerAction is nameof(UseGrapple) or nameof(UseGrenade);

    /// <summary>The upper body faces the camera while the legs go where the stick points.</summary>
    protected bool ArmsLead => IsThrowing || Data.currentUpLayerAction == nameof(UpAttack);

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        player = (owner as Player)!;
        if (stickMoved is not null)
            owner.GetEvent().addListener(CharEvent.OnJoy_Move, stickMoved);
        if (stickReleased is not null)
            owner.GetEvent().addListener(CharEvent.OnJoy_Up, stickReleased);
    }

    public override void onRecycle()
    {
        if (obj is not null && stickMoved is not null)
            obj.GetEvent().removeListener(CharEvent.OnJoy_Move, stickMoved);
        if (obj is not null && stickReleased is not null)
            obj.GetEvent().removeListener(CharEvent.OnJoy_Up, stickReleased);
        player = null!;
        base.onRecycle();
    }

    public virtual void onJoyMove(CmdEvt_Joy_Move evt) { }

    public virtual void onJoyUp(CmdEvt_Joy_Up evt) { }

    /// <summary>Whole logic frames that fit into this time.</summary>
    protected static int FramesIn(float seconds) => (int)(seconds / Step);

    /// <summary>The number of logic frames nearest to this time, halves to the even one.</summary>
    protected static int FramesNear(float seconds) => (int)MathF.Round(seconds / Step);

    /// <summary>Asks the character's state and the cancel rule for a successor.</summary>
    protected bool Start(string label, ActionParams args = default) => obj!.Act(label, args);

    /// <summary>Ends what he bent down for: who crouched before does so again.</summary>
    protected void GetUp() => Start(player.GetCurStateID() == GameEnum.CharState.Char_Crouch ? nameof(Crouch) : nameof(Stand));

    /// <summary>Starts a label past the cancel rule.</summary>
    protected bool StartNow(string label, ActionParams args = default) => obj!.ActAnyway(label, args);

    protected void StopMove(bool jumpToo)
    {
        Mover.StopMove(false, true, jumpToo);
        player?.charData.isMoving = false;
    }

    protected void SetSpeed(float speed)
    {
        obj!.moveSpeed = speed;
        Mover.speed = speed;
    }

    /// <summary>Back to the idle state, which then starts a gait or "Stand" by itself.</summary>
    protected void ToIdle() => player.ChangeState(GameEnum.CharState.Char_Idle, null, true);

    /// <summary>Back to the idle state; the caller starts the next base action at once.</summary>
    protected static void ToIdleWithoutAction(Player who) => who.ChangeState(GameEnum.CharState.Char_Idle, StateParam.OwnAction, true);

    /// <summary>Leaves the crouch first, since a dash is never crouched.</summary>
    protected void RiseAndDash()
    {
        Player who = player;
        ToIdleWithoutAction(who);
        who.Act(nameof(Dash));
    }

    protected void PlayLoop(string clip, float length, float rate, float blend, int frame = 0) =>
        Body.Play(clip, Step * frame, length, rate, blend, 0, true, false);

    protected void PlayOnce(string clip, float length, float rate, float blend, Action? ended = null)
    {
        Body.Play(clip, 0, length, rate, blend, 1, true, false);
        Body.endAniAction = ended;
    }

    protected void ShowFloat(int parameter, float value)
    {
        Animator? animator = Body.GetAnimator();
        if (animator)
            animator!.Set(parameter, value);
    }

    /// <summary>The legs follow the stick, whatever the body faces.</summary>
    protected void ShowStick()
    {
        ShowFloat(AnimatorParameter.PosX, Data.GetInputX());
        ShowFloat(AnimatorParameter.PosY, Data.GetInputY());
    }

    protected void ShowMovePoint() => ShowFloat(AnimatorParameter.AniBaseSpeed, Mover.movePoint / 10000f);

    /// <summary>Runs straight ahead, or sideways and backwards while the body has to face something.</summary>
    protected void ShowRunDirection()
    {
        if (ArmsLead || Data.LockedForwardMove)
        {
            ShowStick();
            return;
        }
        ShowFloat(AnimatorParameter.PosX, 0);
        ShowFloat(AnimatorParameter.PosY, 1);
    }

    /// <summary>The short blur of a sudden burst of speed, for whoever looks over this player's shoulder.</summary>
    protected void BlurView()
    {
        if (!GameSettings.IsServerPort && player.isCamTarget())
            CameraEffectManager.PlayRadialBlur(new V2(0.5f, 0.5f), 0.4f, 0.25f, 2, 6, 1, 0, 0);
    }
}
