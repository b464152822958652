namespace LastCamp.Engine;

/// <summary>A line of text that people type. While it has the focus, the game hears no keys.</summary>
public sealed class InputField : Selectable
{
    const double BlinkSeconds = 0.5;

    public Text? Shown { get; set; }

    /// <summary>Seen while the field is empty.</summary>
    public Node? Hint { get; set; }
    public UIRect? Cursor { get; set; }
    public int Longest { get; set; } = 64;

    /// <summary>Shows dots in place of what is typed.</summary>
    public bool Secret { get; set; }

    public UIEvent<string> Changed { get; } = new();

    /// <summary>Enter was pressed, or the focus went elsewhere.</summary>
    public UIEvent<string> Done { get; } = new();

    public bool HasFocus { get; private set; }

    public string Value
    {
        get;
        set
        {
            string v = value.Length > Longest ? value[..Longest] : value;
            if (field == v)
                return;
            field = v;
            ShowValue();
            Changed.Raise(v);
        }
    } = "";

    protected override void OnFocus(bool has)
    {
        if (HasFocus == has)
            return;
        HasFocus = has;
        Peer.Current.Get<InputState>().TextFocus = has;
        ShowValue();
        if (!has)
            Done.Raise(Value);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowValue();
    }

    protected override void OnDeactivate()
    {
        if (HasFocus)
            UI.Selected = null;
        base.OnDeactivate();
    }

    protected internal override void Tick()
    {
        if (!HasFocus)
            return;
        InputState keys = Peer.Current.Get<InputState>();
        foreach (char c in keys.Now.Text)
        {
            if (!char.IsControl(c))
                Value += c;
        }
        if (keys.Typed(Key.Backspace) && Value.Length > 0)
            Value = Value[..^(Value.Length > 1 && char.IsLowSurrogate(Value[^1]) ? 2 : 1)];
        if ((keys.Typed(Key.V) && (keys.Down(Key.LeftCtrl) || keys.Down(Key.RightCtrl))))
            Value += App.Clipboard.ReplaceLineEndings(" ");
        if (keys.Typed(Key.Enter) || keys.Typed(Key.PadEnter) || keys.Typed(Key.Escape))
            UI.Selected = null;
        if (Cursor)
            Cursor.Node.Active = HasFocus && Time.RealSeconds % (2 * BlinkSeconds) < BlinkSeconds;
    }

    void ShowValue()
    {
        if (Shown)
            Shown.Value = Secret ? new string('•', Value.Length) : Value;
        if (Hint)
            Hint.Active = Value.Length == 0 && !HasFocus;
        if (!Cursor)
            return;
        Cursor.Node.Active = HasFocus;
        if (Shown)
            Cursor.Offset = new V2(Shown.Preferred.X + 2, Cursor.Offset.Y);
    }
}
