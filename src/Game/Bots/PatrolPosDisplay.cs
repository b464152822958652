namespace LastCamp.Game.Bots;

/// <summary>A point of a road that bots patrol, with its neighbours.</summary>
public sealed class PatrolPosDisplay : Component
{
    public PatrolPosDisplay? nextPos, beforePos;

    /// <summary>Camp 1 walks the road forwards, camp 2 backwards.</summary>
    public PatrolPosDisplay? getNextPatrolPos(int camp) => camp switch
    {
        1 => nextPos,
        2 => beforePos,
        _ => null,
    };

    public bool hasNextPatrolPos(int camp) => getNextPatrolPos(camp);
}
