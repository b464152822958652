namespace LastCamp.Engine;

/// <summary>
/// A line of text that people type, select, cut and paste. While it has the focus, the game hears no keys. Enter ends the typing and goes on to
/// the screen's main button, unless somebody takes the line; Escape only ends it.
/// </summary>
public sealed class InputField : Selectable, IOnDrag
{
    const double BlinkSeconds = 0.5, DoubleClickSeconds = 0.35;
    const float SelectionAlpha = 0.35f;

    readonly LineEditor line = new();
    Plate? selection;
    double lastEdit, lastPress = double.NegativeInfinity;

    /// <summary>The line as it is drawn, and the part of it that fits.</summary>
    string drawn = "";
    int first, end;

    public Text? Shown { get; set; }

    /// <summary>Seen while the field is empty.</summary>
    public Node? Hint { get; set; }

    /// <summary>Hangs on the left edge of the text. The selection takes its height and colour.</summary>
    public UIRect? Cursor { get; set; }

    public int Longest { get; set; } = 64;

    /// <summary>Shows dots in place of what is typed, and copies nothing.</summary>
    public bool Secret { get; set; }

    public UIEvent<string> Changed { get; } = new();

    /// <summary>Enter was pressed, or the focus went elsewhere.</summary>
    public UIEvent<string> Done { get; } = new();

    /// <summary>Enter was pressed. With somebody who listens, the field stays open for the next line.</summary>
    public UIEvent<string> Entered { get; } = new();

    /// <summary>Escape goes on to the screen, too: it is there only for this line.</summary>
    public bool EscapeGoesOn { get; set; }

    public bool HasFocus { get; private set; }

    public string Value
    {
        get => line.Text;
        set
        {
            if (value == line.Text)
                return;
            line.SelectAll();
            Type(value);
        }
    }

    static InputState Keys => Peer.Current.Get<InputState>();

    public override void OnDown(PointerEvent e)
    {
        base.OnDown(e);
        if (!HasFocus)
            return;
        int place = PlaceUnder(e);
        if (Time.RealSeconds - lastPress < DoubleClickSeconds && place == line.Caret)
            line.SelectWord();
        else
            line.MoveTo(place, selecting: Keys.ShiftHeld);
        lastPress = Time.RealSeconds;
        ShowValue();
    }

    public void OnDrag(PointerEvent e)
    {
        if (!HasFocus)
            return;
        line.MoveTo(PlaceUnder(e), selecting: true);
        ShowValue();
    }

    /// <summary>Puts a text where the caret or the selection is.</summary>
    internal void Type(ReadOnlySpan<char> text)
    {
        string before = Value;
        line.Replace(text, Longest);
        Tell(before);
    }

    protected internal override bool Take(Stroke stroke)
    {
        if (!HasFocus || InputState.IsFunctionKey(stroke.Key))
            return false;
        string before = Value;
        switch (stroke.Key)
        {
            case Key.Enter or Key.PadEnter when Entered.Any:
                if (!stroke.Repeats)
                    Entered.Raise(Value);
                return true;
            case Key.Escape or Key.Enter or Key.PadEnter when !stroke.Repeats:
                UI.Selected = null;
                return stroke.Key == Key.Escape && !EscapeGoesOn;
            case Key.Up or Key.Down or Key.Tab:
                return false;
            case Key.V when stroke.Command:
            case Key.Insert when stroke.Shift:
                line.Replace(App.Clipboard, Longest);
                break;
            case Key.C or Key.X when stroke.Command && !Secret && line.From != line.To:
                App.Clipboard = line.Selection;
                if (stroke.Key == Key.X)
                    line.Replace("", Longest);
                break;
            default:
                line.Edit(stroke);
                break;
        }
        Tell(before);
        return true;
    }

    protected override void OnFocus(bool has)
    {
        if (HasFocus == (has && Interactable))
            return;
        Keys.TextFocus = HasFocus = has;
        line.SelectAll();
        first = 0;
        ShowValue();
        if (!has)
            Done.Raise(Value);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowValue();
    }

    protected internal override void OnResized() => ShowValue();

    protected internal override void Tick()
    {
        base.Tick();
        if (!HasFocus || !Cursor)
            return;
        Cursor.Node.Active = (Time.RealSeconds - lastEdit) % (2 * BlinkSeconds) < BlinkSeconds;
        Keys.Caret = new V2(Cursor.Bounds.X, Cursor.Bounds.Y);
    }

    void Tell(string before)
    {
        ShowValue();
        if (Value != before)
            Changed.Raise(Value);
    }

    void ShowValue()
    {
        if (!Running)
            return;
        lastEdit = Time.RealSeconds;
        drawn = Secret ? new string('•', Value.Length) : Value;
        if (Hint)
            Hint.Active = Value.Length == 0;
        if (!Shown)
            return;
        FindWindow(Room);
        Shown.Value = drawn[first..end];
        if (!Cursor)
            return;
        Cursor.Node.Active = HasFocus;
        Cursor.Offset = Cursor.Offset with { X = Along(line.Caret) };
        ShowSelection(Cursor);
    }

    /// <summary>The text's width as it will be once its rectangle has followed the field's.</summary>
    float Room => Shown!.Rect is var text && text.Size.X + Rect.Extent.X * (text.AnchorMax.X - text.AnchorMin.X) is > 0 and var width ? width : float.MaxValue;

    /// <summary>A line that is too long slides, so that the caret stays in sight.</summary>
    void FindWindow(float room)
    {
        int caret = HasFocus ? line.Caret : 0;
        first = Math.Min(first, caret);
        while (Width(first, caret) > room)
            first = LineEditor.After(Value, first);
        while (first > 0 && Width(LineEditor.Before(Value, first), drawn.Length) <= room)
            first = LineEditor.Before(Value, first);
        end = drawn.Length;
        while (end > caret && Width(first, end) > room)
            end = LineEditor.Before(Value, end);
    }

    void ShowSelection(UIRect cursor)
    {
        bool any = HasFocus && line.From != line.To;
        if (any && !selection)
        {
            selection = new Node("selection", cursor.Node.Parent).Add<Plate>();
            (selection.Radius, selection.Color) = (0, (cursor.Get<Graphic>()?.Color ?? Color.White) with { A = SelectionAlpha });
            (selection.Rect.AnchorMin, selection.Rect.AnchorMax, selection.Rect.Pivot) = (cursor.AnchorMin, cursor.AnchorMax, cursor.Pivot with { X = 0 });
        }
        if (!selection)
            return;
        selection.Node.Active = any;
        selection.Rect.Offset = cursor.Offset with { X = Along(line.From) };
        selection.Rect.Size = cursor.Size with { X = Along(line.To) - Along(line.From) };
    }

    int PlaceUnder(PointerEvent e)
    {
        if (!Shown)
            return Value.Length;
        float x = Shown.Rect.ToLocal(e.Position, e.Camera).X - Shown.Rect.Corner.X;
        if (x < 0)
            return LineEditor.Before(Value, first);
        int place = first;
        while (place <= end && LineEditor.After(Value, place) is var next && next > place && x > (Width(first, place) + Width(first, next)) / 2)
            place = next;
        return place;
    }

    float Along(int place) => Width(first, Math.Clamp(place, first, end));

    float Width(int from, int to) => Shown!.WidthOf(drawn.AsSpan(from, to - from));
}
