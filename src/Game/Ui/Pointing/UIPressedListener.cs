namespace LastCamp.Game.Ui;

/// <summary>Tells scripts when its widget is pressed, let go and left.</summary>
[AutoRegistLua]
public sealed class UIPressedListener : Component, IOnDown, IOnUp, IOnExit
{
    public object? param1;
    public Action<object?, PointerEvent>? onPointerDown, onPointerUp, onPointerExit;

    public void OnDown(PointerEvent e) => Tell("Pressed", onPointerDown, e);
    public void OnUp(PointerEvent e) => Tell("Let go", onPointerUp, e);
    public void OnExit(PointerEvent e) => Tell("Left", onPointerExit, e);

    void Tell(string what, Action<object?, PointerEvent>? listener, PointerEvent e)
    {
        Log.Write(Level.Info, what);
        listener?.Invoke(param1, e);
    }
}
