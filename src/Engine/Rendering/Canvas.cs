namespace LastCamp.Engine;

public enum CanvasMode
{
    Overlay,
    Camera,
    World,
}

/// <summary>Holds interface widgets and draws them in their order.</summary>
public sealed class Canvas : Component
{
    public CanvasMode Mode;
    public int Order;

    /// <summary>The screen size that the widgets are authored for.</summary>
    public V2 Reference = new(2340, 1080);
}

/// <summary>The opacity of everything below.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha = 1;
}
