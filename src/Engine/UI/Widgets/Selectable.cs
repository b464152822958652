namespace LastCamp.Engine;

/// <summary>
/// A widget that answers to pointer and keys. Its states are shown by colours and size, which run over a few hundredths of a second.
/// </summary>
public abstract class Selectable : UIComponent, IOnEnter, IOnExit, IOnDown, IOnUp
{
    const float PressSeconds = 0.06f, HoverSeconds = 0.09f, ReleaseSeconds = 0.12f;

    /// <summary>How much wider a lit edge is.</summary>
    const float EdgeGain = 1;

    bool hovered, pressed, focused, chosen;
    bool byKey;

    /// <summary>What is left of the change to the present state.</summary>
    float secondsLeft;

    /// <summary>How much of the node's scale comes from being pressed.</summary>
    float squeeze = 1;

    /// <summary>How much of the edge's width comes from being lit.</summary>
    float gained;

    Color? plainAccent;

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
    public Color? EdgeChosen { get; set; }

    /// <summary>A sign or text that takes another colour while this is the picked one.</summary>
    public Graphic? Accent { get; set; }
    public Color AccentChosen { get; set; } = Color.White;

    public float PressedScale { get; set; } = 0.97f;

    /// <summary>The opacity of the widget and all below it while it refuses.</summary>
    public float DisabledAlpha { get; set; } = 0.4f;

    /// <summary>Keys can bring the focus here.</summary>
    public bool Navigable { get; set; } = true;

    /// <summary>The screen's main action: while nothing else has the focus, Enter presses this button or opens this field.</summary>
    public bool Main { get; set; }

    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Show();
            if (Running)
                Canvas?.Touch();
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

    bool IsHeld => pressed && Interactable;
    bool IsLit => IsHovered && Interactable;

    public virtual void OnEnter(PointerEvent e)
    {
        // A screen that opens under a resting pointer is not the player's doing.
        if (e.Delta != default)
            UI.Tell(this, WidgetUse.Reached);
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
        pressed = e.Button == 0;
        Show();
    }

    public virtual void OnUp(PointerEvent e)
    {
        pressed = false;
        Show();
    }

    /// <summary>Takes an arrow key for itself, such as a slider does; false passes the focus on.</summary>
    protected internal virtual bool Steer(V2 way) => false;

    /// <summary>Answers a key while it has the focus; false leaves it to others.</summary>
    protected internal virtual bool Take(Stroke stroke) => false;

    protected virtual void OnFocus(bool has) { }

    internal void TellFocus(bool has, bool key)
    {
        bool changes = focused != has;
        (focused, byKey) = (has, key);
        if (changes)
            OnFocus(has);
        Show();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        hovered = pressed = false;
        Show();
        Fade(1);
        secondsLeft = 0;
        Peer.Current.Get<UISystem>().Return(Node);
    }

    protected override void OnDeactivate()
    {
        if (focused)
            Peer.Current.Get<UISystem>().Vanish(Node);
        base.OnDeactivate();
    }

    protected internal override void Tick()
    {
        if (secondsLeft <= 0)
            return;
        Fade(MathF.Min(Time.UnscaledDelta / secondsLeft, 1));
        secondsLeft -= Time.UnscaledDelta;
    }

    void Show()
    {
        if (!Running)
            return;
        if (FocusRing)
            FocusRing.Active = focused && byKey;
        if (ChosenMark)
            ChosenMark.Active = chosen;
        secondsLeft = IsHeld ? PressSeconds : IsLit ? HoverSeconds : ReleaseSeconds;
    }

    /// <summary>Goes a share of the way that is left to the look of the present state.</summary>
    void Fade(float share)
    {
        float scale = SimMath.Lerp(squeeze, IsHeld ? PressedScale : 1, share);
        if (scale != squeeze)
            Node.LocalScale = new V3(scale, scale, 1);
        squeeze = scale;

        Graphic? target = Target ? Target : Node.Get<Graphic>();
        if (target && (IsHeld ? Pressed ?? Hover ?? Normal : IsLit ? Hover ?? Normal : IsChosen ? Chosen ?? Normal : Normal) is { } fill)
            target.Color = Towards(target.Color, fill, share);
        if (target is Plate plate && EdgeNormal is { } edge)
            FadeEdge(plate, (IsChosen ? EdgeChosen : null) ?? (IsLit ? EdgeHover : null) ?? edge, share);
        if (!Accent)
            return;
        plainAccent ??= Accent.Color;
        Accent.Color = Towards(Accent.Color, IsChosen ? AccentChosen : plainAccent.Value, share);
    }

    void FadeEdge(Plate plate, Color goal, float share)
    {
        float gain = SimMath.Lerp(gained, IsLit ? EdgeGain : 0, share);
        plate.EdgeWidth += gain - gained;
        gained = gain;
        plate.Edge = Towards(plate.Edge, goal, share);
    }

    static Color Towards(Color now, Color goal, float share) => share < 1 ? Color.Lerp(now, goal, share) : goal;
}
