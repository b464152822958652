/*
 * Read polls the input and passes each mouse button and each finger to Follow, which finds the
 * foremost widget and then hovers, presses, drags and releases in that order. A Pointer carries
 * what was pressed, clicked, dragged and entered from one read to the next, so an up or a drag
 * goes to where the press began, wherever the pointer is now. Handler climbs from the widget to
 * the nearest running component that wants an event, and Tell passes it to all components of that
 * node. While the cursor is locked, LeaveAll ends what is under way instead.
 */
namespace LastCamp.Engine;

/// <summary>Turns mouse and fingers into events for widgets. The nearest component upwards that wants an event gets it.</summary>
sealed class Pointers(UISystem system)
{
    const float DragStart = 10, DoubleClick = 0.3f;

    /// <summary>
    /// The first three stand for the mouse buttons in the order of their numbers, since Read uses
    /// the button as index; fingers are added behind them.
    /// </summary>
    readonly List<Pointer> pointers = [new(0, 0), new(0, 1), new(0, 2)];
    readonly List<UIHit> hits = [];

    internal bool Over { get; private set; }

    internal void Read()
    {
        if (Input.CursorLocked)
        {
            LeaveAll();
            return;
        }
        V2 mouse = Input.MousePosition;
        for (int b = 0; b < 3; b++)
            Follow(pointers[b], mouse, Input.Held((MouseButton)b));
        Over = pointers[0].Event.Over is not null;
        if (Input.Wheel.Y != 0)
            Tell<IOnWheel>(Handler<IOnWheel>(pointers[0].Event.Over), pointers[0].Event, static (c, _) => c.OnWheel(Input.Wheel.Y));
        foreach (Touch t in Input.Touches)
        {
            // Id 0 belongs to the mouse, so a touch with that number is passed over.
            if (t.Id != 0)
                Follow(For(t.Id), t.Position, t.Phase is not (TouchPhase.Ended or TouchPhase.Cancelled));
        }
    }

    Pointer For(int id)
    {
        // A finger's pointer stays in the list after it lifts and serves the next touch with the
        // same id.
        foreach (Pointer p in pointers)
        {
            if (p.Event.Id == id && id != 0)
                return p;
        }
        var made = new Pointer(id, 0);
        pointers.Add(made);
        return made;
    }

    void Follow(Pointer p, V2 position, bool held)
    {
        PointerEvent e = p.Event;
        p.SinceClick += Time.UnscaledDelta;
        e.Delta = position - e.Position;
        e.Position = position;
        // An idle right or middle button needs no search, but its position is kept up to date. The
        // read in which it is let go still passes, because p.Held is true until the end of this
        // method.
        if (e.Button != 0 && !held && !p.Held)
            return;
        Node? over = Find(e);
        // Only button 0 hovers, which fingers have too; otherwise the mouse would enter a widget
        // three times. As Over is set afterwards, exit and enter handlers still see the widget of
        // the read before.
        if (e.Button == 0)
            Hover(p, over);
        e.Over = over;

        if (held && !p.Held)
            Press(p, over);
        if (held)
            Drag(p);
        if (!held && p.Held)
            Release(p, over);
        p.Held = held;
    }

    Node? Find(PointerEvent e)
    {
        hits.Clear();
        IReadOnlyList<Canvas> all = system.Canvases;
        // Canvases are tried from last to first, and the first with a hit hides those before it.
        for (int i = all.Count - 1; i >= 0 && hits.Count == 0; i--)
        {
            Canvas c = all[i];
            if (!c.Running)
                continue;
            if (c.Node.Get<Raycaster>() is { Enabled: true } own)
                own.Hit(e, hits);
            else
                Raycaster.HitAll(c, e, hits);
        }
        if (hits.Count == 0)
            return null;
        e.Camera = hits[0].Canvas.Camera;
        return hits[0].Graphic.Node;
    }

    static void Hover(Pointer p, Node? over)
    {
        // Components are compared, not widgets: moving from a button's icon to its label changes
        // nothing if both lead up to the same handler.
        Component? now = Handler<IOnEnter>(over) ?? Handler<IOnExit>(over);
        if (ReferenceEquals(now, p.Entered))
            return;
        Tell<IOnExit>(p.Entered, p.Event, static (c, e) => c.OnExit(e));
        p.Entered = now;
        Tell<IOnEnter>(now, p.Event, static (c, e) => c.OnEnter(e));
    }

    void Press(Pointer p, Node? over)
    {
        p.Event.Start = p.Event.Position;
        p.Event.Dragging = false;
        // Start is already set here, so a press that is dropped below can't begin a drag from an
        // old place. Release has emptied Pressed, Clicked and Dragged, so such a press stays
        // unheard until it ends.
        Component? clicked = Handler<IOnClick>(over);
        // The second half of a double click is for what the first has closed, not for what lay behind it.
        if (p.SinceClick < DoubleClick && !ReferenceEquals(clicked, p.LastClicked) && (p.Event.Start - p.ClickedAt).LengthSquared() < DragStart * DragStart)
            return;
        // A component that wants only the release is remembered as well, or its OnUp would never
        // come.
        p.Pressed = Handler<IOnDown>(over) ?? Handler<IOnUp>(over);
        p.Clicked = clicked;
        p.Dragged = Handler<IOnDrag>(over) ?? Handler<IOnBeginDrag>(over);
        if (p.Event.Button == 0)
            system.Select(Handler<Selectable>(over)?.Node, shown: false);
        Tell<IOnDown>(p.Pressed, p.Event, static (c, e) => c.OnDown(e));
    }

    static void Drag(Pointer p)
    {
        PointerEvent e = p.Event;
        if (EngineObject.Gone(p.Dragged))
            return;
        // Squares are compared to spare the root: 6 pixels across and 8 up give 36 + 64 = 100,
        // which just begins a drag. The same read can then send the first OnDrag too.
        if (!e.Dragging && (e.Position - e.Start).LengthSquared() >= DragStart * DragStart)
        {
            e.Dragging = true;
            Tell<IOnBeginDrag>(p.Dragged, e, static (c, x) => c.OnBeginDrag(x));
        }
        if (e.Dragging && e.Delta != default)
            Tell<IOnDrag>(p.Dragged, e, static (c, x) => c.OnDrag(x));
    }

    static void Release(Pointer p, Node? over)
    {
        Tell<IOnUp>(p.Pressed, p.Event, static (c, e) => c.OnUp(e));
        if (p.Event.Dragging)
            Tell<IOnEndDrag>(p.Dragged, p.Event, static (c, e) => c.OnEndDrag(e));
        // Who drags a list doesn't press the button below the finger.
        bool dragged = p.Event.Dragging && !EngineObject.Gone(p.Dragged) && !ReferenceEquals(p.Dragged.Node, p.Clicked?.Node);
        // A click needs the same handler at press and release, so sliding off a button cancels it.
        // A drag forbids it only if the dragged component sits on another node than the clicked
        // one.
        if (!dragged && p.Clicked is not null && ReferenceEquals(Handler<IOnClick>(over), p.Clicked))
        {
            (p.LastClicked, p.ClickedAt, p.SinceClick) = (p.Clicked, p.Event.Position, 0);
            Tell<IOnClick>(p.Clicked, p.Event, Click);
        }
        p.Event.Dragging = false;
        p.Pressed = p.Clicked = p.Dragged = null;
    }

    static void Click(IOnClick target, PointerEvent e)
    {
        // Runs for each component on the node that wants clicks; a widget's use is told before its
        // own handler, and only for the left button or a finger.
        if (target is Selectable widget && e.Button == 0)
            UI.Tell(widget, WidgetUse.Pressed);
        target.OnClick(e);
    }

    void LeaveAll()
    {
        Over = false;
        foreach (Pointer p in pointers)
        {
            Hover(p, null);
            // Without a widget below, the release sends up and end of drag but no click.
            if (p.Held)
                Release(p, null);
            // A trigger that is still held when a menu frees the mouse is no new press.
            p.Held = p.Event.Id == 0 && Input.Held((MouseButton)p.Event.Button);
            p.Event.Over = null;
        }
    }

    static Component? Handler<T>(Node? from) where T : class
    {
        for (Node? node = from; node is not null; node = node.Parent)
        {
            foreach (Component c in node.Components)
            {
                // Components that aren't running are passed over, so the search goes on to their
                // neighbours and parents.
                if (c is T && c.Running)
                    return c;
            }
        }
        return null;
    }

    /// <summary>All on a node hear the same: a button and the script's listener beside it.</summary>
    static void Tell<T>(Component? first, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (EngineObject.Gone(first))
            return;
        List<Component> all = first.Node.Components;
        // A handler may add or remove components, which would make a foreach throw; hence the
        // index, and the check in TellOne for each component.
        for (int i = 0; i < all.Count; i++)
            TellOne(all[i], e, call);
    }

    static void TellOne<T>(Component to, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (EngineObject.Gone(to) || !to.Enabled || to is not T wants)
            return;
        // One failing handler must not keep the others from hearing the event, nor Follow from
        // noting the new state of the button.
        try
        {
            call(wants, e);
        }
        catch (Exception problem)
        {
            Log.Caught(problem, to);
        }
    }

    sealed class Pointer(int id, int button)
    {
        internal readonly PointerEvent Event = new() { Id = id, Button = button };
        internal bool Held;
        internal Component? Entered, Pressed, Clicked, Dragged, LastClicked;
        internal V2 ClickedAt;
        /// <summary>
        /// Starts at the limit, so that a first press never counts as the second half of a double
        /// click.
        /// </summary>
        internal float SinceClick = DoubleClick;
    }
}
