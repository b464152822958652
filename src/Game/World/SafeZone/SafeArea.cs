namespace LastCamp.Game.World;

/// <summary>The circle of one stage.</summary>
public readonly record struct SafeArea(V3 center, float radius);
