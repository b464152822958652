namespace LastCamp.Engine;

/// <summary>Hands the keys to the widget that has the focus; what it does not want moves the focus or presses something.</summary>
sealed class Focus(UISystem system)
{
    /// <summary>How much more a step to the side costs than one ahead, and what a step off the middle does.</summary>
    const float AsideCost = 3, OffMiddleCost = 0.1f;

    /// <summary>Who presses Enter again within so many seconds means the same widget, not what has come up in its place.</summary>
    const double Series = 0.6;

    readonly PointerEvent submit = new();
    readonly List<Selectable> reachable = [];
    readonly InputState input = Peer.Current.Get<InputState>();
    (Node? Node, bool WasShown, int Frame) vanished;
    (Selectable? Widget, double Until) submitted;

    /// <summary>Keys or a script have put the focus where it is, so players see it.</summary>
    internal bool IsShown { get; private set; }

    internal Node? Selected { get; private set; }

    Selectable? Widget => Selected ? Selected.Get<Selectable>() : null;

    internal void Select(Node? node, bool shown)
    {
        Selectable? before = Widget;
        (Selected, IsShown) = (node, shown);
        if (!ReferenceEquals(before, Widget))
            before?.TellFocus(false, shown);
        Widget?.TellFocus(true, shown);
    }

    internal void Vanish(Node node)
    {
        vanished = (node, IsShown, Time.FrameCount);
        Select(null, shown: true);
    }

    /// <summary>Lists that are filled anew hide their cells for a moment: the focus stays where it was.</summary>
    internal void Return(Node node)
    {
        if (vanished.Node == node && vanished.Frame == Time.FrameCount && !Selected)
            Select(node, vanished.WasShown);
    }

    internal void Read()
    {
        if (Input.CursorLocked)
            return;
        ReadOnlySpan<char> text = input.Now.Text;
        int typed = 0;
        foreach (Stroke stroke in input.Now.Strokes)
        {
            Type(text[typed..stroke.TextBefore]);
            typed = stroke.TextBefore;
            if (stroke.Key is not (Key.Enter or Key.PadEnter))
                submitted = default;
            // With Alt it asks many programs for the full screen: whoever tries that means no button, and goes on typing.
            if (stroke.Key is Key.Enter or Key.PadEnter && input.AltHeld)
                continue;
            if (Widget is { Running: true } widget && widget.Take(stroke))
                input.Use(stroke.Key);
            else
                Answer(stroke);
        }
        Type(text[typed..]);
    }

    void Type(ReadOnlySpan<char> text)
    {
        if (text.IsEmpty)
            return;
        submitted = default;
        (Widget as InputField)?.Type(text);
    }

    void Answer(Stroke stroke)
    {
        switch (stroke.Key)
        {
            case Key.Up: Move(V2.UnitY); break;
            case Key.Down: Move(-V2.UnitY); break;
            case Key.Left: Move(-V2.UnitX); break;
            case Key.Right: Move(V2.UnitX); break;
            case Key.Tab: MoveOn(stroke.Shift ? -1 : 1); break;
            case Key.Enter or Key.PadEnter when !stroke.Repeats: Submit(); break;
        }
    }

    void Submit()
    {
        Selectable? current = Collect();
        Selectable? target = IsShown && current is IOnSubmit ? current : StartingPoint();
        if (Time.RealSeconds < submitted.Until && !ReferenceEquals(target, submitted.Widget))
            return;
        if (target is not IOnSubmit pressed)
        {
            if (target is InputField { Main: true })
                Select(target.Node, shown: true);
            return;
        }
        submitted = (target, Time.RealSeconds + Series);
        UI.Tell(target, WidgetUse.Pressed);
        pressed.OnSubmit(submit);
    }

    /// <summary>To the nearest widget in a direction. A list is left only at its end.</summary>
    void Move(V2 way)
    {
        if (Collect() is not { } current)
        {
            // The main button looks chosen from the start, so the first arrow leads on from there.
            if (StartingPoint() is { Main: true } main && Nearest(main, way, null) is { } beside)
                Go(beside);
            else
                Enter();
            return;
        }
        if (current.Steer(way))
        {
            Select(current.Node, shown: true);
            return;
        }
        ScrollView? list = ListOf(current);
        Selectable? next = list ? Nearest(current, way, list) : null;
        // Long lists make their next row only when it comes into sight.
        while (next is null && list && current.Running && list.Step(way))
        {
            system.Arrange();
            Collect();
            next = Nearest(current, way, list);
        }
        Go(next ?? Nearest(current, way, null));
    }

    /// <summary>To the next widget in the order of drawing.</summary>
    void MoveOn(int step)
    {
        if (Collect() is { } current)
            Go(reachable[(reachable.IndexOf(current) + step + reachable.Count) % reachable.Count]);
        else
            Enter();
    }

    void Enter() => Go(StartingPoint() ?? reachable.Find(static s => s is not Button { Back: true }) ?? reachable.FirstOrDefault());

    void Go(Selectable? to)
    {
        if (!to)
            return;
        UI.Tell(to, WidgetUse.Reached);
        Select(to.Node, shown: true);
        ListOf(to)?.Reveal(to.Rect);
    }

    Selectable? Nearest(Selectable from, V2 way, ScrollView? within)
    {
        Rect start = from.Rect.Bounds;
        V2 side = new(way.Y, way.X);
        Selectable? best = null;
        float bestCost = float.MaxValue;
        foreach (Selectable other in reachable)
        {
            Rect place = other.Rect.Bounds;
            ScrollView? list = ListOf(other);
            if (within ? list != within : list && !list.Shows(place))
                continue;
            V2 between = place.Center - start.Center;
            V2 gap = V2.Abs(between) - new V2(place.Width + start.Width, place.Height + start.Height) / 2;
            float ahead = V2.Dot(between, way), gapAhead = V2.Dot(gap, V2.Abs(way)), gapAside = V2.Dot(gap, V2.Abs(side));
            // What overlaps more along the way than across it stands beside, not ahead.
            if (ahead < 1 || (gapAhead < 0 && gapAhead < gapAside))
                continue;
            float cost = MathF.Max(gapAhead, 0) + MathF.Max(gapAside, 0) * AsideCost + MathF.Abs(V2.Dot(between, side)) * OffMiddleCost;
            if (cost < bestCost)
                (best, bestCost) = (other, cost);
        }
        return best;
    }

    /// <summary>What keys mean while none has moved the focus: the main widget, else what lies lit under the pointer.</summary>
    Selectable? StartingPoint() => reachable.FindLast(static s => s.Main) ?? reachable.FindLast(static s => s.IsHovered);

    /// <summary>Lists what keys can reach, and answers the widget with the focus if it is among them.</summary>
    Selectable? Collect()
    {
        reachable.Clear();
        // Only the foremost canvas that has anything to press takes part: a dialog keeps the focus. What a picture hides is out of reach, too.
        bool isHidden = false;
        for (int i = system.Canvases.Count - 1; i >= 0 && reachable.Count == 0 && !isHidden; i--)
        {
            if (!system.Canvases[i].Running)
                continue;
            foreach (Graphic g in system.Canvases[i].Graphics)
            {
                isHidden |= FillsScreen(g);
                if (g && g.Node.GetInParents<Selectable>() is { Running: true, Interactable: true, Navigable: true } s
                    && !reachable.Contains(s) && Raycaster.Reachable(s.Node))
                    reachable.Add(s);
            }
        }
        return Widget is { } current && reachable.Contains(current) ? current : null;
    }

    static bool FillsScreen(Graphic g) =>
        g && g.HitTarget && g.Running && g.Rect.Contains(V2.One, null) && g.Rect.Contains(App.ScreenSize - V2.One, null) && Raycaster.Reachable(g.Node);

    static ScrollView? ListOf(Selectable widget) => widget.Node.Parent?.GetInParents<ScrollView>();
}
