namespace LastCamp.Engine;

/// <summary>Which shadows a renderer throws.</summary>
public enum Shadows
{
    Off,
    On,
    TwoSided,
    Only,
}

/// <summary>Where a renderer's light lies in the baked light pictures; -1 is none.</summary>
public struct Lightmap()
{
    public int Index = -1, LiveIndex = -1;
    public V4 ScaleOffset, LiveScaleOffset;
}

/// <summary>Something that is drawn. On a headless program it is plain data.</summary>
public abstract class Renderer : Component
{
    /// <summary>Hidden by the game, whatever <see cref="Component.Enabled"/> says.</summary>
    public bool ForcedOff;

    public bool ReceiveShadows = true;
    public bool OccludeWhileMoving = true;
    public Shadows Shadows = Shadows.On;

    /// <summary>Bit 0 default, 1 to 9 outlines, 16 highlight.</summary>
    public uint RenderLayers = 1;

    public Material?[] Shared = [];
    public Overrides? Overrides;
    public Lightmap Lightmap = new();

    /// <summary>In the world.</summary>
    public virtual Box Bounds => new(Node.Position, default);
}
