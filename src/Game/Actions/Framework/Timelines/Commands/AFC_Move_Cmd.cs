/*
 * Hands the event's speeds and switches to the MovePart of whoever acts, then starts the kind of
 * move that moveType names. Moves to a point can also listen for Move_End and jump to another
 * frame when it comes. Switching the action out stops both the listening and the move.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>Sends whoever acts on its way: ahead, after its target, to a point or along the stick.</summary>
sealed class AFC_Move_Cmd : AFC_Base_Cmd
{
    /// <summary>
    /// Share of the speed for a stick move without a direction: 8 becomes 2.
    /// </summary>
    const float FromStanding = 0.25f;

    readonly DynamicDelegate.Callback moveEnded;
    ObjBase? heard;

    public AFC_Move_Cmd() => moveEnded = onMoveToPosEnd;

    public override void execute()
    {
        // Otherwise the end of a move started by an earlier run could still cause a jump.
        StopListening();
        if (Obj is not { } who)
            return;
        MovePart move = who.GetMovePart();
        bool useMovePoint = Bool("useMovePoint");
        // Written afresh on each run, so the cut for a stick at rest doesn't add up from one run
        // to the next.
        move.speed = Float("speed");
        move.MaxSpeed = Float("MaxSpeed");
        move.AcceleratedSpeed = Float("acceleratedSpeed");
        move.useYspeed = Bool("useYspeed");
        move.ZeroSpeedStop = Bool("zeroSpeedStop");
        move.useWeightPower = Bool("useWeightPower");
        move.useMovePoint = useMovePoint;
        switch ((GameEnum.MoveType)Int("moveType"))
        {
            case GameEnum.MoveType.ForwardMove:
                move.StartMove(move.forwardDirection, useMovePoint);
                break;
            case GameEnum.MoveType.Follow:
                move.followMyTarget();
                break;
            // Without a target no case fits and no move starts, though the speeds above have been
            // set.
            case GameEnum.MoveType.TargetPointMove when who.Target is { } target:
                MoveTo(who, target.nodeTrans.Position, useMovePoint);
                break;
            case GameEnum.MoveType.AFC_PosMove:
                MoveTo(who, who.objData.AFC_Pos, useMovePoint);
                break;
            case GameEnum.MoveType.Char_JoyDirMove when who is Character:
                if (who.objData.dirPos == default)
                {
                    // A blow may just have turned him to where he looks. A whole lunge would take him past whoever stands there.
                    move.SetRotation(who.nodeTrans.Forward, true);
                    move.speed *= FromStanding;
                }
                move.StartMove(who.objData.dirPos, useMovePoint);
                break;
        }
    }

    public override void onSwitchCmd()
    {
        StopListening();
        Obj?.GetMovePart().StopMove(false, true, false);
    }

    public override void StopListening()
    {
        heard?.GetEvent().removeListener(CharEvent.Move_End, moveEnded);
        heard = null;
    }

    void MoveTo(ObjBase who, V3 point, bool useMovePoint)
    {
        who.GetMovePart().StartMoveTo(point, useMovePoint, false);
        // -1 asks for no jump, so nothing needs to listen.
        if (Int("MoveEndGoToFrame") == -1)
            return;
        // Registered only after the move has started, so an end raised during the start itself
        // doesn't cause the jump.
        heard = who;
        who.GetEvent().addListener(CharEvent.Move_End, moveEnded);
    }

    void onMoveToPosEnd()
    {
        // Before the jump, which may run this command again: stopping afterwards would take away
        // the listener of the new move.
        StopListening();
        JumpTo(Int("MoveEndGoToFrame"));
    }
}
