namespace LastCamp.Game.Combat;

/// <summary>The bounds of a gun value that moves between two ends.</summary>
public record struct MinMaxValue(float Min, float Max);
