namespace LastCamp.Game.Actions.Framework;

// What keeps somebody's hands busy can end a little sooner where others see him, as it has ended on his own device.
public sealed partial class SkillPart
{
    /// <summary>Logic frames until the hands are free by themselves; 0 if they are, or wait for something else.</summary>
    internal int HandsLeft => currentUpAction?.FramesLeft ?? 0;

    /// <summary>What somebody's hands do, as a number for messages; 0 for nothing.</summary>
    internal static int HandsOf(CharData data) =>
        data.currentUpLayerAction is GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.Null ? 0 : ActionManager.instance.getActionID(data.currentUpLayerAction);

    /// <summary>Whether a skill begins when its key is pressed now.</summary>
    internal bool CanBegin(ISkill skill) => skill.chkCanUseSKill() && chkCancelLvActionSkill(skill.SkillActionLabel())
        && (_char?.GetCurStateID() != GameEnum.CharState.Char_Hurt || skill is Skill { skillitem.OnHurtCanUse: true });

    /// <summary>Brings to its end what the hands do. Gives the logic frames that it took.</summary>
    internal int FreeHands()
    {
        const int Successor = 2; // frames until the next action takes over
        if (currentUpAction is not { } busy)
            return 0;
        int frames = 0, most = busy.FramesLeft + Successor, use = busy.HandOuts;
        for (; frames < most && currentUpAction == busy && busy.HandOuts == use; frames++)
            busy.Update();
        return frames;
    }

    internal void RunHands(int frames)
    {
        for (int i = 0; i < frames; i++)
            currentUpAction?.Update();
    }
}
