namespace LastCamp.Game.Actions.Library;

/// <summary>Being helped up. Crawling on is allowed, and may break the help off by distance.</summary>
public sealed class BeRescued : PlayerAction
{
    public BeRescued() : base(Stick.Both) => isLoop = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        Tell(true);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        Data.isMoving = true;
        if (!Mover.isMoving)
            SetSpeed(CrawlSpeed);
        player.MoveByEvt(evt);
        PlayLoop("Jidao_Pa", 1.067f, speed, 0.15f);
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt)
    {
        StopMove(jumpToo: true);
        PlayLoop("Jidao_Idle", 1.667f, speed, 0.15f);
    }

    public override void executeSwichAction() => Tell(false);

    void Tell(bool helped)
    {
        if (player.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_BERESCUED_STATE, helped);
        player.GetEvent().send(SystemEvent.ON_BERESCUED_STATE, helped);
    }
}
