namespace LastCamp.Game.Actions.Library;

/// <summary>Standing still. Most moves end here, and a held stick turns it into a gait at once.</summary>
public sealed class Stand : PlayerAction
{
    const float IdleLength = 1.667f;

    readonly Action completed;

    public Stand() : base(Stick.Moved)
    {
        isLoop = true;
        completed = OnAnimCompleted;
    }

    /// <summary>Who stands on a stage is at ease.</summary>
    string IdleClip => player is { isUI_Show: true } ? GameEnum.ActionLabel.UI_Show_Stand_01 : "Idle";

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        if (player is null || player.checkCanMove())
            return;

        if (args.Count >= 3)
        {
            Body.Play(args[0].Text, 0, args[1].Float, args[2].Float, 0.15f, 1, false, false);
            Body.endAniAction = completed;
        }
        else if (args.Count > 0)
        {
            if (Data.m_IsUIchar)
                Data.openUIHandIK = true;
            PlayLoop(IdleClip, IdleLength, 1, args[0].Float, frame);
        }
        else if (IsAiming)
        {
            PlayLoop("AimIdle", IdleLength, 1, 0.15f, frame);
        }
        else
        {
            if (Data.m_IsUIchar)
                Data.openUIHandIK = true;
            PlayLoop(IdleClip, IdleLength, 1, Data.m_IsUIchar ? 0 : 0.3f, frame);
        }
    }

    public void OnAnimCompleted()
    {
        if (!isRecycleState)
            Body.Play(IsAiming ? "AimIdle" : IdleClip, 0, IdleLength, 1, 0.15f, 0, false, false);
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt)
    {
        if (player is not null)
            Start(IsAiming || IsThrowing ? nameof(Walk) : evt.isDash ? nameof(Dash) : nameof(Run));
    }

    public override void executeSwichAction()
    {
        if (player is not null)
            Data.openUIHandIK = false;
    }
}
