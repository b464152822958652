namespace LastCamp.Game.FrameSync;

/// <summary>A copy of how a character moves.</summary>
public sealed class RePlayMovePartData : Kept<RePlayMovePartDataInfo>
{
    public void initData(MovePart part) => part.initRePlayData(this);
    public void SetData(MovePart part) => part.SetRePlayData(this);
}
