namespace LastCamp.Game.Actions.Library;

/// <summary>The ordinary gait.</summary>
public sealed class Run() : RunningAction(0.667f, 0.15f)
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        SetSpeed(player.GetRunSpeed());
        Data.isMoving = true;
        Rig.SetTargetOffsets(Data.standPivotOffset, Data.runCamOffset);
        Go(frame, args);
    }

    public override void doRunAni()
    {
        if (isRecycleState)
            return;
        SetRunDirection();
        base.doRunAni();
    }

    public void SetRunDirection()
    {
        ShowRunDirection();
        if (Data.currentUpLayerAction != nameof(UseItem))
            ShowMovePoint();
    }

    public override void Update()
    {
        base.Update();
        if (Data.isDashing && !ArmsLead)
            Start(nameof(Dash));
    }

    public override void Show(float seconds) => SetRunDirection();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        if (ArmsLead || !evt.isDash)
            player.MoveByEvt(evt);
        else
            Start(nameof(Dash));
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Stand));
}
