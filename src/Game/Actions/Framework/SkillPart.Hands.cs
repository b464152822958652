namespace LastCamp.Game.Actions.Framework;

// Somebody's hands are as far for all others as they were on his own device when he did the next thing.
public sealed partial class SkillPart
{
    /// <summary>Whether a skill begins when its key is pressed now.</summary>
    internal bool CanBegin(ISkill skill) => skill.chkCanUseSKill() && chkCancelLvActionSkill(skill.SkillActionLabel())
        && (_char?.GetCurStateID() != GameEnum.CharState.Char_Hurt || skill is Skill { skillitem.OnHurtCanUse: true });

    /// <summary>
    /// The hands run so many frames more than all else, or, below 0, stand still for so many. What they begin next owes nothing, and what waits for its
    /// player, as an aim does, can't be too far.
    /// </summary>
    internal void Owe(int frames)
    {
        int missing = frames - upSlot.Rest;
        upSlot.Rest = currentUpAction?.FramesLeft > 0 ? Math.Max(0, -missing) : 0;
        for (; missing > 0; missing--)
        {
            RunHands();
            EndHands();
        }
    }

    void RunHands()
    {
        if (currentUpAction is { _pause: false } upper)
            upper.Update();
    }

    /// <summary>After everybody has moved.</summary>
    void EndHands() => currentUpAction?.LateUpdate();
}
