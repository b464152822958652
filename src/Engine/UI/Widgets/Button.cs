namespace LastCamp.Engine;

public class Button : Selectable, IOnClick, IOnSubmit
{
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
