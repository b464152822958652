namespace LastCamp.Game.Bots;

/// <summary>Wanders around where the bot stands, and may jump on the way. Whoever is in a mate's way steps aside, and whoever fights from afar comes nearer.</summary>
public sealed class RandomMoveRange_AI : WalkTask
{
    const float LineOfFire = 15, Room = 1.2f, Afar = 30;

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
        if (IsStuck(bot) || HasGivenUp(bot.charData))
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
        V2 drawn = RandomSeed.inst.RandomCircleRange(GameEnum.RandomType.AI, minRange / Range) * Range;
        var aside = new V3(drawn.X, 0, justLeftRight ? 0 : drawn.Y);
        if (SimMath.Dot(aside, BetterPlace(bot)) < 0 && NavMesh.Nearest(bot.trans.Position - aside, LeastWay, out _))
            aside = -aside;
        Walk(bot, bot.trans.Position + aside, fullPath: false, addEnd: false, dash: false);
        if (!NeedJump || isJumping || Draw() < Get(JumpProb))
            return;
        bot.GetCmdPart().On_Jump(1);
        isJumping = true;
        if (Draw() >= Get(DB_JumpProb))
            untilSecondJump = DB_JumpTime_min + (DB_JumpTime_max - DB_JumpTime_min) * Draw();
    }

    /// <summary>Where to make room for a mate who stands here as well, or for a person who aims past the bot; else towards a distant enemy.</summary>
    static V3 BetterPlace(Player bot)
    {
        List<Player> all = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < all.Count; i++)
        {
            Player mate = all[i];
            if (mate == bot || mate.charData.camp != bot.charData.camp || mate.IsDeadState())
                continue;
            V3 way = (bot.trans.Position - mate.trans.Position) with { Y = 0 };
            if (SimMath.Length(way) < Room)
                return way;
            if (mate.charData.Is_AI)
                continue;
            V3 aim = SimMath.Normalize(mate.cameraCtrl.Node.Forward with { Y = 0 });
            float far = SimMath.Dot(way, aim);
            V3 beside = way - aim * far;
            if (far is > 0 and < LineOfFire && SimMath.Length(beside) < Room)
                return beside;
        }
        if (bot.charData.aIState != GameEnum.AIState.Attack || bot.FocusTarget is not { } enemy)
            return default;
        V3 ahead = enemy.trans.Position - bot.trans.Position;
        return SimMath.Length(ahead) > Afar ? ahead : default;
    }

    static float Draw() => RandomSeed.inst.GetRandom(GameEnum.RandomType.AI);
}
