namespace LastCamp.Game.Ui;

/// <summary>Keeps a screen's content clear of a notch, while its background still covers everything.</summary>
public sealed class ScreenFitControl : ScreenFitting
{
    public UIRect? bg;

    protected override void Fit()
    {
        V2 edges = UnsafeEdges;
        DebugLog.Log("Covered edges of the screen:", Engine.App.UnsafeEdges);
        float hidden = edges.X + edges.Y, shift = edges.X - hidden / 2;
        Stretch(Rect, -hidden, shift);
        if (bg)
            Stretch(bg, hidden, -shift);
    }

    static void Stretch(UIRect rect, float wider, float shift) =>
        (rect.AnchorMin, rect.AnchorMax, rect.Size, rect.Offset) = (V2.Zero, V2.One, new V2(wider, 0), new V2(shift, 0));
}
