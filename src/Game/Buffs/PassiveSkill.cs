/*
 * Implements ISkill for skills that can't be used on demand: both the check and the attempt answer
 * false, the label is empty, and subclasses act through the update, execute and release hooks.
 */
namespace LastCamp.Game.Buffs;

/// <summary>A skill that works by itself.</summary>
public class PassiveSkill : ISkill
{
    public int Type;

    public float liftTime { get; set; }
    public bool isCDing { get; set; }
    public bool isActiving { get; set; }
    public float activeLiftTime { get; set; }

    public static PassiveSkill? Create(Character owner, int id) => null;
    public virtual void onUpdate() { }
    public virtual void onPassiveSkillExecute() { }
    public virtual void Release() { }
    public string SkillActionLabel => "";
    public bool chkCanUseSKill() => false;
    public bool UseSkill() => false;
}
