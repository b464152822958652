/*
 * Listens to the stick on whoever acts, from its frame until the action is switched out or told to
 * stop listening. Each stick event first applies what the flags ask for, such as starting the
 * move, turning or feeding the animator, and then jumps to one of two frames, depending on whether
 * it is a dash.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>From its frame on, the stick steers the action or makes it jump.</summary>
sealed class AFC_EvtCharOnJoyMove_Cmd : AFC_Base_Cmd
{
    /// <summary>
    /// Kept in a field so that adding and removing use the same delegate.
    /// </summary>
    readonly DynamicDelegate.Callback<CmdEvt_Joy_Move> joyMove;
    ObjBase? heard;

    public AFC_EvtCharOnJoyMove_Cmd() => joyMove = onJoyMove;

    public override void execute()
    {
        // The frame can run again, for instance in a loop; dropping the old listener first keeps
        // it to one registration.
        StopListening();
        heard = Obj;
        heard?.GetEvent().addListener(CharEvent.OnJoy_Move, joyMove);
    }

    public override void onSwitchCmd() => StopListening();

    public override void StopListening()
    {
        heard?.GetEvent().removeListener(CharEvent.OnJoy_Move, joyMove);
        heard = null;
    }

    void onJoyMove(CmdEvt_Joy_Move cmd)
    {
        if (heard is not { } who)
            return;
        MovePart move = who.GetMovePart();
        if (Bool("chkToStartMove") && !move.isMoving)
            move.StartMove(cmd.pos, true);
        if (Bool("changeDir"))
            move.SetTargetDir(cmd.pos);
        if (Bool("setAniPosXY") && who is Character character && who.GetAniBasePart().GetAnimator() is { } animator)
        {
            // The angle counts from straight ahead: 0 gives PosX 0 and PosY 1.
            float angle = character.charData.JoyAngle * SimMath.Radians;
            animator.Set(Animator.Id("PosX"), SimMath.Sin(angle));
            animator.Set(Animator.Id("PosY"), SimMath.Cos(angle));
        }
        if (Bool("checkTargetCamOffset"))
            (who as Player)?.checkTargetCamOffset();
        // Last, because the jump may run other commands, and these should find the state that this
        // stick event has set.
        JumpTo(Int(cmd.isDash ? "isDashGoToFrame" : "isNoDashGoToFrame"));
    }
}
