/*
 * Multiplies each corner's colour by a blend of two colours, weighted by the corner's height
 * between the lowest and highest corner of the shape.
 */
namespace LastCamp.Engine;

/// <summary>Tints its widget from one colour at the bottom to another at the top.</summary>
public sealed class UIGradient : MeshEffect
{
    public Color Bottom { get; set; } = Color.White;
    public Color Top { get; set; } = Color.White;

    public override void Modify(MeshSink shape)
    {
        float low = float.MaxValue, high = float.MinValue;
        foreach (FlatVertex corner in shape.Corners)
            (low, high) = (MathF.Min(low, corner.Position.Y), MathF.Max(high, corner.Position.Y));
        // A shape without corners or without height fails high > low and keeps its colours;
        // dividing by high - low needs this.
        for (int i = 0; i < shape.Corners.Count && high > low; i++)
        {
            FlatVertex corner = shape.Corners[i];
            shape.Corners[i] = corner with { Color = Rgba.From(corner.Color.Color * Color.Lerp(Bottom, Top, (corner.Position.Y - low) / (high - low))) };
        }
    }
}
