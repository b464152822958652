namespace LastCamp.Engine;

/// <summary>A switch; in a group, turning one on turns the others off.</summary>
public sealed class Toggle : Selectable, IOnClick, IOnSubmit
{
    /// <summary>Seen while it is on.</summary>
    public Node? Mark { get; set; }

    /// <summary>The node whose toggles belong together.</summary>
    public Node? Group { get; set; }

    public UIEvent<bool> Changed { get; } = new();

    public bool On
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowMark();
            if (value && Group)
                TurnOthersOff();
            Changed.Raise(value);
        }
    }

    public void OnClick(PointerEvent e)
    {
        if (Interactable && e.Button == 0)
            On = !On || Group;
    }

    public void OnSubmit(PointerEvent e) => OnClick(e);

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowMark();
    }

    void ShowMark()
    {
        if (Mark)
            Mark.Active = On;
        IsChosen = On;
    }

    void TurnOthersOff()
    {
        List<Toggle> all = [];
        Group!.AllBelow(all, inactive: true);
        foreach (Toggle t in all)
        {
            if (!ReferenceEquals(t, this))
                t.On = false;
        }
    }
}
