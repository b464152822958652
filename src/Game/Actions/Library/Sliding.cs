namespace LastCamp.Game.Actions.Library;

/// <summary>A dodge of about a second: shorter uphill, longer downhill, and a fall where the ground ends.</summary>
public sealed class Sliding : DodgeAction
{
    V3 lastPos;
    float DirY;

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        totalFrame = FramesIn(1);
        float blend = Go(args, Data.StamCost_Sliding);
        player.AniPlay("Sliding", Step * frame, 1, speed, blend, 0);
        Duck(Data.RollFOV);
        SoundManager.PlayAt(player, GameSoundId.Slide);
        lastPos = player.nodeTrans.Position;
    }

    public override void Update()
    {
        base.Update();
        V3 pos = player.nodeTrans.Position;
        DirY = pos.Y - lastPos.Y;
        lastPos = pos;
        if (DirY > 0)
            totalFrame--;
        if (currentFrame < totalFrame)
            return;

        if (DirY >= -0.05f)
        {
            onRollEnd();
        }
        else if (DirY <= -0.3f && player.IsNeedFall())
        {
            cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
            Mover.doNeeFall(true);
        }
    }
}
