namespace LastCamp.Engine;

public class Button : Selectable, IOnClick, IOnSubmit
{
    /// <summary>The screen's main action: Enter presses it while nothing else has the focus.</summary>
    public bool Main { get; set; }

    /// <summary>Leads back: whoever begins with the keys wants something else.</summary>
    public bool Back { get; set; }

    public UIEvent Clicked { get; } = new();

    public virtual void OnClick(PointerEvent e)
    {
        if (Interactable && e.Button == 0)
            Clicked.Raise();
    }

    public void OnSubmit(PointerEvent e) => OnClick(e);
}
