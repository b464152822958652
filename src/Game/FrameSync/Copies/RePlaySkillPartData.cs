namespace LastCamp.Game.FrameSync;

/// <summary>A copy of what a character's skills aim at.</summary>
public sealed class RePlaySkillPartData : Kept<RePlaySkillPartDataInfo>
{
    public void initData(SkillPart part) => part.Save(Record);
    public void SetData(SkillPart part) => part.Load(Record);
}
