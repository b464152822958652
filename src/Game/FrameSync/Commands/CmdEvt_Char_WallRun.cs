namespace LastCamp.Game.FrameSync;

/// <summary>The character runs up or along a wall.</summary>
public sealed class CmdEvt_Char_WallRun() : CmdEvt<CmdEvt_Char_WallRun>(SynCmdType.WallRunState, CharEvent.Char_WallRun, predicted: true)
{
    public V3 forward;
    public V3 startPoint;
    public int wallDirection;

    internal CmdEvt_Char_WallRun Set(V3 forward, V3 startPoint, int wallDirection)
    {
        this.forward = forward;
        this.startPoint = startPoint;
        this.wallDirection = wallDirection;
        return this;
    }

    public override bool Do_CmdEvent()
    {
        CharData data = character!.charData;
        data.WallDirection = wallDirection;
        data.WallForward = forward;
        data.WallStart = startPoint;
        return true;
    }

    public override void DoCmdEvent()
    {
        base.DoCmdEvent();
        character?.AssistComponet?.OnAnswered();
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref wallDirection);
        v.Next(ref forward);
        v.Go(6);
        v.Next(ref startPoint);
    }
}

public sealed partial class CmdPart
{
    public void On_Char_WallRun(V3 forward, V3 startPoint, int wallDirection) => Raise(Open<CmdEvt_Char_WallRun>()?.Set(forward, startPoint, wallDirection));
    public void Do_Char_WallRun(int clientFirstIdx, V3 forward, V3 startPoint, int wallDirection) => Apply(Open<CmdEvt_Char_WallRun>()?.Set(forward, startPoint, wallDirection), clientFirstIdx);
}
