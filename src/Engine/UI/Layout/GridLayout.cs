namespace LastCamp.Engine;

/// <summary>Children of one size in rows.</summary>
public sealed class GridLayout : LayoutGroup
{
    public V2 Cell { get; set; } = new(100, 100);

    /// <summary>0 takes as many as fit.</summary>
    public int Columns { get; set; }

    protected override void Arrange(List<UIRect> children)
    {
        float room = Rect.Extent.X - Padding.X - Padding.Z + Spacing.X;
        int columns = Columns > 0 ? Columns : Math.Max(1, (int)(room / MathF.Max(Cell.X + Spacing.X, 1)));
        V2 step = Cell + Spacing;
        for (int i = 0; i < children.Count; i++)
            Put(children[i], new V2(Padding.X + i % columns * step.X, Padding.W + i / columns * step.Y), Cell);
        int rows = (children.Count + columns - 1) / columns;
        Fit(new V2(Math.Min(columns, children.Count) * step.X - Spacing.X + Padding.X + Padding.Z, rows * step.Y - Spacing.Y + Padding.Y + Padding.W));
    }
}
