namespace LastCamp.Game.Actions.Library;

/// <summary>Getting up from the ground.</summary>
public sealed class StandUp : PlayerAction
{
    const float aniLens = 0.7f;

    public StandUp()
    {
        actionType = GameEnum.ActionType.Skill;
        totalFrame = FramesNear(aniLens);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        Data.lowFLy = Data.isLie = false;
        Data.isStandUp = true;
        Start(nameof(UpIdle));
        player.SetCharacterCtrlHeight(Data.BodyHeight, false);
        Body.Play("StandUp", 0, aniLens, 1, 0.1f, 1, false, false);
    }

    public override void Update()
    {
        base.Update();
        if (!isFinish())
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        ToIdle();
    }

    public override void executeSwichAction() => Data.isStandUp = false;
}
