namespace LastCamp.Game.World;

/// <summary>What a battle reads of a designer's point.</summary>
public sealed class PointData
{
    public PointType pointType;
    public int id;

    /// <summary>Players of a battle royale appear together at the points of one group.</summary>
    public int groupID;
}
