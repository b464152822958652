namespace LastCamp.Game.Actions.Framework;

// Somebody's hands are as far for all others as they were on his own device when he did the next thing.
public sealed partial class SkillPart
{
    /// <summary>What the hands do that stands still, and for how many frames.</summary>
    string? resting;
    int restsFor;

    /// <summary>Whether a skill begins when its key is pressed now.</summary>
    internal bool CanBegin(ISkill skill) => skill.chkCanUseSKill() && chkCancelLvActionSkill(skill.SkillActionLabel())
        && (_char?.GetCurStateID() != GameEnum.CharState.Char_Hurt || skill is Skill { skillitem.OnHurtCanUse: true });

    /// <summary>The hands run so many frames more than all else, or, below 0, stand still for so many: on their player's device they are as far.</summary>
    internal void Owe(int frames)
    {
        for (int i = 0; i < frames; i++)
            currentUpAction?.Update();
        if (frames < 0 && currentUpAction is { FramesLeft: > 0 } busy)
            (resting, restsFor) = (busy.poolname, -frames);
    }

    bool Rests(ActionBase upper) => restsFor > 0 && restsFor-- > 0 && upper.poolname == resting;
}
