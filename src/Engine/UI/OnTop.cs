namespace LastCamp.Engine;

/// <summary>What hangs here is drawn over the rest of its canvas, and no mask above cuts it: for lists that open.</summary>
public sealed class OnTop : Component;
