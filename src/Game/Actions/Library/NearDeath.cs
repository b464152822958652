namespace LastCamp.Game.Actions.Library;

/// <summary>Lying downed.</summary>
public sealed class NearDeath : PlayerAction
{
    readonly Action fallen;

    public NearDeath() : base(Stick.Moved)
    {
        isLoop = true;
        fallen = OnAnimationEnd;
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        if (Data.IsCollapsing)
            PlayOnce("Jidao", 0.6f, 1, 0.1f, fallen);
        else
            PlayLoop("Jidao_Idle", 1.667f, speed, 0.15f, frame);
    }

    public void OnAnimationEnd()
    {
        if (!isRecycleState)
            PlayLoop("Jidao_Idle", 1.667f, 1, 0.15f);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) => Start(nameof(NearDeathMove));

    public override void executeSwichAction()
    {
        Data.IsCollapsing = false;
        Body.endAniAction = null;
    }
}
