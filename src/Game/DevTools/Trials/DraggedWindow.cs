namespace LastCamp.Game.DevTools;

/// <summary>A window that can be moved by the pointer.</summary>
public sealed class DraggedWindow : Component, IOnDrag
{
    public void OnDrag(PointerEvent e) => Node.Position += new V3(e.Delta.X, e.Delta.Y, 0);
}
