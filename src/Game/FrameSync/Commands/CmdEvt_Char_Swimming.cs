namespace LastCamp.Game.FrameSync;

/// <summary>The character has come into water.</summary>
public sealed class CmdEvt_Char_Swimming() : CmdEvt<CmdEvt_Char_Swimming>(SynCmdType.SwimmingState, CharEvent.Char_Swimming, predicted: true)
{
    public float waterDepth;
    public float waterIdlePosY;
    public float waterMovePosY;
    public float currentWaterPosY;

    internal CmdEvt_Char_Swimming Set(float waterDepth, float waterIdlePosY, float waterMovePosY, float currentWaterPosY)
    {
        this.waterDepth = waterDepth;
        this.waterIdlePosY = waterIdlePosY;
        this.waterMovePosY = waterMovePosY;
        this.currentWaterPosY = currentWaterPosY;
        return this;
    }

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        if (player.AssistComponet is { } probe)
        {
            probe.SetWaterPositionY(waterIdlePosY, waterMovePosY);
            probe.CurrentWaterPosY = currentWaterPosY;
        }
        if (player.GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch)
            player.ChangeState(GameEnum.CharState.Char_Swimming, null, false);
        return true;
    }

    public override void DoCmdEvent()
    {
        base.DoCmdEvent();
        character?.AssistComponet?.OnAnswered();
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref waterDepth);
        v.Next(ref waterIdlePosY);
        v.Next(ref waterMovePosY);
        v.Next(ref currentWaterPosY);
    }
}

public sealed partial class CmdPart
{
    public void On_Char_Swimming(float depth, float idleY, float moveY, float waterY) => Raise(Open<CmdEvt_Char_Swimming>()?.Set(depth, idleY, moveY, waterY));
    public void Do_Char_Swimming(int clientFirstIdx, float depth, float idleY, float moveY, float waterY) => Apply(Open<CmdEvt_Char_Swimming>()?.Set(depth, idleY, moveY, waterY), clientFirstIdx);
}
