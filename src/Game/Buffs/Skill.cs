/*
 * Holds what a button skill needs to know about itself: its table row, its cooldown and its active
 * time. Using it and counting down do nothing here and are left to overrides.
 */
namespace LastCamp.Game.Buffs;

/// <summary>A skill a character uses by a button.</summary>
public class Skill(Character character, int skillId) : ISkill
{
    public Character? character = character;
    /// <summary>
    /// Null for an unknown id; SkillActionLabel then gives an empty text.
    /// </summary>
    public ExcelData.SkillItem? skillitem = ExcelData.Skill.GetValueOrDefault(skillId);
    public float maxTime;

    public float liftTime { get; set; }
    public bool isCDing { get; set; }
    public bool isActiving { get; set; }
    public float activeLiftTime { get; set; }

    public virtual void onUpdate() { }
    public virtual void onPassiveSkillExecute() { }
    public virtual void Release() { }
    public void Type2CancelUseSkill() { }
    public void Type2UseSkillFInish() { }
    public string SkillActionLabel => skillitem?.ActionLabel ?? "";
    /// <summary>
    /// Reset clears both flags, which makes the skill usable again.
    /// </summary>
    public bool chkCanUseSKill() => !isCDing && !isActiving;
    public virtual bool UseSkill() => false;
    public void Reset() => isCDing = isActiving = false;
}
