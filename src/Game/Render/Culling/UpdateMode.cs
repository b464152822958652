namespace LastCamp.Game.Render;

/// <summary>When the culling looks at where an object is.</summary>
public enum UpdateMode
{
    PerFrame = 0,
    Interval = 1,
    ViaScript = 2,
}
