namespace LastCamp.Game.Ui;

/// <summary>Moves a widget that hangs on the left or right edge away from a notch on that side.</summary>
public sealed class ScreenFitChildControl : ScreenFitting
{
    const float AtEdge = 0.0001f;

    V2 originPos;

    /// <summary>Sets the widget's way from its anchors on a screen without a notch.</summary>
    public void SetLocalPosistion(V3 pos)
    {
        originPos = new V2(pos.X, pos.Y);
        Fit();
    }

    protected override void OnCreate() => originPos = Rect.Offset;

    protected override void Fit()
    {
        V2 edges = UnsafeEdges;
        bool isLeft = Rect.AnchorMax.X < AtEdge, isRight = Rect.AnchorMin.X > 1 - AtEdge;
        float away = isLeft && edges.X > 0 ? 1 : isRight && edges.X == 0 ? -1 : 0;
        Rect.Offset = originPos + new V2(away * (edges.X + edges.Y), 0);
    }
}
