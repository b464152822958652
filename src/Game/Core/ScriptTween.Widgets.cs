/*
 * Builds tweens for UI nodes from a getter, a setter and an end value given to Tween.To. The
 * public methods look up the component they need, partly through Rect, Axis and Scroll, which take
 * the goal as a function of the present state. Where the component is missing they return NoneTo
 * with the same duration, except FadeToGroup, which adds it. A goal is worked out once, at the
 * call, so the By forms count from where the widget stands then.
 */
namespace LastCamp.Game.Core;

public sealed partial class ScriptTween
{
    /// <summary>
    /// The setter reads the colour anew at each step and replaces only its alpha, so a change of
    /// red, green or blue made meanwhile survives.
    /// </summary>
    public static ScriptTween FadeTo(Node go, float alpha, float d) =>
        go.Get<Graphic>() is { } g ? Run(go, () => g.Color.A, a => g.Color = g.Color with { A = a }, alpha, d + Least) : NoneTo(go, d);

    /// <summary>Fades all below a node together.</summary>
    public static ScriptTween FadeToGroup(Node go, float alpha, float d)
    {
        // A group added here stays on the node after the fade.
        CanvasGroup group = go.Get<CanvasGroup>() ?? go.Add<CanvasGroup>();
        return Run(go, () => group.Alpha, a => group.Alpha = a, alpha, d + Least);
    }

    /// <summary>
    /// All four parts are divided by 255, alpha too: 51 becomes 0.2. FadeTo takes its alpha
    /// undivided.
    /// </summary>
    public static ScriptTween ColorTo(Node go, float r, float g, float b, float a, float d) =>
        go.Get<Graphic>() is { } graphic
            ? new ScriptTween(Tween.To(() => graphic.Color, c => graphic.Color = c, new Color(r / 255, g / 255, b / 255, a / 255), d + Least, go), go)
            : NoneTo(go, d);

    public static ScriptTween AnchorPosTo(Node go, float x, float y, float d) => Rect(go, d, r => new V2(x, y));
    /// <summary>
    /// From an Offset of (10, 20), x = 5 and y = -5 give the goal (15, 15).
    /// </summary>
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

    static ScriptTween Run(Node go, Func<float> get, Action<float> set, float to, float seconds) => new(Tween.To(get, set, to, seconds, go), go);

    static ScriptTween Rect(Node go, float d, Func<UIRect, V2> goal) =>
        go.Get<UIRect>() is { } r ? new ScriptTween(Tween.To(() => r.Offset, v => r.Offset = v, goal(r), d + Least, go), go) : NoneTo(go, d);

    // One coordinate leaves the other to tweens of its own.
    static ScriptTween Axis(Node go, float d, int axis, Func<UIRect, float> goal) =>
        go.Get<UIRect>() is { } r
            ? Run(go, () => axis == 0 ? r.Offset.X : r.Offset.Y, v => r.Offset = axis == 0 ? r.Offset with { X = v } : r.Offset with { Y = v }, goal(r), d + Least)
            : NoneTo(go, d);

    /// <summary>
    /// The whole position is tweened even when the goal changes one coordinate; the other one's
    /// goal is its value at the call.
    /// </summary>
    static ScriptTween Scroll(Node go, float d, bool snapping, Func<V2, V2> goal)
    {
        if (go.Get<ScrollView>() is not { } view)
            return NoneTo(go, d);
        // Rounds only what is written to the view, not the goal: going from 0 to 1, the view shows
        // 0 up to the half and 1 after it.
        V2 Shown(V2 v) => snapping ? new V2(MathF.Round(v.X), MathF.Round(v.Y)) : v;
        return new ScriptTween(Tween.To(() => view.Position, v => view.Position = Shown(v), goal(view.Position), d, go), go);
    }
}
