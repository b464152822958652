namespace LastCamp.Game.Bots;

/// <summary>Leads a bot that got nowhere away: back to where one can walk, or over what stands in the way.</summary>
public sealed class KAZhuAction_AI : BotTask
{
    const int Directions = 8;
    const float Beside = 0.7f, Stride = 3;

    /// <summary>Below this height one must jump over what stands in the way, from no farther than this.</summary>
    const float Knee = 0.5f, Leap = 1.2f;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        V3 at = bot.trans.Position;
        int side = RandomSeed.inst.GetRandomBranch(GameEnum.RandomType.AI), turn = RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, 90);
        V3 back = SimMath.Euler(0, side * turn, 0) * -bot.trans.Forward;
        bool isOff = !NavMesh.Nearest(at, Beside, out _);
        // What has failed once may fail again, so that chance has a say.
        V3 way = isOff && side > 0 && WayBack.Find(at, leaps: true, out V3 place) ? SimMath.Normalize((place - at) with { Y = 0 }) : ToWalkable(at, back);
        // What the tree does next gives him the time to get there.
        bot.GetCmdPart().On_Joy_Move(way, false, false, 360, false);
        if (isOff || Physics.Ray(at + new V3(0, Knee, 0), way, out _, Leap, LayerHelper.GetGroundLayerMask()))
            bot.GetCmdPart().On_Jump(1);
        return TaskResult.Success;
    }

    protected override void OnTaskReset() { }

    static V3 ToWalkable(V3 at, V3 back)
    {
        for (int i = 0; i < Directions; i++)
        {
            V3 way = SimMath.Euler(0, i * 360f / Directions, 0) * back;
            if (NavMesh.Nearest(at + way * Stride, Beside, out _))
                return way;
        }
        return back;
    }
}
