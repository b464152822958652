namespace LastCamp.Engine;

/// <summary>Keeps its place inside a layout group.</summary>
public sealed class LayoutIgnore : Component;
