namespace LastCamp.Game.Actions.Library;

/// <summary>Treading water forwards while the hands aim, reload or use something.</summary>
public sealed class SwimmingSlowMove() : SwimmingAction(Stick.Both)
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        Float(along: false);
        Data.isMoving = true;
        SetSwimSpeed(player.GetWalkSpeed());
        ShowStick();
        PlayLoop("SwimmingSlowMove", 1, speed, 0.25f, frame);
        player.StartMove();
        ShowRipples(57, attached: true);
    }

    public override void Update()
    {
        base.Update();
        if (Data.currentUpLayerAction == nameof(UpIdle))
            Start(nameof(SwimmingMove));
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        EaseHeight();
        MoveRipples();
    }

    public override void Show(float seconds) => ShowMovePoint();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        player.MoveByEvt(evt);
        ShowStick();
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Swimming));

    public override void executeSwichAction()
    {
        base.executeSwichAction();
        Data.isMoving = false;
    }
}
