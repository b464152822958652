namespace LastCamp.Engine;

/// <summary>The interface of the running program: who has the focus, and layout on demand.</summary>
public static class UI
{
    static UISystem System => Peer.Current.Get<UISystem>();

    /// <summary>The widget that keys work on; setting it shows the focus there.</summary>
    public static Node? Selected
    {
        get => System.Selected;
        set => System.Select(value, shown: true);
    }

    /// <summary>Tells what the player does to widgets; never what a script sets.</summary>
    public static event Action<Selectable, WidgetUse>? Used
    {
        add => System.Used += value;
        remove => System.Used -= value;
    }

    /// <summary>Players see the focus: it was not the pointer that put it where it is.</summary>
    public static bool FocusShown => System.FocusShown;

    /// <summary>The pointer is over a widget, so that the game leaves its clicks alone.</summary>
    public static bool PointerOver => System.PointerOver;

    /// <summary>Lays out at once what is still waiting for the end of the frame.</summary>
    public static void Rebuild(UIRect rect) => System.Settle();

    internal static void Tell(Selectable widget, WidgetUse use) => System.Used?.Invoke(widget, use);
}
