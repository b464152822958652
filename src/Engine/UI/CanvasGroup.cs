namespace LastCamp.Engine;

/// <summary>The opacity of everything below.</summary>
public sealed class CanvasGroup : UIComponent
{
    public float Alpha
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (Node is not null)
                Canvas?.Touch();
        }
    } = 1;

    /// <summary>False keeps pointers away from everything below.</summary>
    public bool Interactable { get; set; } = true;
}
