namespace LastCamp.Game.Tests.Ui;

/// <summary>Windows as wide as they come.</summary>
public sealed class WideScreenTests : ScreenFitTests
{
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(2520, 1080)]
    public void Stretched_texts_fit_their_boxes_and_no_widget_leaves_the_window(int width, int height) => Fit(width, height, Stretched);
}
