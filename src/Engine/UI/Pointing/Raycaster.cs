namespace LastCamp.Engine;

/// <summary>Finds what lies under a pointer; on a canvas' node it replaces the usual way.</summary>
public abstract class Raycaster : Component
{
    /// <summary>Adds the widgets under the pointer, foremost first.</summary>
    public abstract void Hit(PointerEvent e, List<UIHit> into);

    /// <summary>The usual way: all hit targets of a canvas, last drawn first.</summary>
    protected internal static void HitAll(Canvas canvas, PointerEvent e, List<UIHit> into)
    {
        for (int i = canvas.Graphics.Count - 1; i >= 0; i--)
        {
            Graphic g = canvas.Graphics[i];
            if (!g || !g.HitTarget || !g.Running || (g.Clip.Width > 0 && !g.Clip.Contains(e.Position)))
                continue;
            if (g.Rect.Contains(e.Position, canvas.Camera) && g.Covers(g.Rect.ToLocal(e.Position, canvas.Camera)) && Reachable(g.Node))
                into.Add(new UIHit(g, canvas));
        }
    }

    internal static bool Reachable(Node node)
    {
        for (Node? n = node; n is not null; n = n.Parent)
        {
            if (n.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                return false;
        }
        return true;
    }
}
