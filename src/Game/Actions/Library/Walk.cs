namespace LastCamp.Game.Actions.Library;

/// <summary>The gait of somebody who aims: slow, and in any direction without turning away.</summary>
public sealed class Walk : PlayerAction
{
    public Walk() : base(Stick.Both) => isLoop = true;

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        Data.isMoving = true;
        SetSpeed(player.GetWalkSpeed());
        PlayLoop("Walk", 1, speed, 0.25f, frame);
        ShowStick();
        player.StartMove();
    }

    public override void Update()
    {
        base.Update();
        if (!IsAiming || Data.currentUpLayerAction is not (nameof(Aiming) or nameof(ScopeAiming)))
            doRunLabel();
    }

    public void doRunLabel() => Start(Data.isDashing ? nameof(Dash) : nameof(Run));

    public override void Show(float seconds) => ShowMovePoint();

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        ShowStick();
        player.MoveByEvt(evt);
    }

    public override void onJoyUp(CmdEvt_Joy_Up evt) => Start(nameof(Stand));

    public override void executeSwichAction() => Data.isMoving = false;
}
