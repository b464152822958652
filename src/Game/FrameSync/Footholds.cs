namespace LastCamp.Game.FrameSync;

/// <summary>
/// What lifts people on a map. A device tells what its player has found of it, but nobody begins to climb, swim or leap where the server doesn't have
/// him, or where there is nothing: that would take him to it.
/// </summary>
static class Footholds
{
    /// <summary>Metres from where the server has somebody to the ladder or wall that he takes hold of; his device is a little ahead.</summary>
    const float Grasp = 5;

    /// <summary>The same to a board that throws him, and to his camera, from which a hook flies.</summary>
    const float WideGrasp = 10;

    /// <summary>Metres to the surface of the water he swims in; on the server he sinks until his device is heard.</summary>
    const float Depth = 50;

    /// <summary>Metres around the told hold in which it must be.</summary>
    const float Beside = 1;

    /// <summary>Metres; heights travel cut to thousandths.</summary>
    const float Same = 0.01f;

    /// <summary>Squared; a little more than 1, as directions travel cut.</summary>
    const float LongestDirection = 1.01f;

    /// <summary>Whether somebody whom the server has in this place can begin what his device says.</summary>
    internal static bool Allow(BattleCmdMsg m, V3 here)
    {
        switch (m.CmdType)
        {
            case SynCmdType.SyncSpringJump:
                return HasBoard(m, here, WideGrasp);
            case SynCmdType.Grappling:
                return SimMath.Distance(Place(m.Value1, m.Value2, m.Value3), here) <= WideGrasp;
            case SynCmdType.LadderState:
                V3 rung = Place(m.Value1, m.Value2, m.Value3);
                return SimMath.Distance(rung, here) <= Grasp && Has(rung, Beside, LayerHelper.LadderLayerMask, EndsAt(m.Value5));
            case SynCmdType.WallRunState:
                V3 foot = Place(m.SerValue1, m.SerValue2, m.SerValue3), wall = foot + Place(m.Value2, m.Value3, m.Value4) + new V3(0, 1, 0);
                return SimMath.Distance(foot, here) <= Grasp && Has(wall, Beside, LayerHelper.GetWallRunLayerMask(), static _ => true);
            case SynCmdType.SwimmingState:
                return Math.Max(m.Value2, m.Value3) <= m.Value4 && Has(here, Depth, LayerHelper.WaterLayerMask, LiesAt(m.Value4));
            default:
                return true;
        }
    }

    /// <summary>
    /// Whether the map has a board that does this, so near to a place. Whoever is above one falls onto it, and that sooner on his device than on the server.
    /// </summary>
    internal static bool HasBoard(BattleCmdMsg m, V3 place, float within)
    {
        List<Board> boards = [];
        Component.All(boards);
        return boards.Exists(board => SimMath.Distance(board.Node.Position, place with { Y = Math.Min(place.Y, board.Node.Position.Y) }) <= within && (GameEnum.BoardType)m.SerValue1 switch
        {
            GameEnum.BoardType.Spring => board is Springboard up && Is(up.UpPower, m.Value1),
            GameEnum.BoardType.Side => board is Sideboard aside && Is(aside.UpPower, m.Value1) && Is(aside.SidePower, m.Value2)
                && SimMath.LengthSquared(Place(m.Value3, m.Value4, m.Value5)) <= LongestDirection,
            GameEnum.BoardType.Buff => board is Buffboard gift && gift.BuffId == m.Value1,
            GameEnum.BoardType.Portal => board is Portal end && end.Id == m.Value1 && end.InstanceId == m.Value2,
            _ => false,
        });
    }

    // Made only for those who begin something: everything that people do comes through here.
    static Predicate<Collider> EndsAt(int top) => ladder => Is(ladder.Bounds.Max.Y, top);
    static Predicate<Collider> LiesAt(int surface) => water => Is(water.Node.Position.Y, surface);

    static bool Has(V3 place, float within, int mask, Predicate<Collider> isMeant)
    {
        var found = new Collider[8];
        int count = Physics.BoxAll(place, new V3(within), Q.Identity, found, mask);
        return Array.FindIndex(found, 0, count, isMeant) >= 0;
    }

    static V3 Place(int x, int y, int z) => new V3(x, y, z) / 1000;
    static bool Is(float value, int thousandths) => MathF.Abs(value - thousandths / 1000f) < Same;
}
