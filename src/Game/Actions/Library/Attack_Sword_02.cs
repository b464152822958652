namespace LastCamp.Game.Actions.Library;

/// <summary>The second swing of the combo; the only one that turns with the stick.</summary>
public sealed class Attack_Sword_02 : ComboSwing
{
    public Attack_Sword_02() : base(1.067f, 5, 3, 1008015)
    {
        chain = (At(17), nameof(Attack_Sword_03));
        free = At(20);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        Watch();
        Start(nameof(UpIdle));
        if (Data.dirPos != default)
            Mover.SetRotation(Data.dirPos, true);
        Swing();
        Lunge();
        Trail();
    }
}
