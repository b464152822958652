/*
 * Waits for the stick to be let go, from its frame until the action is switched out or told to
 * stop listening. The handler applies the event's flags and then jumps to GoToFrame.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>From its frame on, letting go of the stick makes the action jump.</summary>
sealed class AFC_EvtCharOnJoyUp_Cmd : AFC_Base_Cmd
{
    readonly DynamicDelegate.Callback<CmdEvt_Joy_Up> joyUp;
    ObjBase? heard;

    public AFC_EvtCharOnJoyUp_Cmd() => joyUp = onJoyUp;

    public override void execute()
    {
        // Takes off the listener of an earlier run, so that one release doesn't jump twice.
        StopListening();
        heard = Obj;
        heard?.GetEvent().addListener(CharEvent.OnJoy_Up, joyUp);
    }

    public override void onSwitchCmd() => StopListening();

    /// <summary>
    /// Uses the object remembered in heard, the one that was registered, and does nothing when
    /// called again.
    /// </summary>
    public override void StopListening()
    {
        heard?.GetEvent().removeListener(CharEvent.OnJoy_Up, joyUp);
        heard = null;
    }

    void onJoyUp(CmdEvt_Joy_Up cmd)
    {
        if (heard is not { } who)
            return;
        if (Bool("stopMove") && !who.GetMovePart().isMoving)
            who.GetMovePart().StopMove(Bool("needEvent"), Bool("resSpeed"), Bool("resJumpSpeed"));
        if (Bool("checkTargetCamOffset"))
            (who as Player)?.checkTargetCamOffset();
        JumpTo(Int("GoToFrame"));
    }
}
