/*
 * Moves the player at running speed under a crouched clip. Show keeps the displayed direction
 * current, stick moves steer or hand over to RiseAndDash, and letting go leads back to Crouch. The
 * switch-out undoes the moving flag and the camera offset that GotoFrame set.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>The ordinary gait in the crouch.</summary>
public sealed class CrouchRun : PlayerAction
{
    public CrouchRun() : base(Stick.Both) => isLoop = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: false);
        Data.isMoving = true;
        SetSpeed(player.GetRunSpeed());
        PlayLoop("CrouchRun", 0.733f, 1, 0.15f, frame);
        Rig.targetCamOffset = Data.crouchRunCamOffset;
        SetRunDirection();
        player.StartMove();
    }

    public void SetRunDirection()
    {
        ShowRunDirection();
        if (Data.currentUpLayerAction != nameof(UseItem))
            ShowMovePoint();
    }

    public override void Show(float seconds) => SetRunDirection();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        // A dash needs both a full push and ArmsLead being false; otherwise the same push only
        // steers.
        if (ArmsLead || !evt.isDash)
            player.MoveByEvt(evt);
        else
            RiseAndDash();
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Crouch));

    public override void executeSwichAction()
    {
        Data.isMoving = false;
        Rig.ResetTargetCamOffset();
    }
}
