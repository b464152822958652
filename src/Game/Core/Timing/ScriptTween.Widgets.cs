namespace LastCamp.Game.Core;

public sealed partial class ScriptTween
{
    public static ScriptTween FadeTo(Node go, float alpha, float d) =>
        go.Get<Graphic>() is { } g ? Run(go, () => g.Color.A, a => g.Color = g.Color with { A = a }, alpha, d) : NoneTo(go, d);

    /// <summary>Fades all below a node together.</summary>
    public static ScriptTween FadeToGroup(Node go, float alpha, float d)
    {
        CanvasGroup group = go.Get<CanvasGroup>() ?? go.Add<CanvasGroup>();
        return Run(go, () => group.Alpha, a => group.Alpha = a, alpha, d);
    }

    public static ScriptTween ColorTo(Node go, float r, float g, float b, float a, float d) =>
        go.Get<Graphic>() is { } graphic ? Run(go, () => graphic.Color, c => graphic.Color = c, ColorOf(r, g, b, a), d) : NoneTo(go, d);

    /// <summary>The same, and all that is seen below the node is tinted along.</summary>
    public static ScriptTween ColorToAll(Node go, float r, float g, float b, float a, float d) => ColorTo(go, r, g, b, a, d).With(t => t.OnStart = () =>
    {
        List<Graphic> all = [];
        go.AllBelow(all, inactive: false);
        foreach (Graphic graphic in all)
            Tween.To(() => graphic.Wash, c => graphic.Wash = c, ColorOf(r, g, b, a), d, graphic).Ease = Engine.Ease.Linear;
    });

    /// <summary>Layout groups give each child the size of its rectangle.</summary>
    public static ScriptTween PreferredSizeTo(Node go, float width, float height, float d, bool snapping) =>
        go.Get<UIRect>() is { } r ? Run(go, () => r.Size, v => r.Size = v, new V2(width, height), d) : NoneTo(go, d);

    public static ScriptTween PreferredSizeBy(Node go, float width, float height, float d, bool snapping) =>
        go.Get<UIRect>() is { } r ? PreferredSizeTo(go, r.Size.X + width, r.Size.Y + height, d, snapping) : NoneTo(go, d);

    public static ScriptTween AnchorPosTo(Node go, float x, float y, float d) => Rect(go, d, r => new V2(x, y));
    public static ScriptTween AnchorPosBy(Node go, float x, float y, float d) => Rect(go, d, r => r.Offset + new V2(x, y));
    public static ScriptTween AnchorPosXTo(Node go, float x, float d) => Axis(go, d, 0, r => x);
    public static ScriptTween AnchorPosYTo(Node go, float y, float d) => Axis(go, d, 1, r => y);
    public static ScriptTween AnchorPosXBy(Node go, float x, float d) => Axis(go, d, 0, r => r.Offset.X + x);
    public static ScriptTween AnchorPosYBy(Node go, float y, float d) => Axis(go, d, 1, r => r.Offset.Y + y);

    public static ScriptTween HorizontalNormalizedPosTo(Node go, float value, float d, bool snapping) => Scroll(go, d, snapping, at => at with { X = value });
    public static ScriptTween VerticalNormalizedPosTo(Node go, float value, float d, bool snapping) => Scroll(go, d, snapping, at => at with { Y = value });
    public static ScriptTween HorizontalNormalizedPosBy(Node go, float value, float d, bool snapping) => Scroll(go, d, snapping, at => at with { X = at.X + value });
    public static ScriptTween VerticalNormalizedPosBy(Node go, float value, float d, bool snapping) => Scroll(go, d, snapping, at => at with { Y = at.Y + value });
    public static ScriptTween NormalizedPosTo(Node go, float x, float y, float d, bool snapping) => Scroll(go, d, snapping, at => new V2(x, y));
    public static ScriptTween NormalizedPosBy(Node go, float x, float y, float d, bool snapping) => Scroll(go, d, snapping, at => at + new V2(x, y));

    static Color ColorOf(float r, float g, float b, float a) => new(r / byte.MaxValue, g / byte.MaxValue, b / byte.MaxValue, a / byte.MaxValue);

    static ScriptTween Rect(Node go, float d, Func<UIRect, V2> goal) =>
        go.Get<UIRect>() is { } r ? Run(go, () => r.Offset, v => r.Offset = v, goal(r), d) : NoneTo(go, d);

    // One coordinate leaves the other to tweens of its own.
    static ScriptTween Axis(Node go, float d, int axis, Func<UIRect, float> goal) =>
        go.Get<UIRect>() is { } r
            ? Run(go, () => axis == 0 ? r.Offset.X : r.Offset.Y, v => r.Offset = axis == 0 ? r.Offset with { X = v } : r.Offset with { Y = v }, goal(r), d)
            : NoneTo(go, d);

    static ScriptTween Scroll(Node go, float d, bool snapping, Func<V2, V2> goal)
    {
        if (go.Get<ScrollView>() is not { } view)
            return NoneTo(go, d);
        V2 Shown(V2 v) => snapping ? new V2(MathF.Round(v.X), MathF.Round(v.Y)) : v;
        return new ScriptTween(Tween.To(() => view.Position, v => view.Position = Shown(v), goal(view.Position), d, go), go);
    }
}
