namespace LastCamp.Engine;

/// <summary>A picture in a rectangle: whole, in nine slices with firm borders, or filled up to a share.</summary>
public class Image : Graphic
{
    public Texture? Picture
    {
        get;
        set
        {
            // A file tells its size only when it is opened, and shapes and slices need it before the first drawing.
            if (value is { File.Length: > 0 })
                value.Open();
            Set(ref field, value);
        }
    }

    /// <summary>Borders in points of the picture that keep their size: left, bottom, right, top. None stretches the whole.</summary>
    public V4 Slices
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>How large a point of the picture's borders is drawn.</summary>
    public float SliceScale { get; set; } = 1;

    public FillKind Fill
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The shown share, 0 to 1; round ones begin at the top and run clockwise.</summary>
    public float Amount
    {
        get;
        set => Set(ref field, SimMath.Clamp01(value));
    } = 1;

    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    public bool KeepShape
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Above 0 the picture covers the shape of a <see cref="Plate"/> with such corners, and what stands over is cut off.</summary>
    public float Rounding
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>How that plate leans.</summary>
    public float Lean
    {
        get;
        set => Set(ref field, value);
    }

    public override void Build(MeshSink sink)
    {
        V2 min = Rect.Corner, size = Rect.Extent;
        sink.Use(Picture);
        if (Rounding > 0)
        {
            BuildCut(sink, min, size);
            return;
        }
        if (KeepShape && Picture is { Width: > 0, Height: > 0 } p)
        {
            float scale = MathF.Min(size.X / p.Width, size.Y / p.Height);
            V2 shown = new(p.Width * scale, p.Height * scale);
            min += (size - shown) / 2;
            size = shown;
        }
        V2 max = min + size;
        if (Fill == FillKind.Round)
            BuildRound(sink, min, size);
        else if (Slices != default && Picture is { Width: > 0, Height: > 0 })
            BuildSlices(sink, min, max);
        else
        {
            V2 share = new(Fill == FillKind.Horizontal ? Amount : 1, Fill == FillKind.Vertical ? Amount : 1);
            sink.Quad(min, min + size * share, default, share, Tint);
        }
    }

    void BuildCut(MeshSink sink, V2 min, V2 size)
    {
        if (Picture is not { Width: > 0, Height: > 0 } p)
            return;
        V2 inset = new(MathF.Abs(Lean) * size.Y / 2, 0);
        sink.Polygon(sink.Plate(min + inset, min + size - inset, Lean * size.Y, Rounding), Tint, Tint);
        V2 covering = new V2(p.Width, p.Height) * MathF.Max(size.X / p.Width, size.Y / p.Height);
        sink.LayPicture(min + (size - covering) / 2, covering);
    }

    void BuildSlices(MeshSink sink, V2 min, V2 max)
    {
        float w = Picture!.Width, h = Picture.Height;
        Span<float> x = [min.X, min.X + Slices.X * SliceScale, max.X - Slices.Z * SliceScale, max.X];
        Span<float> y = [min.Y, min.Y + Slices.Y * SliceScale, max.Y - Slices.W * SliceScale, max.Y];
        Span<float> u = [0, Slices.X / w, 1 - Slices.Z / w, 1];
        Span<float> v = [0, Slices.Y / h, 1 - Slices.W / h, 1];
        for (int j = 0; j < 3; j++)
        {
            for (int i = 0; i < 3; i++)
            {
                if (x[i + 1] > x[i] && y[j + 1] > y[j])
                    sink.Quad(new V2(x[i], y[j]), new V2(x[i + 1], y[j + 1]), new V2(u[i], v[j]), new V2(u[i + 1], v[j + 1]), Tint);
            }
        }
    }

    void BuildRound(MeshSink sink, V2 min, V2 size)
    {
        if (Amount <= 0)
            return;
        V2 middle = min + size / 2;
        int steps = Math.Max(1, (int)MathF.Ceiling(Amount * 48));
        for (int i = 0; i < steps; i++)
        {
            sink.Wedge(middle, size / 2, Amount * i / steps, Amount * (i + 1) / steps, Tint);
        }
    }
}
