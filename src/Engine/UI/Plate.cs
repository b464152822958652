namespace LastCamp.Engine;

/// <summary>A plate that may lean and have round corners, a gradient and an edge; sharp at every size, without a picture.</summary>
public sealed class Plate : Graphic
{
    /// <summary>How far the top stands right of the bottom, as a share of the height.</summary>
    public float Lean
    {
        get;
        set => Set(ref field, value);
    }

    public float Radius
    {
        get;
        set => Set(ref field, value);
    } = 8;

    /// <summary>The colour at the top or right end; without one, <see cref="Graphic.Color"/> everywhere.</summary>
    public Color? Second
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The gradient runs to the right, not up.</summary>
    public bool Sideways
    {
        get;
        set => Set(ref field, value);
    }

    public Color Edge
    {
        get;
        set => Set(ref field, value);
    } = Color.Clear;

    public float EdgeWidth
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The shown share of the width: bars keep their slanted end.</summary>
    public float Amount
    {
        get;
        set => Set(ref field, SimMath.Clamp01(value));
    } = 1;

    public override void Build(MeshSink sink)
    {
        V2 min = Rect.Corner, max = min + Rect.Extent;
        float lean = Lean * Rect.Extent.Y;
        // The plate stays inside its rectangle although it leans.
        min.X += MathF.Abs(lean) / 2;
        max.X -= MathF.Abs(lean) / 2;
        max.X = min.X + (max.X - min.X) * Amount;
        if (max.X - min.X < 0.5f)
            return;
        ReadOnlySpan<V2> outline = sink.Plate(min, max, lean, Radius);
        if (Color.A > 0 || Second is { A: > 0 })
            sink.Polygon(outline, Tint, Second is { } s ? Rgba.From(s) : Tint, Sideways);
        if (EdgeWidth > 0 && Edge.A > 0)
            sink.Line(outline, EdgeWidth, Rgba.From(Edge), closed: true);
    }
}
