namespace LastCamp.Engine;

/// <summary>What the player has done to a widget, by pointer or by keys.</summary>
public enum WidgetUse
{
    Reached,

    /// <summary>Also when it is not interactable and does nothing.</summary>
    Pressed,

    /// <summary>Its value was moved.</summary>
    Changed,
}
