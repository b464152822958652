namespace LastCamp.Game.Bots;

/// <summary>Hands the strength of the bot's level to the other tasks, when the tree is made ready.</summary>
sealed class InitTask(InitTask.Fill fill) : BotTask
{
    internal delegate void Fill(InitTask task, ExcelData.AILevelItem level);

    // Hurt, the bot looks for cover with this probability and below these points.
    public Shared AIHurt_FindCover, AIHurt_FindCover_HP;

    public Shared ReloadFindCover, ReloadFindCoverHp, HurtMoveRange;

    // How fast the aim follows an enemy: closing in, before the first shot, and while firing.
    public Shared BeginAtkFocusSpeed = new(4), AtkWaitSpeed = new(3), AtkSpeed = new(2.2f);

    internal static void Caution(InitTask task, ExcelData.AILevelItem level)
    {
        task.Set(ref task.AIHurt_FindCover, level.Top_Hurt_FindCover);
        task.Set(ref task.AIHurt_FindCover_HP, level.Top_Hurt_FindCoverHp);
    }

    internal static void Fighting(InitTask task, ExcelData.AILevelItem level)
    {
        task.Set(ref task.ReloadFindCover, level.Atk_ReloadFindCover);
        task.Set(ref task.ReloadFindCoverHp, level.Atk_ReloadFindCoverHp);
        task.Set(ref task.HurtMoveRange, level.Atk_HurtMoveRange);
        task.Set(ref task.BeginAtkFocusSpeed, level.Atk_BeginAtkFocusSpeed);
        task.Set(ref task.AtkWaitSpeed, level.Atk_AtkWaitSpeed);
        task.Set(ref task.AtkSpeed, level.Atk_AtkSpeed);
    }

    protected override void OnTaskAwake()
    {
        if (Bot is not { } bot)
            return;
        if (ExcelData.AILevel.Find(bot.charData.AI_Level) is { } level)
            fill(this, level);
        else
            DebugLog.LogError("no AILevel", bot.charData.AI_Level);
    }

    protected override TaskResult OnTaskUpdate() => TaskResult.Success;
}
