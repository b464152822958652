namespace LastCamp.Game.Bots;

/// <summary>Leads a bot that got nowhere away: back to where one can walk, or down from a ledge, a rock or a roof.</summary>
public sealed class KAZhuAction_AI : BotTask
{
    const int Directions = 8, Strides = 3, Patience = 1;
    const float Beside = 0.7f, Stride = 3, Deepest = 25, Pace = 4.5f, SamePlace = 4;

    /// <summary>Below this height one must jump over what stands in the way, from no farther than this.</summary>
    const float Knee = 0.5f, Leap = 1.2f;

    V3 trap;
    int times;
    float left;

    protected override void OnTaskStart()
    {
        if (!CanAct(out Player? bot))
            return;
        V3 at = bot.trans.Position;
        times = SimMath.Distance(at, trap) < SamePlace ? times + 1 : 0;
        if (times == 0)
            trap = at;
        // What the tree does next gives it the time for the first stride.
        (V3 way, int strides) = WayOut(bot);
        bot.GetCmdPart().On_Joy_Move(way, false, false, 360, false);
        if (Parapet(at, way) < Leap)
            bot.GetCmdPart().On_Jump(1);
        left = (strides - 1) * Stride / Pace;
    }

    protected override TaskResult OnTaskUpdate() => !CanAct(out _) ? TaskResult.Failure : (left -= Step) > 0 ? TaskResult.Running : TaskResult.Success;

    protected override void OnTaskReset() { }

    (V3 Way, int Strides) WayOut(Player bot)
    {
        int side = RandomSeed.inst.GetRandomBranch(GameEnum.RandomType.AI), turn = RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, 90);
        V3 at = bot.trans.Position, back = SimMath.Euler(0, side * turn, 0) * -bot.trans.Forward;
        // Some ledges can be walked on, but lead nowhere.
        bool isOff = !NavMesh.Nearest(at, Beside, out _) || times > Patience;
        if (isOff || side > 0)
        {
            // Best to where one can walk on, else into the water.
            V3 deep = default;
            for (int i = 0; i < (isOff ? Strides : 1) * Directions; i++)
            {
                V3 way = Turned(back, i);
                int strides = i / Directions + 1;
                if (Parapet(at, way) is >= Leap and < Stride || Below(at, way * Stride * strides) is not { } ground || ((!isOff || times > Patience) && ground.Y > at.Y - 1))
                    continue;
                if (NavMesh.Nearest(ground, 2 * Beside, out _))
                    return (way, strides);
                if (isOff && strides == 1 && ground.Y < at.Y - Stride)
                    deep = way;
            }
            if (deep != default)
                return (deep, 1);
            if (isOff)
                bot.GetCmdPart().On_Jump(1);
        }
        for (int i = 0; i < Directions; i++)
        {
            V3 way = Turned(back, i);
            if (NavMesh.Nearest(at + way * Stride, Beside, out _))
                return (way, 1);
        }
        return (back, 1);
    }

    static V3 Turned(V3 way, int direction) => SimMath.Euler(0, direction * 360f / Directions, 0) * way;

    /// <summary>How far off the nearest thing is that reaches to the knee.</summary>
    static float Parapet(V3 from, V3 way) =>
        Physics.Ray(from + new V3(0, Knee, 0), way, out Hit wall, Stride, LayerHelper.GetGroundLayerMask()) ? wall.Distance : Stride;

    /// <summary>Where one lands who goes so far; nowhere with something in the way.</summary>
    static V3? Below(V3 from, V3 way)
    {
        int ground = LayerHelper.GetGroundLayerMask();
        V3 start = from + new V3(0, 1, 0), over = start + way;
        return !Physics.Line(start, over, out _, ground) && Physics.Ray(over, new V3(0, -1, 0), out Hit end, Deepest, ground) ? end.Point : null;
    }
}
