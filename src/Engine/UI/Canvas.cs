using System.Runtime.InteropServices;

namespace LastCamp.Engine;

public enum CanvasMode
{
    Overlay,
    Camera,
    World,
}

/// <summary>
/// Holds interface widgets and draws them in their order. On the screen its node lies at the middle and is scaled so that
/// the reference size always fits; world places of its widgets are then pixels.
/// </summary>
public sealed class Canvas : Component
{
    readonly List<Graphic> graphics = [];
    readonly CanvasPicture picture = new();
    bool changed = true;
    V2 screen;

    public CanvasMode Mode
    {
        get;
        set
        {
            field = value;
            screen = default;
        }
    }

    /// <summary>Higher ones are drawn later and asked first.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Peer.Current.Get<UISystem>().OrderChanged = true;
        }
    }

    /// <summary>The screen size that the widgets are authored for.</summary>
    public V2 Reference { get; set; } = new(2340, 1080);

    /// <summary>Pixels for a unit of the canvas.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The camera that sees a canvas in the world.</summary>
    public Camera? Camera => Mode == CanvasMode.World ? Camera.Main : null;

    /// <summary>What is drawn, first to last.</summary>
    public IReadOnlyList<Graphic> Graphics => graphics;

    protected override void OnCreate()
    {
        UIRect rect = Node.Get<UIRect>() ?? Node.Add<UIRect>();
        if (Mode == CanvasMode.World)
            rect.Resize(rect.Size);
        Peer.Current.Get<UISystem>().Add(this);
    }

    protected override void OnDispose() => Peer.Current.Get<UISystem>().Remove(this);

    /// <summary>Something in it changed: it is put together again before it is next drawn.</summary>
    public void Touch() => changed = true;

    /// <summary>Fits the canvas to the screen.</summary>
    internal void Fit(V2 size)
    {
        if (Mode == CanvasMode.World || size == screen || size.X <= 0 || size.Y <= 0)
            return;
        screen = size;
        float scale = MathF.Min(size.X / Reference.X, size.Y / Reference.Y);
        bool rescaled = scale != Scale;
        Scale = scale;
        Node.LocalScale = new V3(scale, scale, scale);
        Node.Position = new V3(size.X / 2, size.Y / 2, 0);
        Node.Get<UIRect>()!.Resize(size / scale);
        if (rescaled)
        {
            foreach (Graphic g in graphics)
                g.OnScaled();
        }
        changed = true;
    }

    internal void Update()
    {
        if (!changed)
            return;
        changed = false;
        graphics.Clear();
        picture.Clear();
        Collect(Node, 1, default);
    }

    internal void Draw(FlatPainter painter) => picture.Draw(painter, Mode == CanvasMode.World ? Node.World : null);

    void Collect(Node node, float alpha, Rect clip)
    {
        bool ofCanvas = ReferenceEquals(node, Node);
        if (!node.Active || (!ofCanvas && node.Get<Canvas>()))
            return;
        if (node.Get<CanvasGroup>() is { Enabled: true } group)
            alpha *= group.Alpha;
        if (alpha <= 0)
            return;
        foreach (Component c in node.Components)
        {
            if (c is Graphic { Enabled: true } g)
            {
                g.Depth = graphics.Count;
                g.Clip = clip;
                graphics.Add(g);
                picture.Add(g, Mode == CanvasMode.World ? Node : null, alpha, clip);
            }
        }
        if (node.Get<RectMask>() is { Enabled: true } mask)
            clip = mask.Narrow(clip);
        foreach (Node child in node.Children)
            Collect(child, alpha, clip);
    }
}

/// <summary>The opacity of everything below.</summary>
public sealed class CanvasGroup : UIComponent
{
    public float Alpha
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (Node is not null)
                Canvas?.Touch();
        }
    } = 1;

    /// <summary>False keeps pointers away from everything below.</summary>
    public bool Interactable { get; set; } = true;
}

/// <summary>Shows what hangs below only inside its rectangle.</summary>
public sealed class RectMask : UIComponent
{
    readonly V3[] corners = new V3[4];

    internal Rect Narrow(Rect clip)
    {
        Rect.Corners(corners);
        float left = MathF.Min(corners[0].X, corners[2].X), right = MathF.Max(corners[0].X, corners[2].X);
        float low = MathF.Min(corners[0].Y, corners[2].Y), high = MathF.Max(corners[0].Y, corners[2].Y);
        if (clip.Width > 0)
        {
            left = MathF.Max(left, clip.X);
            low = MathF.Max(low, clip.Y);
            right = MathF.Min(right, clip.X + clip.Width);
            high = MathF.Min(high, clip.Y + clip.Height);
        }
        // A mask that leaves nothing still has a size, since none means no clipping.
        return new Rect(left, low, MathF.Max(right - left, 0.001f), MathF.Max(high - low, 0.001f));
    }
}

/// <summary>The triangles of a whole canvas, in as few orders as its pictures allow.</summary>
sealed class CanvasPicture
{
    const int MostCorners = 60000;

    readonly List<FlatVertex> corners = [];
    readonly List<ushort> triangles = [];
    readonly List<Batch> batches = [];

    internal void Clear()
    {
        corners.Clear();
        triangles.Clear();
        batches.Clear();
    }

    internal void Add(Graphic g, Node? plane, float alpha, Rect clip)
    {
        MeshSink shape = g.Shape();
        if (shape.Triangles.Count == 0)
            return;
        M4 place = plane is null ? g.Node.World : SimMath.Mul(g.Node.World, plane.World.Inverse());
        byte opacity = (byte)(SimMath.Clamp01(alpha) * 255 + 0.5f);
        int at = 0;
        foreach (MeshSink.Part part in shape.Parts)
        {
            int firstCorner = part.FirstCorner, cornerCount = part.CornerCount;
            Open(part.Picture, g.Material, clip, cornerCount);
            int shift = corners.Count - batches[^1].FirstCorner - firstCorner;
            for (int i = firstCorner; i < firstCorner + cornerCount; i++)
            {
                FlatVertex v = shape.Corners[i];
                V3 p = place.Point(new V3(v.Position.X, v.Position.Y, 0));
                Rgba c = v.Color;
                corners.Add(v with { Position = new V2(p.X, p.Y), Color = c with { A = (byte)(c.A * opacity / 255) } });
            }
            for (int end = at + part.TriangleCount; at < end; at++)
                triangles.Add((ushort)(shape.Triangles[at] + shift));
            Batch last = batches[^1];
            batches[^1] = last with { CornerCount = corners.Count - last.FirstCorner, TriangleCount = triangles.Count - last.FirstTriangle };
        }
    }

    internal void Draw(FlatPainter painter, M4? world)
    {
        foreach (Batch b in batches)
        {
            painter.Draw(new FlatBatch
            {
                Corners = CollectionsMarshal.AsSpan(corners).Slice(b.FirstCorner, b.CornerCount),
                Triangles = CollectionsMarshal.AsSpan(triangles).Slice(b.FirstTriangle, b.TriangleCount),
                Picture = b.Picture,
                Material = b.Material,
                Clip = b.Clip,
                World = world,
            });
        }
    }

    void Open(Texture? picture, Material? material, Rect clip, int more)
    {
        if (batches.Count > 0)
        {
            Batch last = batches[^1];
            if (ReferenceEquals(last.Picture, picture) && ReferenceEquals(last.Material, material) && last.Clip == clip && last.CornerCount + more < MostCorners)
                return;
        }
        batches.Add(new Batch(picture, material, clip, corners.Count, 0, triangles.Count, 0));
    }

    readonly record struct Batch(Texture? Picture, Material? Material, Rect Clip, int FirstCorner, int CornerCount, int FirstTriangle, int TriangleCount);
}
