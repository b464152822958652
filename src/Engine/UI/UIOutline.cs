namespace LastCamp.Engine;

/// <summary>Draws a rim around its widget: copies of one colour, shifted to all sides.</summary>
public sealed class UIOutline : MeshEffect
{
    const int Sides = 8;

    public Color Color { get; set; } = Color.Black;
    public float Width { get; set; } = 2;

    public override void Modify(MeshSink shape)
    {
        if (Width <= 0)
            return;
        MeshSink.Mark own = shape.End;
        for (int side = 0; side < Sides; side++)
            shape.Repeat(own, new V2(SimMath.Cos(side * MathF.Tau / Sides), SimMath.Sin(side * MathF.Tau / Sides)) * Width, Rgba.From(Color));
        // The widget itself once more, so that it lies on top.
        shape.Repeat(own, default, null);
    }
}
