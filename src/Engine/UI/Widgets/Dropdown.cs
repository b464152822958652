/*
 * Keeps a chosen index into a list of texts. Picking by row, by steering or by code ends in the
 * setter of Value, which updates the caption and the marked row and then tells listeners. Open
 * copies one row per option, and Close destroys them all, so rows is filled only while the list is
 * open.
 */
namespace LastCamp.Engine;

/// <summary>One of several texts; a click opens the list, another one picks.</summary>
public sealed class Dropdown : Selectable, IOnClick, IOnSubmit
{
    readonly List<Node> rows = [];

    public Text? Caption { get; set; }

    /// <summary>Holds the rows while the list is open.</summary>
    public Node? List { get; set; }

    /// <summary>A row with a <see cref="Button"/> and a <see cref="Text"/>, copied for each option.</summary>
    public Template? Row { get; set; }

    public List<string> Options { get; set; } = [];

    public UIEvent<int> Changed { get; } = new();

    public int Value
    {
        get;
        set
        {
            // With three options 7 becomes 2 and -1 becomes 0; without options the value is 0.
            int v = Math.Clamp(value, 0, Math.Max(Options.Count - 1, 0));
            bool same = field == v;
            field = v;
            ShowCaption();
            MarkRow();
            // Raised last, so that listeners find caption and rows already up to date.
            if (!same)
                Changed.Raise(v);
        }
    }

    public bool IsOpen => List && List.Active;

    public void SetOptions(IEnumerable<string> options)
    {
        Options = [.. options];
        Close();
        // Clamps the old choice to the new options and renews the caption: 4 becomes 2 when three
        // are left, and Changed is raised.
        Value = Value;
    }

    public void OnClick(PointerEvent e)
    {
        if (!Interactable || e.Button != 0)
            return;
        if (IsOpen)
            Close();
        else
            Open();
    }

    public void OnSubmit(PointerEvent e) => OnClick(e);

    protected internal override bool Take(Stroke stroke)
    {
        if (!IsOpen || stroke.Key != Key.Escape)
            return false;
        Close();
        return true;
    }

    /// <summary>The focus stays here while the list is open: up and down pick from it.</summary>
    protected internal override bool Steer(V2 way)
    {
        if (IsOpen)
        {
            // A Y of 1 goes from option 2 to option 1; the clamp in Value stops at both ends.
            Value -= (int)way.Y;
            return true;
        }
        if (way.X == 0 || !Interactable)
            return false;
        Value += (int)way.X;
        return true;
    }

    protected internal override void Tick()
    {
        base.Tick();
        // The list may hang outside this node, so the focus may be below either one.
        if (IsOpen && (UI.Selected is not { } focus || !(focus.IsBelow(Node) || focus.IsBelow(List!))))
            Close();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Close();
        ShowCaption();
    }

    void Open()
    {
        if (!List || !Row)
            return;
        List.Active = true;
        if (!List.Get<OnTop>())
            List.Add<OnTop>();
        // Tick closes the list when the focus is neither here nor in it.
        if (UI.Selected != Node)
            UI.Selected = Node;
        for (int i = 0; i < Options.Count; i++)
        {
            // The loop's i is shared by all the handlers and ends at Options.Count; without this
            // copy every row would pick the last option.
            int option = i;
            Node row = Row.Copy(List);
            row.Active = true;
            if (row.GetBelow<Text>() is { } text)
                text.Value = Options[i];
            row.GetBelow<Button>()?.Clicked.Add(() =>
            {
                Value = option;
                Close();
            });
            rows.Add(row);
        }
        MarkRow();
    }

    void MarkRow()
    {
        for (int i = 0; i < rows.Count; i++)
            rows[i].GetBelow<Button>()?.IsChosen = i == Value;
    }

    void Close()
    {
        foreach (Node row in rows)
            row.Destroy();
        rows.Clear();
        if (List)
            List.Active = false;
    }

    void ShowCaption()
    {
        // The index can lie outside when there are no options or Options was replaced directly.
        if (Caption)
            Caption.Value = Value < Options.Count ? Options[Value] : "";
    }
}
