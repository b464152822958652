namespace LastCamp.Game.Tests.Ui;

/// <summary>Windows with little room.</summary>
public sealed class SmallScreenTests : ScreenFitTests
{
    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 590)]
    public void Stretched_texts_fit_their_boxes_and_no_widget_leaves_the_window(int width, int height) => Fit(width, height, Stretched);
}
