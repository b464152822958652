namespace LastCamp.Game.Render;

/// <summary>Lets the culling switch off a moving object that the camera cannot see.</summary>
public sealed class DynamicCullingObject : Component
{
    public UpdateMode updateMode;
    public float updateInterval; // seconds
    public Action<RenderMode>? onRenderModeChanged;

    public RenderMode CurrentRenderMode { get; private set; } = RenderMode.Normal;
    public Box Bounds { get; private set; }

    public void SetBounds(Box bounds) => Bounds = bounds;
}
