namespace LastCamp.Game.FrameSync;

/// <summary>The character has come into water.</summary>
public sealed class CmdEvt_Char_Swimming() : CmdEvt<CmdEvt_Char_Swimming>(SynCmdType.SwimmingState, predicted: true)
{
    public float waterDepth;
    public float waterIdlePosY;
    public float waterMovePosY;
    public float currentWaterPosY;

    internal void Set(float waterDepth, float waterIdlePosY, float waterMovePosY, float currentWaterPosY)
    {
        this.waterDepth = waterDepth;
        this.waterIdlePosY = waterIdlePosY;
        this.waterMovePosY = waterMovePosY;
        this.currentWaterPosY = currentWaterPosY;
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

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = Milli(waterDepth);
        m.Value2 = Milli(waterIdlePosY);
        m.Value3 = Milli(waterMovePosY);
        m.Value4 = Milli(currentWaterPosY);
    }
}
