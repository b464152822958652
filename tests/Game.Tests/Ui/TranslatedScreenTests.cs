namespace LastCamp.Game.Tests.Ui;

/// <summary>The languages that the game speaks besides English.</summary>
public sealed class TranslatedScreenTests : ScreenFitTests
{
    [Theory]
    [InlineData("de-DE")]
    [InlineData("ru-RU")]
    public void Translations_fit_their_boxes(string language) => Fit(language, new V2(1920, 1080));
}
