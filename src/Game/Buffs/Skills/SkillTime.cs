namespace LastCamp.Game.Buffs;

/// <summary>The times of a skill: first it is active, then it cools down.</summary>
public abstract class SkillTime
{
    public int skillId { get; set; }
    public float liftTime { get; set; }
    public float maxTime { get; set; }
    public bool isCDing { get; set; }
    public float activeLiftTime { get; set; }
    public bool isActiving { get; set; }
    public bool isPassiveSkill { get; set; }

    public void Reset()
    {
        liftTime = activeLiftTime = 0;
        isCDing = isActiving = false;
    }

    /// <summary>One logic frame. A skill that is active without a time stays so until it is told otherwise.</summary>
    public virtual void onUpdate()
    {
        float step = GameSettings.Instance.fixDeltaTime;
        if (isActiving)
        {
            if (activeLiftTime <= 0)
                return;
            activeLiftTime -= step;
            if (activeLiftTime > 0)
                return;
            isCDing = true;
            isActiving = false;
            OnActivingFinish();
        }
        else if (isCDing)
        {
            liftTime -= step;
            if (liftTime > 0)
                return;
            isCDing = false;
            liftTime = 0;
            OnCDingFinish();
        }
    }

    public virtual void OnCDingFinish() { }
    public virtual void OnActivingFinish() { }
}
