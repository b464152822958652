namespace LastCamp.Game.FrameSync;

/// <summary>A copy of what a layer of animation plays; nothing depends on it.</summary>
public sealed class RePlayAniPartData : Kept<RePlayAniPartDataInfo>
{
    public void initData(AniPart part) { }
    public void SetData(AniPart part) { }
}
