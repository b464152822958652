namespace LastCamp.Game.Actions.Library;

/// <summary>The short dodge. It ends whatever the hands were doing.</summary>
public sealed class Roll : DodgeAction
{
    public Roll() => totalFrame = FramesIn(0.555f);

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        StartNow(nameof(UpIdle));
        float blend = Go(args, Data.StamCost_Roll);
        player.AniPlay("Esc_Roll_JFront", Step * frame, 0.833f, speed * 1.5f, blend, 3);
        Duck(Data.isDashing ? Data.DashFOV : Data.RollFOV);
    }

    public override void Update()
    {
        base.Update();
        if (currentFrame >= totalFrame)
            onRollEnd();
    }
}
