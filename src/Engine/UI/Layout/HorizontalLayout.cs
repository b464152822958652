namespace LastCamp.Engine;

/// <summary>Children beside each other, from left to right.</summary>
public sealed class HorizontalLayout : LayoutGroup
{
    /// <summary>Children are as high as the group.</summary>
    public bool Stretches { get; set; } = true;

    /// <summary>Texts are as wide as what they say.</summary>
    public bool Hugs { get; set; }

    /// <summary>The same, and all children together stand in the middle.</summary>
    public bool Centred { get; set; }

    protected override void Arrange(List<UIRect> children)
    {
        float height = 0, room = Rect.Extent.Y - Padding.Y - Padding.W;
        float x = Padding.X + (Centred ? (Rect.Extent.X - Padding.X - Padding.Z - Needed(children)) / 2 : 0);
        foreach (UIRect c in children)
        {
            V2 size = new(WidthOf(c, children), Stretches && !FitsHeight ? room : c.Extent.Y);
            Put(c, new V2(x, Stretches ? Padding.W : Padding.W + (room - size.Y) / 2), size);
            x += size.X + Spacing.X;
            height = MathF.Max(height, size.Y);
        }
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
        if (!(Hugs || Centred) || child.Node.Get<Text>() is not { } text)
            return child.Extent.X;
        float left = Rect.Extent.X - Padding.X - Padding.Z - Spacing.X * (children.Count - 1);
        foreach (UIRect c in children)
        {
            if (!ReferenceEquals(c, child) && c.Node.Get<Text>() is null)
                left -= c.Extent.X;
        }
        return MathF.Min(text.Preferred.X + 2, left);
    }
}
