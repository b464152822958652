namespace LastCamp.Engine;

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
            V2 size = new(Stretches && !FitsWidth ? room : c.Extent.X, c.Extent.Y);
            Put(c, new V2(Padding.X, y), size);
            y += size.Y + Spacing.Y;
            width = MathF.Max(width, size.X);
        }
        Fit(new V2(width + Padding.X + Padding.Z, y - (children.Count > 0 ? Spacing.Y : 0) + Padding.Y));
    }
}
