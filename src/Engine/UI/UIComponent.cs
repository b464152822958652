namespace LastCamp.Engine;

/// <summary>Base of components on interface nodes: they hear when their rectangle, parent or canvas changes.</summary>
public abstract class UIComponent : Component
{
    Node? parentBefore;
    Canvas? canvasBefore;

    public UIRect Rect => Node.Get<UIRect>() ?? Node.Add<UIRect>();

    /// <summary>The canvas that draws this widget, if it is below one.</summary>
    public Canvas? Canvas => Node.GetInParents<Canvas>();

    protected internal override bool FollowsNode => true;

    /// <summary>The size of the rectangle changed.</summary>
    protected internal virtual void OnResized() { }

    protected virtual void OnParentChanged() { }

    protected virtual void OnCanvasChanged() { }

    protected internal override void OnMoved() => Canvas?.Touch();

    protected internal override void OnNodeChanged()
    {
        if (!ReferenceEquals(parentBefore, Node.Parent))
        {
            parentBefore = Node.Parent;
            OnParentChanged();
        }
        Canvas? now = Canvas;
        if (!ReferenceEquals(canvasBefore, now))
        {
            canvasBefore = now;
            OnCanvasChanged();
        }
        now?.Touch();
    }

    protected override void OnActivate() => Canvas?.Touch();

    protected override void OnDeactivate()
    {
        // An ending tree has no canvas to tell any more.
        if (!Gone(Node) && Node.Parent)
            Canvas?.Touch();
    }
}
