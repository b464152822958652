using static LastCamp.Game.Render.OutlineFeature;

namespace LastCamp.Game.Render;

/// <summary>What the game adds to every camera's picture.</summary>
public static class RenderFeatures
{
    const int EveryLayer = -1;

    /// <summary>Called once by programs with a window.</summary>
    public static void Install()
    {
        ShotCamera.Install();
        List<Feature> features = Peer.Current.Get<Drawing>().Features;
        features.Add(new OutlineFeature([.. Lines()]));
        features.Add(new HighlightFeature([new(new Filter { MinQueue = 1500, MaxQueue = 4000, RenderLayers = (uint)Highlight.HighlightMode.AllRed }, Compare.LessOrEqual, new Color(2.4f, 0.25f, 0.12f), 2)]));
        features.Add(new ProjectionShadowFeature());
        features.Add(new ScanEffectFeature());
        features.Add(new RadialBlurFeature());
        features.Add(new BlurFeature(new BlurFeature.BlurSettings { renderPassEvent = PassQueue.Last, downSample = 4, blurPasses = 4, alwaysActive = false }));
    }

    // Red is the enemy, teal whoever fights beside you; items shine in the colours of their quality.
    static IEnumerable<DrawParameters> Lines()
    {
        yield return Line(Outlines.OutlineMode.Enemy, ColorHelper.EnemyOutlineColor, 1.6f);
        yield return Line(Outlines.OutlineMode.Teammate, ColorHelper.TeamOutlineColor, 1.4f);
        yield return Line(Outlines.OutlineMode.TeammateHidden, ColorHelper.TeamOutlineColor, 1.4f, Compare.Always);
        yield return Line(Outlines.OutlineMode.ItemWhite, ColorHelper.ItemWhiteColor, 1.4f);
        yield return Line(Outlines.OutlineMode.ItemGreen, ColorHelper.ItemGreenColor, 1.6f);
        yield return Line(Outlines.OutlineMode.ItemBlue, ColorHelper.ItemBlueColor, 1.8f);
        yield return Line(Outlines.OutlineMode.ItemPurple, ColorHelper.ItemPurpleColor, 2);
        yield return Line(Outlines.OutlineMode.ItemOrange, ColorHelper.ItemOrangeColor, 2.2f);
    }

    static DrawParameters Line(Outlines.OutlineMode mode, Color color, float width, Compare test = Compare.LessOrEqual) =>
        new(new OutlineFilterSettings(EveryLayer, mode), new OutlineDrawSettings(color, width, test));
}
