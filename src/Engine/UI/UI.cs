namespace LastCamp.Engine;

/// <summary>The interface of the running program: who has the focus, and layout on demand.</summary>
public static class UI
{
    static UISystem System => Peer.Current.Get<UISystem>();

    /// <summary>The widget that keys work on.</summary>
    public static Node? Selected
    {
        get => System.Selected;
        set => System.Select(value, byKey: false);
    }

    /// <summary>The pointer is over a widget, so that the game leaves its clicks alone.</summary>
    public static bool PointerOver => System.PointerOver;

    /// <summary>Lays out at once what is still waiting for the end of the frame.</summary>
    public static void Rebuild(UIRect rect) => System.ArrangeNow(rect);
}

/// <summary>Lays out, draws and feeds all canvases of a peer.</summary>
public sealed class UISystem
{
    readonly List<Canvas> canvases = [];
    readonly Pointers pointers;
    readonly Focus focus;

    public UISystem()
    {
        Peer peer = Peer.Current;
        pointers = new Pointers(this);
        focus = new Focus(this);
        if (peer.Headless)
            return;
        peer.Frame.AppendEngine(Phase.PreUpdate, ReadInput);
        peer.Frame.AppendEngine(Phase.PostLateUpdate, Arrange);
        peer.Get<Drawing>().Overlay += Draw;
    }

    internal List<UIRect> Waiting { get; } = [];
    internal bool OrderChanged { get; set; }
    internal bool PointerOver => pointers.Over;
    internal Node? Selected => focus.Selected;

    /// <summary>First drawn to last drawn.</summary>
    internal IReadOnlyList<Canvas> Canvases => canvases;

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        OrderChanged = true;
    }

    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal void Select(Node? node, bool byKey) => focus.Select(node, byKey);

    void ReadInput()
    {
        pointers.Read();
        focus.Read();
    }

    /// <summary>Fits canvases to the screen and puts every waiting rectangle in its place.</summary>
    internal void Arrange()
    {
        Sort();
        foreach (Canvas c in canvases)
            c.Fit(App.ScreenSize);
        // Groups may move rectangles, which then wait again: once more, but never without an end.
        for (int round = 0; (Waiting.Count > 0 || LayoutGroup.AnyWaiting) && round < 8; round++)
        {
            for (int i = 0; i < Waiting.Count; i++)
                Waiting[i].Arrange();
            Waiting.Clear();
            LayoutGroup.ArrangeAll();
        }
        foreach (Canvas c in canvases)
        {
            if (c.Running)
                c.Update();
        }
    }

    internal void ArrangeNow(UIRect rect)
    {
        if (Waiting.Count == 0 && !LayoutGroup.AnyWaiting)
            return;
        for (int i = 0; i < Waiting.Count; i++)
            Waiting[i].Arrange();
        Waiting.Clear();
        LayoutGroup.ArrangeAll();
        if (rect.Waiting)
            rect.Arrange();
    }

    // Canvases are few and nearly in order; equal ones keep the order of their creation.
    void Sort()
    {
        if (!OrderChanged)
            return;
        OrderChanged = false;
        for (int i = 1; i < canvases.Count; i++)
        {
            Canvas c = canvases[i];
            int at = i;
            for (; at > 0 && canvases[at - 1].Order > c.Order; at--)
                canvases[at] = canvases[at - 1];
            canvases[at] = c;
        }
    }

    void Draw(FlatPainter painter)
    {
        foreach (Canvas c in canvases)
        {
            if (c.Running)
                c.Draw(painter);
        }
    }
}
