/*
 * Carries the player in a straight line from where it hangs to the ladder event's start position
 * while the climbing clip plays. GotoFrame switches body collisions off and vertical speed on for
 * the move; Arrive puts both back and is called from the switch-out as well as from the recycle.
 * When the clip ends, the state of the player at that moment decides between Dash, Run and idle.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>Pulling oneself over the top of a ladder, through whatever is in the way.</summary>
public sealed class BraceClimbUp : LadderAction
{
    const float totalTime = 1.133f;

    readonly Action ended;
    V3 originPos;
    V3 targetPos;

    public BraceClimbUp() => ended = OnAnimationEnd;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        originPos = player.nodeTrans.LocalPosition;
        targetPos = player.GetCmdPart().CmdEvt_Ladder.startPos;
        SetCollisions(false);
        // The way is spread over the nominal length of the clip: 2.266 units in 1.133 seconds give
        // a speed of 2.
        SetSpeed(SimMath.Distance(originPos, targetPos) / totalTime);
        Mover.useYspeed = true;
        Mover.StartMoveTo(targetPos, true, false);
        Body.Play("Braced hang to crouch", Step * frame, totalTime, speed, 0.1f, 1, true, false);
        Body.endAniAction = ended;
        SoundManager.PlayAt(player, GameSoundId.Climb);
    }

    public void OnAnimationEnd()
    {
        // An end callback that comes after the recycle must not switch the player's state.
        if (isRecycleState)
            return;
        if (Data.isDashing)
            Leave(nameof(Dash));
        else if (player.NeedToMove)
            Leave(nameof(Run));
        else
            ToIdle();
    }

    void SetCollisions(bool on)
    {
        CharacterController? body = player.characterController;
        if (body)
            body!.Collides = on;
    }

    void Arrive()
    {
        SetCollisions(true);
        Mover.useYspeed = false;
    }

    public override void executeSwichAction() => Arrive();

    public override void onRecycle()
    {
        if (player is not null)
            Arrive();
        base.onRecycle();
    }
}
