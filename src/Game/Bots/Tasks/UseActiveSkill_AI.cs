/*
 * Carries the use of a skill over several thoughts, one input step in each: key down, key up and,
 * if isCanCancelSkill was true at the start, attack on and then attack off. A plain skill thus
 * succeeds at the second thought, the other kind at the fourth. Both fields keep the place between
 * thoughts, so OnTaskStart must set them anew for each run.
 */
namespace LastCamp.Game.Bots;

/// <summary>Presses and lets go of the skill's key. A skill that waits for a shot gets one.</summary>
public sealed class UseActiveSkill_AI : BotTask
{
    int beginKeyDown; // 0 not yet, 1 pressed, 2 let go
    bool needAttack;

    protected override void OnTaskStart()
    {
        beginKeyDown = 0;
        needAttack = Bot?.GetSkillPart().ActiveSkill?.isCanCancelSkill() == true;
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (bot.GetSkillPart().ActiveSkill is null)
        {
            DebugLog.LogError("UseActiveSkill_AI: no active skill", Mind.PvpId);
            return TaskResult.Failure;
        }
        switch (beginKeyDown)
        {
            case 0:
                Key(bot, 1);
                beginKeyDown = 1;
                return TaskResult.Running;
            case 1:
                Key(bot, 0);
                beginKeyDown = 2;
                return needAttack ? TaskResult.Running : TaskResult.Success;
        }
        Key(bot, 0);
        bot.GetCmdPart().On_Attack(needAttack ? 1 : 0, 0);
        if (!needAttack)
            return TaskResult.Success;
        needAttack = false;
        return TaskResult.Running;
    }

    protected override void OnTaskEnd()
    {
        // Only a task broken off between press and release still holds the key; in state 2 it is
        // already up.
        if (beginKeyDown == 1 && CanAct(out Player? bot))
            Key(bot, 0);
    }

    static void Key(Player bot, int down) => bot.GetCmdPart().On_KeyState(GameEnum.KeyInput.Skill_1, down, 0);
}
