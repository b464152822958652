/*
 * Places the children of a node in a row, a column or a grid. A group that needs work puts itself
 * on the peer's waiting list through Ask, and UISystem.Settle calls ArrangeAll once the waiting
 * rectangles are done. Each layout then sets its children with Put and reports the size it needs
 * to Fit. Both only change UIRect values, which take effect when those rectangles are arranged in
 * the next round.
 */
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
        // A group stands in the list only once, and what it sets during its own Arrange does not
        // ask for it again. Padding and Spacing can be set before there is a node.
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
            // A group that is switched off is dropped here; OnActivate asks anew when it comes
            // back.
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
        // Both anchors lie on the parent's upper left corner, so Size is the full size.
        child.AnchorMin = child.AnchorMax = new V2(0, 1);
        child.Size = size;
        // topLeft counts downwards, Offset upwards and to the pivot. A child of 100 by 40 with a
        // central pivot at (10, 20) gets the offset (60, -40).
        child.Offset = new V2(topLeft.X + size.X * child.Pivot.X, -topLeft.Y - size.Y * (1 - child.Pivot.Y));
    }

    protected void Fit(V2 needed)
    {
        V2 now = Rect.Extent;
        // An axis that does not fit its children keeps the size it has.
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
        // One list serves all groups of the peer and is refilled for each, so an Arrange must not
        // keep it.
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

/// <summary>Keeps its place inside a layout group.</summary>
public sealed class LayoutIgnore : Component;

sealed class LayoutList
{
    internal readonly List<LayoutGroup> Groups = [];
    internal readonly List<UIRect> Children = [];
}

/// <summary>Children beside each other, from left to right.</summary>
public sealed class HorizontalLayout : LayoutGroup
{
    /// <summary>Children are as high as the group.</summary>
    public bool Stretches { get; set; } = true;

    /// <summary>Texts are as wide as what they say, and all children together stand in the middle.</summary>
    public bool Centred { get; set; }

    protected override void Arrange(List<UIRect> children)
    {
        float height = 0, room = Rect.Extent.Y - Padding.Y - Padding.W;
        // What the children leave free is halved: 200 needed in 300 without padding starts at 50.
        float x = Padding.X + (Centred ? (Rect.Extent.X - Padding.X - Padding.Z - Needed(children)) / 2 : 0);
        foreach (UIRect c in children)
        {
            // When the group takes its height from the children, they keep their own; stretched to
            // the room, they would only confirm the present height.
            V2 size = new(WidthOf(c, children), Stretches && !FitsHeight ? room : c.Extent.Y);
            Put(c, new V2(x, Stretches ? Padding.W : Padding.W + (room - size.Y) / 2), size);
            x += size.X + Spacing.X;
            height = MathF.Max(height, size.Y);
        }
        // The loop also adds a gap after the last child, taken off here: three children of 50 with
        // gaps of 10 end at 180 but need 170.
        Fit(new V2(x - (children.Count > 0 ? Spacing.X : 0) + Padding.Z, height + Padding.Y + Padding.W));
    }

    float Needed(List<UIRect> children)
    {
        float all = Spacing.X * (children.Count - 1);
        foreach (UIRect c in children)
            all += WidthOf(c, children);
        return all;
    }

    /// <summary>A text takes what it needs, at most what the others leave.</summary>
    float WidthOf(UIRect child, List<UIRect> children)
    {
        if (!Centred || child.Node.Get<Text>() is not { } text)
            return child.Extent.X;
        // Starts from the inner width without the gaps, then takes off the siblings that are not
        // texts. In 300 with a gap of 10 and an icon of 40, a text may have 250.
        float left = Rect.Extent.X - Padding.X - Padding.Z - Spacing.X * (children.Count - 1);
        foreach (UIRect c in children)
        {
            if (!ReferenceEquals(c, child) && c.Node.Get<Text>() is null)
                left -= c.Extent.X;
        }
        return MathF.Min(text.Preferred.X + 2, left);
    }
}

/// <summary>Children below each other, from the top.</summary>
public sealed class VerticalLayout : LayoutGroup
{
    /// <summary>Children are as wide as the group.</summary>
    public bool Stretches { get; set; } = true;

    protected override void Arrange(List<UIRect> children)
    {
        float y = Padding.W, width = 0, room = Rect.Extent.X - Padding.X - Padding.Z;
        foreach (UIRect c in children)
        {
            // As in a row, children keep their own width when the group's width comes from them.
            V2 size = new(Stretches && !FitsWidth ? room : c.Extent.X, c.Extent.Y);
            Put(c, new V2(Padding.X, y), size);
            y += size.Y + Spacing.Y;
            width = MathF.Max(width, size.X);
        }
        // y already holds the top padding, so only the gap after the last child goes and the
        // bottom padding is added.
        Fit(new V2(width + Padding.X + Padding.Z, y - (children.Count > 0 ? Spacing.Y : 0) + Padding.Y));
    }
}

/// <summary>Children of one size in rows.</summary>
public sealed class GridLayout : LayoutGroup
{
    public V2 Cell { get; set; } = new(100, 100);

    /// <summary>0 takes as many as fit.</summary>
    public int Columns { get; set; }

    protected override void Arrange(List<UIRect> children)
    {
        // One gap is added because the last column needs none: 320 holds three cells of 100 with
        // gaps of 10, as 330 / 110 is 3.
        float room = Rect.Extent.X - Padding.X - Padding.Z + Spacing.X;
        // The inner limit keeps the divisor at 1 or more, the outer one gives a narrow group one
        // column.
        int columns = Columns > 0 ? Columns : Math.Max(1, (int)(room / MathF.Max(Cell.X + Spacing.X, 1)));
        V2 step = Cell + Spacing;
        // Fills row by row: with three columns, index 4 lands in column 1 of row 1, both counted
        // from 0.
        for (int i = 0; i < children.Count; i++)
            Put(children[i], new V2(Padding.X + i % columns * step.X, Padding.W + i / columns * step.Y), Cell);
        // Rounds up, so a partly filled row counts: 7 children in 3 columns make 3 rows.
        int rows = (children.Count + columns - 1) / columns;
        // Fewer children than columns need only their own width.
        Fit(new V2(Math.Min(columns, children.Count) * step.X - Spacing.X + Padding.X + Padding.Z, rows * step.Y - Spacing.Y + Padding.Y + Padding.W));
    }
}
