namespace LastCamp.Game.World;

/// <summary>A place where players appear.</summary>
public readonly record struct BornPoint(V3 position, float rotationY);
