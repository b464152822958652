namespace LastCamp.Game.Actions.Library;

/// <summary>Crawling while downed.</summary>
public sealed class NearDeathMove : PlayerAction
{
    public NearDeathMove() : base(Stick.Both) => isLoop = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        SetSpeed(CrawlSpeed);
        Data.isMoving = true;
        PlayLoop("Jidao_Pa", 1.067f, speed, 0.15f, frame);
        player.StartMove();
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        if (!Mover.isMoving)
            player.StartMove();
        Mover.SetTargetDir(evt.pos);
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(NearDeath));

    public override void executeSwichAction() => Data.isMoving = false;
}
