namespace LastCamp.Game.Render;

/// <summary>How a camera finds out what it can't see.</summary>
public enum EnumCullingSystemType
{
    /// <summary>The best that there is.</summary>
    Auto = 0,

    /// <summary>What stands still is left alone.</summary>
    None = 1,

    /// <summary>By the edges of the picture alone.</summary>
    Builtin = 2,

    /// <summary>Also by what hides behind other things.</summary>
    HierarchicalZBuffering = 3,
}
