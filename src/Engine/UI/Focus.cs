namespace LastCamp.Engine;

/// <summary>Moves the focus by keys, and presses what has it.</summary>
sealed class Focus(UISystem system)
{
    readonly PointerEvent submit = new();
    readonly List<Selectable> all = [];

    internal Node? Selected { get; private set; }

    internal void Select(Node? node, bool byKey)
    {
        if (Selected == node)
            return;
        Node? before = Selected;
        Selected = node;
        if (before)
            before.Get<Selectable>()?.TellFocus(false, byKey);
        if (node)
            node.Get<Selectable>()?.TellFocus(true, byKey);
    }

    internal void Read()
    {
        if (Input.CursorLocked)
            return;
        if (Selected && Selected.Get<InputField>() is { Running: true })
            return;
        if (Input.Pressed(Key.Up))
            Move(new V2(0, 1));
        else if (Input.Pressed(Key.Down))
            Move(new V2(0, -1));
        else if (Input.Pressed(Key.Left))
            Move(new V2(-1, 0));
        else if (Input.Pressed(Key.Right))
            Move(new V2(1, 0));
        else if (Input.Pressed(Key.Enter) || Input.Pressed(Key.PadEnter))
            Submit();
    }

    void Submit()
    {
        Selectable? target = Selected ? Selected.Get<Selectable>() : null;
        if (!Usable(target))
        {
            Collect();
            target = all.FindLast(static s => s is Button { Main: true });
        }
        (target as IOnSubmit)?.OnSubmit(submit);
    }

    /// <summary>To the nearest widget in a direction; sideways distance counts twice.</summary>
    void Move(V2 way)
    {
        Collect();
        if (all.Count == 0)
            return;
        if (!Usable(Selected ? Selected.Get<Selectable>() : null))
        {
            Select((all.FindLast(static s => s is Button { Main: true }) ?? all[0]).Node, byKey: true);
            return;
        }
        if (Selected!.Get<Selectable>()!.Steer(way))
            return;
        V3 from = Selected.Position;
        Selectable? best = null;
        float bestCost = float.MaxValue;
        foreach (Selectable s in all)
        {
            V3 d = s.Node.Position - from;
            float ahead = d.X * way.X + d.Y * way.Y, aside = MathF.Abs(d.X * way.Y) + MathF.Abs(d.Y * way.X);
            float cost = ahead + aside * 2;
            if (ahead > 1 && cost < bestCost)
                (best, bestCost) = (s, cost);
        }
        if (best is not null)
            Select(best.Node, byKey: true);
    }

    // Only the foremost canvas that has anything to press takes part: a dialog keeps the focus.
    void Collect()
    {
        all.Clear();
        for (int i = system.Canvases.Count - 1; i >= 0 && all.Count == 0; i--)
        {
            if (!system.Canvases[i].Running)
                continue;
            foreach (Graphic g in system.Canvases[i].Graphics)
            {
                if (g && g.Node.Get<Selectable>() is { } s && Usable(s) && !all.Contains(s))
                    all.Add(s);
            }
        }
    }

    static bool Usable(Selectable? s) => s && s.Running && s.Interactable;
}
