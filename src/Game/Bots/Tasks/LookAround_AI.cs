namespace LastCamp.Game.Bots;

/// <summary>Glances to the sides and back now and then.</summary>
public sealed class LookAround_AI : BotTask
{
    public TaskResult onceReturn = TaskResult.Running;
    public float LookChangeTime = 0.7f;
    public float randomLookotherSight = 0.5f;
    public float otherSightLookTime = 0.6f;
    public int count = -1; // glances; -1 for no end
    public float LookAroundSpeed = 2.5f;

    float untilNext, untilBack;
    int left;

    protected override void OnTaskStart()
    {
        untilBack = 0;
        untilNext = LookChangeTime;
        left = count;
        if (Bot is { } bot)
            Glance(bot);
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (untilBack > 0)
        {
            untilBack -= Step;
            if (untilBack <= 0)
                bot.CameraFocusChangeType(3, GameEnum.CameraFocusType.Forward, false);
        }
        else
        {
            untilNext -= Step;
            if (untilNext <= 0)
            {
                untilNext = LookChangeTime;
                if (left is >= 1 or -1)
                    Glance(bot);
            }
        }
        return left == 0 ? TaskResult.Success : onceReturn;
    }

    void Glance(Player bot)
    {
        if (RandomSeed.inst.GetRandom(GameEnum.RandomType.AI) >= randomLookotherSight)
            return;
        GameEnum.CameraFocusType side = RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 1, 3) switch
        {
            1 => GameEnum.CameraFocusType.Right,
            2 => GameEnum.CameraFocusType.Left,
            _ => GameEnum.CameraFocusType.Back,
        };
        bot.CameraFocusChangeType(LookAroundSpeed, side, false);
        untilBack = otherSightLookTime;
        if (left >= 1)
            left--;
    }
}
