namespace LastCamp.Game.Actions.Library;

/// <summary>Climbing up or down, over the top at one end and onto the ground at the other.</summary>
public sealed class LadderMove : LadderAction
{
    const float BelowTop = 2;

    public LadderMove() : base(Stick.Both) => isLoop = true;

    V3 Way => new(0, Climb > 0 ? 1 : -1, 0);

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        Data.isMoving = true;
        Mover.useYspeed = true;
        obj!.moveSpeed = Data.LadderSpeed;
        Mover.StartMove(Way, true);
        ShowClimb(frame);
        ShowPace(Climb);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        Mover.SetTargetDir(Way);
        ShowPace(Climb);
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Ladder));

    public override void Update()
    {
        base.Update();
        V3 at = player.nodeTrans.LocalPosition;
        CmdEvt_Char_Ladder ladder = player.GetCmdPart().CmdEvt_Ladder;
        if (at.Y >= ladder.height - BelowTop)
        {
            V3 ahead = player.nodeTrans.Forward;
            ladder.startPos = new V3(at.X + ahead.X, ladder.height + 0.3f + ahead.Y, at.Z + ahead.Z);
            StartNow(nameof(BraceClimbUp));
        }
        else if (Climb < -0.5f && player.IsGrounded(false))
        {
            if (player.NeedToMove)
                Leave(nameof(Run));
            else
                ToIdle();
        }
    }

    public override void executeSwichAction()
    {
        ShowFloat(AnimatorParameter.AniBaseSpeed, 1);
        StopMove(jumpToo: true);
    }

    public override void onRecycle()
    {
        if (obj is not null)
            ShowFloat(AnimatorParameter.AniBaseSpeed, 1);
        base.onRecycle();
    }
}
