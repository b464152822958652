namespace LastCamp.Game.Actions.Library;

/// <summary>Running and dashing: a looping gait that may open with another clip, such as the end of a jump.</summary>
public abstract class RunningAction : PlayerAction
{
    readonly float length;
    readonly float blend;
    readonly Action loop;

    protected RunningAction(float length, float blend) : base(Stick.Both)
    {
        this.length = length;
        this.blend = blend;
        isLoop = true;
        loop = doRunAni;
    }

    /// <summary>Arguments are a direction, a blend time, and the name, length and speed of an opening clip.</summary>
    protected void Go(int frame, ActionParams args)
    {
        float into = args.Count >= 2 ? args[1].Float : args.Count == 1 ? 0.15f : blend;
        if (args.Count >= 5)
        {
            Body.Play(args[2].Text, 0, args[3].Float, args[4].Float, into, 1, false, false);
            Body.endAniAction = loop;
        }
        else
        {
            PlayLoop(name, length, speed, into, frame);
        }
        player.StartMove();
    }

    public virtual void doRunAni()
    {
        if (!isRecycleState)
            PlayLoop(name, length, speed, blend);
    }

    public override void executeSwichAction()
    {
        Data.isMoving = false;
        Rig.ResetTargetOffsets();
    }
}
