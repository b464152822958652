namespace LastCamp.Game.Actions.Library;

/// <summary>Opens the sword combo.</summary>
public sealed class Attack_Sword_01 : ComboSwing
{
    public Attack_Sword_01() : base(1.267f, 5, 7, 1008014)
    {
        totalFrame = FramesIn(1.267f);
        chain = (At(18), nameof(Attack_Sword_02));
        free = At(22);
    }

    public override void executeSwichAction()
    {
        base.executeSwichAction();
        StopMove(jumpToo: false);
    }
}
