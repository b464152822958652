namespace LastCamp.Engine;

/// <summary>A widget under a pointer.</summary>
public readonly record struct UIHit(Graphic Graphic, Canvas Canvas);
