namespace LastCamp.ContentBuilder;

/// <summary>Where a house has a door that opens by itself: the middle of its sill.</summary>
/// <param name="Yaw">The way out.</param>
readonly record struct Doorway(V3 At, float Yaw, int Color);
