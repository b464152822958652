/*
 * Moves the player at walking speed in the crouch for as long as the aim is held. The stick
 * steers, its release leads to Crouch, and Update hands over to a dash or to CrouchRun once the
 * aim is gone.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>Creeping while aiming; without an aim it turns into a crouched run at once.</summary>
public sealed class CrouchWalk : PlayerAction
{
    public CrouchWalk() : base(Stick.Both) => isLoop = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: false);
        Data.isMoving = true;
        SetSpeed(player.GetWalkSpeed());
        ShowStick();
        PlayLoop("CrouchWalk", 1, speed, 0.25f, frame);
        player.StartMove();
    }

    public override void Update()
    {
        base.Update();
        // Only aiming counts here. Crouch also starts this action for a throw, and without an aim
        // the first Update passes it on.
        if (IsAiming)
            return;
        if (Data.isDashing)
            RiseAndDash();
        else
            Start(nameof(CrouchRun));
    }

    public override void Show(float seconds) => ShowMovePoint();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        player.MoveByEvt(evt);
        ShowStick();
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Crouch));

    public override void executeSwichAction() => Data.isMoving = false;
}
