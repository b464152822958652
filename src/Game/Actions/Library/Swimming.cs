namespace LastCamp.Game.Actions.Library;

/// <summary>Floating in place.</summary>
public sealed class Swimming() : SwimmingAction(Stick.Moved)
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        Float(along: false);
        ShowRipples(56, attached: false);
        PlayLoop("SwimmingIdle", 1.208f, speed, 0.15f, frame);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) =>
        Start(Data.currentUpLayerAction == nameof(UpIdle) ? nameof(SwimmingMove) : nameof(SwimmingSlowMove));

    public override void LateUpdate()
    {
        base.LateUpdate();
        EaseHeight();
    }
}
