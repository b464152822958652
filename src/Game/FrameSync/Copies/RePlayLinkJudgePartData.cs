namespace LastCamp.Game.FrameSync;

/// <summary>Links and judges belong to buffs and actions, which make them again.</summary>
public sealed class RePlayLinkJudgePartData : Kept<RePlayLinkJudgePartDataInfo>
{
    public void initData(LinkJudgePart part) { }
    public void SetData(LinkJudgePart part) { }
}
