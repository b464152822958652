namespace LastCamp.Game.FrameSync;

/// <summary>The character takes hold of a ladder.</summary>
public sealed class CmdEvt_Char_Ladder() : CmdEvt<CmdEvt_Char_Ladder>(SynCmdType.LadderState, predicted: true)
{
    public V3 startPos;
    public float rotationY;
    public float height;

    internal void Set(V3 startPos, float rotationY, float height)
    {
        this.startPos = startPos;
        this.rotationY = rotationY;
        this.height = height;
    }

    public override void DoCmdEvent()
    {
        base.DoCmdEvent();
        character?.AssistComponet?.OnAnswered();
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = Milli(startPos.X);
        m.Value2 = Milli(startPos.Y);
        m.Value3 = Milli(startPos.Z);
        m.Value4 = Milli(rotationY);
        m.Value5 = Milli(height);
    }
}
