namespace LastCamp.Game.Tests.Ui;

/// <summary>Windows of all shapes.</summary>
public sealed class WindowSizeTests : ScreenFitTests
{
    [Fact]
    public void Stretched_texts_fit_their_boxes_and_no_widget_leaves_the_window() => Fit(Stretched, new(1920, 1080), new(2520, 1080), new(1024, 768), new(1280, 590));
}
