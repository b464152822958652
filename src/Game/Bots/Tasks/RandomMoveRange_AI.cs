namespace LastCamp.Game.Bots;

/// <summary>Wanders around where the bot stands, and may jump on the way.</summary>
public sealed class RandomMoveRange_AI : WalkTask
{
    public float Range = 1.5f, minRange = 1;
    public int count = -1; // moves; -1 for one that ends the task
    public bool justLeftRight;
    public bool NeedJump;
    public Shared JumpProb = new(0.4f), DB_JumpProb = new(0.4f); // of staying on the ground
    public float DB_JumpTime_min = 0.3f, DB_JumpTime_max = 0.85f; // until the second jump in the air

    int left;
    bool isJumping;
    float untilSecondJump;

    protected override float OverTime => 0;
    protected override float StuckTime => 0.5f;

    protected override bool Go(Player bot)
    {
        isJumping = false;
        untilSecondJump = 0;
        left = count;
        Move(bot);
        return true;
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (IsWalkOver(bot.charData))
            return TaskResult.Success;
        if (untilSecondJump > 0)
        {
            untilSecondJump -= Step;
            if (untilSecondJump <= 0)
                bot.GetCmdPart().On_Jump(1);
        }
        if (IsStuck(bot))
        {
            if (left < 1)
            {
                TellStuck(bot);
                return TaskResult.Success;
            }
            OnMoveEnd();
        }
        return left == 0 ? TaskResult.Success : TaskResult.Running;
    }

    protected override void OnMoveEnd()
    {
        if (left >= 1 && --left >= 1 && Bot is { } bot)
            Move(bot);
    }

    void Move(Player bot)
    {
        V2 aside = RandomSeed.inst.RandomCircleRange(GameEnum.RandomType.AI, minRange / Range) * Range;
        Walk(bot, bot.trans.Position + new V3(aside.X, 0, justLeftRight ? 0 : aside.Y), fullPath: false, addEnd: false, dash: false);
        if (!NeedJump || isJumping || Draw() < Get(JumpProb))
            return;
        bot.GetCmdPart().On_Jump(1);
        isJumping = true;
        if (Draw() >= Get(DB_JumpProb))
            untilSecondJump = DB_JumpTime_min + (DB_JumpTime_max - DB_JumpTime_min) * Draw();
    }

    static float Draw() => RandomSeed.inst.GetRandom(GameEnum.RandomType.AI);
}
