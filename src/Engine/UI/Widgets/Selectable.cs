namespace LastCamp.Engine;

/// <summary>
/// A widget that answers to pointer and keys. Its states are shown by colours and size, which run over a few hundredths of a second.
/// </summary>
public abstract class Selectable : UIComponent, IOnEnter, IOnExit, IOnDown, IOnUp
{
    bool hovered, pressed, focused, chosen;
    bool byKey;

    /// <summary>What shows the state; without one, the first graphic of the node.</summary>
    public Graphic? Target { get; set; }

    /// <summary>Seen only while keys have brought the focus here.</summary>
    public Node? FocusRing { get; set; }

    /// <summary>Seen while this is the picked one of several.</summary>
    public Node? ChosenMark { get; set; }

    /// <summary>The colours of the states; none leaves the target as it is.</summary>
    public Color? Normal { get; set; }
    public Color? Hover { get; set; }
    public Color? Pressed { get; set; }
    public Color? Chosen { get; set; }

    /// <summary>The same for the edge of a <see cref="Plate"/>.</summary>
    public Color? EdgeNormal { get; set; }
    public Color? EdgeHover { get; set; }

    public float PressedScale { get; set; } = 0.97f;
    public float DisabledAlpha { get; set; } = 0.4f;

    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Show();
        }
    } = true;

    /// <summary>Shown as the picked one of several.</summary>
    public bool IsChosen
    {
        get => chosen;
        set
        {
            if (chosen == value)
                return;
            chosen = value;
            Show();
        }
    }

    /// <summary>The pointer is over it, or keys have brought the focus here.</summary>
    public bool IsHovered => hovered || (focused && byKey);

    public virtual void OnEnter(PointerEvent e)
    {
        hovered = true;
        Show();
    }

    public virtual void OnExit(PointerEvent e)
    {
        hovered = false;
        Show();
    }

    public virtual void OnDown(PointerEvent e)
    {
        pressed = true;
        Show();
    }

    public virtual void OnUp(PointerEvent e)
    {
        pressed = false;
        Show();
    }

    /// <summary>Takes an arrow key for itself, such as a slider does; false passes the focus on.</summary>
    protected internal virtual bool Steer(V2 way) => false;

    protected virtual void OnFocus(bool has) { }

    internal void TellFocus(bool has, bool key)
    {
        focused = has;
        byKey = key;
        OnFocus(has);
        Show();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        hovered = pressed = false;
        Show(atOnce: true);
    }

    protected void Show(bool atOnce = false)
    {
        if (Node is null || !Running)
            return;
        if (FocusRing)
            FocusRing.Active = focused && byKey;
        if (ChosenMark)
            ChosenMark.Active = chosen;
        Graphic? target = Target ? Target : Node.Get<Graphic>();
        bool held = pressed && Interactable, over = IsHovered && Interactable;
        float seconds = atOnce ? 0 : held ? 0.06f : over ? 0.09f : 0.12f;

        float size = held ? PressedScale : 1;
        Run(size, Node.LocalScale.X, seconds, v => Node.LocalScale = new V3(v, v, 1));
        if (!target)
            return;
        Color? fill = held ? Pressed ?? Hover ?? Normal : over ? Hover ?? Normal : IsChosen ? Chosen ?? Normal : Normal;
        if (fill is { } f)
            Run(Interactable ? f : f with { A = f.A * DisabledAlpha }, target.Color, seconds, v => target.Color = v);
        if (target is Plate plate && (over || IsChosen ? EdgeHover ?? EdgeNormal : EdgeNormal) is { } edge)
            Run(Interactable ? edge : edge with { A = edge.A * DisabledAlpha }, plate.Edge, seconds, v => plate.Edge = v);
    }

    void Run(float goal, float now, float seconds, Action<float> set)
    {
        if (goal == now)
            return;
        if (seconds <= 0)
            set(goal);
        else
            Tween.To(() => now, v => set(now = v), goal, seconds, this);
    }

    void Run(Color goal, Color now, float seconds, Action<Color> set)
    {
        if (goal == now)
            return;
        if (seconds <= 0)
            set(goal);
        else
            Tween.To(() => now, v => set(now = v), goal, seconds, this);
    }
}
