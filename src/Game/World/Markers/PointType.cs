namespace LastCamp.Game.World;

/// <summary>What a designer's point is for.</summary>
public enum PointType
{
    None = 0,
    Royale = 1,
}
