namespace LastCamp.Engine;

/// <summary>Draws a line through points, always turned to the camera.</summary>
public sealed class LineRenderer : Renderer
{
    public V3[] Points = [];
    public float Width = 0.05f;
    public Color Color = Color.White;

    /// <summary>The points are given relative to the node.</summary>
    public bool Local;
}
