namespace LastCamp.Engine;

/// <summary>
/// Holds interface widgets and draws them in their order. On the screen its node lies at the middle and is scaled so that
/// the reference size always fits; world places of its widgets are then pixels.
/// </summary>
public sealed class Canvas : Component
{
    readonly List<Graphic> graphics = [];
    readonly List<(Node Node, float Alpha)> onTop = [];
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
        Scale = MathF.Min(size.X / Reference.X, size.Y / Reference.Y);
        Node.LocalScale = new V3(Scale);
        Node.Position = new V3(size.X / 2, size.Y / 2, 0);
        Node.Get<UIRect>()!.Resize(size / Scale);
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
        for (int i = 0; i < onTop.Count; i++)
            Collect(onTop[i].Node, onTop[i].Alpha, default);
        onTop.Clear();
    }

    internal void Draw(FlatPainter painter) => picture.Draw(painter, Mode == CanvasMode.World ? Node.World : null);

    void Collect(Node node, float alpha, Rect clip)
    {
        bool ofCanvas = ReferenceEquals(node, Node);
        if (!node.Active || (!ofCanvas && node.Get<Canvas>()))
            return;
        if (node.Get<CanvasGroup>() is { Enabled: true } group)
            alpha *= group.Alpha;
        if (node.Get<Selectable>() is { Interactable: false } refusing)
            alpha *= refusing.DisabledAlpha;
        if (alpha <= 0)
            return;
        foreach (Component c in node.Components)
        {
            if (c is Graphic { Enabled: true } g)
            {
                g.Depth = graphics.Count;
                g.Clip = g.ShunsMasks ? default : clip;
                graphics.Add(g);
                if (g.ShunsMasks && clip.Width > 0)
                    PaintAround(g, alpha, clip);
                else
                    Paint(g, alpha, clip);
            }
        }
        if (node.Get<RectMask>() is { Enabled: true } mask)
            clip = mask.Narrow(clip);
        foreach (Node child in node.Children)
        {
            if (child.Active && child.Get<OnTop>())
                onTop.Add((child, alpha));
            else
                Collect(child, alpha, clip);
        }
    }

    void Paint(Graphic g, float alpha, Rect clip) => picture.Add(g, this, alpha, clip);

    void PaintAround(Graphic g, float alpha, Rect hole)
    {
        (float left, float low) = (MathF.Floor(hole.X), MathF.Floor(hole.Y));
        (float right, float high) = (left + MathF.Ceiling(hole.Width), low + MathF.Ceiling(hole.Height));
        ReadOnlySpan<Rect> sides =
        [
            new(0, 0, screen.X, low), new(0, high, screen.X, screen.Y - high),
            new(0, low, left, high - low), new(right, low, screen.X - right, high - low),
        ];
        foreach (Rect side in sides)
        {
            if (side.Width > 0 && side.Height > 0)
                Paint(g, alpha, side);
        }
    }
}
