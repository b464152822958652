namespace LastCamp.Engine;

/// <summary>A widget that is seen: it builds triangles inside its rectangle when something about it changed.</summary>
public abstract class Graphic : UIComponent
{
    readonly MeshSink shape = new();
    bool built;
    float builtScale;

    public Color Color
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    /// <summary>Multiplies all its colours, without building it anew.</summary>
    public Color Wash
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = Color.White;

    /// <summary>Null is the usual one of widgets.</summary>
    public Material? Material
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Pointers meet this widget; false lets them through.</summary>
    public bool HitTarget { get; set; }

    /// <summary>Its place in the drawing order of its canvas.</summary>
    public int Depth { get; internal set; }

    internal Rect Clip { get; set; }

    /// <summary>It is seen only outside the masks above it, not inside.</summary>
    protected internal virtual bool ShunsMasks => false;

    /// <summary>Its triangles are made for whole pixels of the screen.</summary>
    internal virtual bool StandsOnPixels => false;

    protected Rgba Tint => Rgba.From(Color);

    public abstract void Build(MeshSink sink);

    /// <summary>A point inside the rectangle belongs to the widget; for shapes that are not rectangles.</summary>
    public virtual bool Covers(V2 local) => true;

    /// <summary>Builds the widget anew before it is next drawn.</summary>
    public void Changed()
    {
        built = false;
        Redraw();
    }

    /// <summary>Sets a value that the widget's look depends on.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    protected internal override void OnResized() => Changed();

    /// <summary>The triangles for a number of pixels to a unit.</summary>
    internal MeshSink Shape(float scale)
    {
        if (built && scale == builtScale)
            return shape;
        (built, builtScale) = (true, scale);
        shape.Clear();
        shape.Soft = 0.5f / scale;
        Build(shape);
        foreach (Component c in Node.Components)
        {
            if (c is MeshEffect { Running: true } effect)
                effect.Modify(shape);
        }
        return shape;
    }

    void Redraw()
    {
        if (Running)
            Canvas?.Touch();
    }
}
