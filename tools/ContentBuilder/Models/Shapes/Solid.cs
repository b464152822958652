namespace LastCamp.ContentBuilder;

/// <summary>What one runs into: a box, or a closed mesh that stands where it is.</summary>
/// <param name="Surface">What it sounds and splinters like.</param>
readonly record struct Solid(string Surface, V3 Center, Q Turn, V3 Size, Mesh? Mesh);
