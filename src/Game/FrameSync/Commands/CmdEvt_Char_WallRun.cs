namespace LastCamp.Game.FrameSync;

/// <summary>The character runs up or along a wall.</summary>
public sealed class CmdEvt_Char_WallRun() : CmdEvt<CmdEvt_Char_WallRun>(SynCmdType.WallRunState, predicted: true)
{
    public V3 forward;
    public V3 startPoint;
    public int wallDirection;

    internal void Set(V3 forward, V3 startPoint, int wallDirection)
    {
        this.forward = forward;
        this.startPoint = startPoint;
        this.wallDirection = wallDirection;
    }

    public override bool Do_CmdEvent()
    {
        CharData data = character!.charData;
        data.ActionInt1 = wallDirection;
        data.ActionVec1 = forward;
        data.ActionVec2 = startPoint;
        return true;
    }

    public override void DoCmdEvent()
    {
        base.DoCmdEvent();
        character?.AssistComponet?.OnAnswered();
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = wallDirection;
        m.Value2 = Milli(forward.X);
        m.Value3 = Milli(forward.Y);
        m.Value4 = Milli(forward.Z);
        m.SerValue1 = Milli(startPoint.X);
        m.SerValue2 = Milli(startPoint.Y);
        m.SerValue3 = Milli(startPoint.Z);
    }
}
