/*
 * Runs the interface of a peer: input is read early in the frame, layout follows late, and drawing
 * happens when the overlay is painted. Changed rectangles collect in Waiting until Settle works
 * them off, either at the end of the frame or at once through UI.Rebuild. Pointers and Focus hold
 * the input state, and the members here pass it on.
 */
namespace LastCamp.Engine;

/// <summary>Lays out, draws and feeds all canvases of a peer.</summary>
public sealed class UISystem
{
    /// <summary>Groups move rectangles, which then wait again: so often at most.</summary>
    const int MostRounds = 8;

    readonly List<Canvas> canvases = [];
    readonly Pointers pointers;
    readonly Focus focus;
    bool settling;

    public UISystem()
    {
        Peer peer = Peer.Current;
        pointers = new Pointers(this);
        focus = new Focus(this);
        // A headless peer gets no frame hooks, so its rectangles are settled only when something
        // calls for it.
        if (peer.Headless)
            return;
        peer.Frame.AppendEngine(Phase.PreUpdate, ReadInput);
        peer.Frame.AppendEngine(Phase.PostLateUpdate, Arrange);
        peer.Get<Drawing>().Overlay += Draw;
    }

    internal List<UIRect> Waiting { get; } = [];
    internal Action<Selectable, WidgetUse>? Used { get; set; }
    internal bool OrderChanged { get; set; }
    internal bool PointerOver => pointers.Over;
    internal Node? Selected => focus.Selected;
    internal bool FocusShown => focus.IsShown;

    /// <summary>First drawn to last drawn.</summary>
    internal IReadOnlyList<Canvas> Canvases => canvases;

    internal void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        OrderChanged = true;
    }

    /// <summary>
    /// Taking one out leaves the rest in order, so no new sort is asked for.
    /// </summary>
    internal void Remove(Canvas canvas) => canvases.Remove(canvas);

    internal void Select(Node? node, bool shown) => focus.Select(node, shown);
    internal void Vanish(Node node) => focus.Vanish(node);
    internal void Return(Node node) => focus.Return(node);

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
        // Comes after Fit, so that rectangles which the new screen size sets waiting are still
        // placed in this frame.
        Settle();
        foreach (Canvas c in canvases)
        {
            if (c.Running)
                c.Update();
        }
    }

    internal void Settle()
    {
        // Reading UIRect.Bounds or Place during layout leads back here; the running pass must go
        // on undisturbed.
        if (settling)
            return;
        settling = true;
        try
        {
            for (int round = 0; (Waiting.Count > 0 || LayoutGroup.AnyWaiting) && round < MostRounds; round++)
            {
                // Goes by index, because Arrange calls OnResized, which may add rectangles to this
                // list. They are reached in the same pass, so Clear drops none that was not
                // arranged.
                for (int i = 0; i < Waiting.Count; i++)
                    Waiting[i].Arrange();
                Waiting.Clear();
                // Groups read the extents just worked out. The children they move wait again,
                // which makes the next round.
                LayoutGroup.ArrangeAll();
            }
        }
        finally
        {
            settling = false;
        }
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
            // With orders 1, 5, 3 the 5 moves one place up and 3 takes its place, giving 1, 3, 5.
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
