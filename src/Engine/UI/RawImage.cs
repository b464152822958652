namespace LastCamp.Engine;

/// <summary>A picture made by code, such as a camera's, of which a window can be shown.</summary>
public class RawImage : Graphic
{
    public Texture? Picture
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The shown part, in shares of the picture.</summary>
    public Rect Window
    {
        get;
        set => Set(ref field, value);
    } = new(0, 0, 1, 1);

    public override void Build(MeshSink sink)
    {
        V2 min = Rect.Corner;
        sink.Use(Picture);
        sink.Quad(min, min + Rect.Extent, new V2(Window.X, Window.Y), new V2(Window.X + Window.Width, Window.Y + Window.Height), Tint);
    }
}
