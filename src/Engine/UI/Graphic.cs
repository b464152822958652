namespace LastCamp.Engine;

/// <summary>A widget that is seen: it builds triangles inside its rectangle when something about it changed.</summary>
public abstract class Graphic : UIComponent
{
    readonly MeshSink shape = new();
    bool built;

    public Color Color
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Changed();
        }
    } = Color.White;

    /// <summary>Null is the usual one of widgets.</summary>
    public Material? Material
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    /// <summary>Pointers meet this widget; false lets them through.</summary>
    public bool HitTarget { get; set; }

    /// <summary>Its place in the drawing order of its canvas.</summary>
    public int Depth { get; internal set; }

    internal Rect Clip { get; set; }

    protected Rgba Tint => Rgba.From(Color);

    public abstract void Build(MeshSink sink);

    /// <summary>A point inside the rectangle belongs to the widget; for shapes that are not rectangles.</summary>
    public virtual bool Covers(V2 local) => true;

    /// <summary>Builds the widget anew before it is next drawn.</summary>
    public void Changed()
    {
        built = false;
        if (Node is not null && Running)
            Canvas?.Touch();
    }

    protected internal override void OnResized() => Changed();

    /// <summary>The canvas has another number of pixels for a unit.</summary>
    protected internal virtual void OnScaled() => Changed();

    internal MeshSink Shape()
    {
        if (built)
            return shape;
        built = true;
        shape.Clear();
        shape.Soft = 0.5f / MathF.Max(Canvas?.Scale ?? 1, 0.01f);
        Build(shape);
        return shape;
    }
}
