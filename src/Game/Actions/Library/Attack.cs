namespace LastCamp.Game.Actions.Library;

/// <summary>A single swing that leads to no other.</summary>
public sealed class Attack : SwordSwing
{
    public Attack() : base(1.267f) => totalFrame = FramesIn(1);

    protected override string Clip => "Attack_Sword_01";

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        Watch();
        Swing();
    }

    public override void Update()
    {
        base.Update();
        EndWhenOver();
    }
}
