namespace LastCamp.Game.Actions.Library;

/// <summary>Hands on the rungs. The stick's forward part alone decides between up and down.</summary>
public abstract class LadderAction : PlayerAction
{
    protected const float DeadZone = 0.05f;

    protected LadderAction(Stick listens = Stick.None) : base(listens) { }

    protected float Climb => Data.GetRealInputY();

    protected void ShowClimb(int frame) => PlayLoop("Climbing Ladder", 0.767f, speed, 0.1f, frame);

    /// <summary>The clip runs as fast as the hands climb, and backwards on the way down.</summary>
    protected void ShowPace(float pace)
    {
        Animator? animator = Body.GetAnimator();
        if (animator)
            animator!.Set(AnimatorParameter.AniBaseSpeed, pace, 0.05f, Step);
    }

    protected void Leave(string gait)
    {
        Player who = player;
        ToIdleWithoutAction(who);
        who.Act(gait);
    }
}
