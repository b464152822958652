/*
 * Plays a flinch with an optional push, and ends after 0.7 seconds or when the time of the push is
 * over. GotoFrame calls TakeHit before doMove because the push is read from hitDataHurt. The end
 * leads to Dead for a dying character and to idle for others.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>A flinch and a push back on the spot.</summary>
public sealed class Hurt : HurtAction
{
    public Hurt()
    {
        actionType = GameEnum.ActionType.Skill;
        totalFrame = FramesIn(0.7f);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        TakeHit(frame);
        doMove();
        player.GetSkillPart().slowResume(1);
        Body.Play("Hurt", 0, 0.7f, 1, 0, 0, false, false);
    }

    public void doMove()
    {
        if (hitDataHurt is not null && hitDataHurt.powerZ != 0)
            Push(hitDataHurt.powerZ, hitDataHurt.powerZAspeed);
    }

    public override void Update()
    {
        base.Update();
        FreezeOnce();
        // Without hit data, or with a powerZTime of 0, only the length of the action counts; 0.3
        // ends it on the first update past 0.3 seconds.
        float pushed = hitDataHurt?.powerZTime ?? 0;
        if (isFinish() || pushed > 0 && currentFrame * Step > pushed)
            onEndAction();
    }

    public void onEndAction()
    {
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        if (IsDying)
            Start(nameof(Dead));
        else
            ToIdle();
    }

    public override void executeSwichAction() => StopMove(jumpToo: false);
}
