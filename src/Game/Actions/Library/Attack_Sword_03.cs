namespace LastCamp.Game.Actions.Library;

/// <summary>The third swing of the combo, with the longest lunge.</summary>
public sealed class Attack_Sword_03 : ComboSwing
{
    public Attack_Sword_03() : base(1.2f, 7, 4, 1008016)
    {
        chain = (At(20), nameof(Attack_Sword_04));
        free = At(24);
    }

    public override void executeSwichAction()
    {
        base.executeSwichAction();
        StopMove(jumpToo: false);
    }
}
