namespace LastCamp.Game.Actions.Library;

/// <summary>Ends the sword combo and may hit the same enemies twice.</summary>
public sealed class Attack_Sword_04 : ComboSwing
{
    readonly int firstHit = At(4);
    readonly int secondHit = At(14);
    readonly int givesWay = At(22);

    public Attack_Sword_04() : base(1.2f, 1, 4, 1008017) => free = At(26);

    protected override bool LeadsOn()
    {
        CanMulplyHit = currentFrameInt == firstHit || currentFrameInt == secondHit;
        if (CanMulplyHit || currentFrameInt < givesWay)
            return false;
        GiveWay();
        return currentFrameInt >= free && player.checkCanMove();
    }

    public override void executeSwichAction()
    {
        base.executeSwichAction();
        StopMove(jumpToo: false);
    }
}
