namespace LastCamp.Engine;

/// <summary>Puts its active children in their places and can size itself by them.</summary>
public abstract class LayoutGroup : UIComponent
{
    bool waiting;
    bool arranging;

    /// <summary>Left, bottom, right and top.</summary>
    public V4 Padding
    {
        get;
        set
        {
            field = value;
            Ask();
        }
    }

    public V2 Spacing
    {
        get;
        set
        {
            field = value;
            Ask();
        }
    }

    /// <summary>The own rectangle takes the size that the children need.</summary>
    public bool FitsWidth { get; set; }
    public bool FitsHeight { get; set; }

    static List<LayoutGroup> Waiting => Peer.Current.Get<LayoutList>().Groups;

    internal static bool AnyWaiting => Waiting.Count > 0;

    internal void Ask()
    {
        if (waiting || arranging || Node is null)
            return;
        waiting = true;
        Waiting.Add(this);
    }

    /// <summary>Innermost first, since their sizes decide those outside.</summary>
    internal static void ArrangeAll()
    {
        List<LayoutGroup> all = Waiting;
        for (int i = all.Count - 1; i >= 0; i--)
        {
            LayoutGroup g = all[i];
            g.waiting = false;
            if (Gone(g) || !g.Running)
                continue;
            g.arranging = true;
            g.Arrange(Children(g.Node));
            g.arranging = false;
        }
        all.Clear();
    }

    protected abstract void Arrange(List<UIRect> children);

    protected static void Put(UIRect child, V2 topLeft, V2 size)
    {
        child.AnchorMin = child.AnchorMax = new V2(0, 1);
        child.Size = size;
        child.Offset = new V2(topLeft.X + size.X * child.Pivot.X, -topLeft.Y - size.Y * (1 - child.Pivot.Y));
    }

    protected void Fit(V2 needed)
    {
        V2 now = Rect.Extent;
        V2 wanted = new(FitsWidth ? needed.X : now.X, FitsHeight ? needed.Y : now.Y);
        if (wanted != now)
            Rect.SetExtent(wanted);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Ask();
    }

    static List<UIRect> Children(Node node)
    {
        List<UIRect> found = Peer.Current.Get<LayoutList>().Children;
        found.Clear();
        foreach (Node child in node.Children)
        {
            if (child.Active && child.Get<UIRect>() is { } rect && child.Get<LayoutIgnore>() is null)
                found.Add(rect);
        }
        return found;
    }
}
