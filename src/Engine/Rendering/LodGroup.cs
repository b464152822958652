namespace LastCamp.Engine;

/// <summary>One detail level: shown from this share of the screen's height on.</summary>
public sealed class LodLevel
{
    public float Height, Fade;
    public Renderer[] Renderers = [];
}

/// <summary>Chooses among detail levels by size on the screen.</summary>
public sealed class LodGroup : Component
{
    public LodLevel[] Levels = [];

    /// <summary>-1 is automatic.</summary>
    public int Forced = -1;
}
