/*
 * Stops the player, plays a looping crouch pose and waits for the stick, whose push decides
 * between CrouchWalk, CrouchRun and RiseAndDash.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>Keeping still in the crouch.</summary>
public sealed class Crouch : PlayerAction
{
    public Crouch() : base(Stick.Moved) => isLoop = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        SetCharacterController();
        PlayLoop(IsAiming ? "CrouchAimIdle" : "CrouchIdle", 1.667f, 1, 0.15f, frame);
    }

    public void SetCharacterController()
    {
        ShowFloat(AnimatorParameter.PosX, 0);
        ShowFloat(AnimatorParameter.PosY, 0);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        // Aiming and throwing are tested before the dash, so even a full push of the stick only
        // leads to CrouchWalk then.
        if (IsAiming || IsThrowing)
            Start(nameof(CrouchWalk));
        else if (evt.isDash)
            RiseAndDash();
        else
            Start(nameof(CrouchRun));
    }
}
