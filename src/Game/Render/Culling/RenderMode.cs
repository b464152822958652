namespace LastCamp.Game.Render;

/// <summary>What the culling leaves of an object.</summary>
public enum RenderMode
{
    None = 0,
    RenderOnly = 1,
    ShadowOnly = 2,
    Normal = 3,
}
