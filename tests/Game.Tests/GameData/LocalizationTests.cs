namespace LastCamp.Game.Tests.GameData;

public class LocalizationTests
{
    // Columns: Key, IsImage, ZH_CN, ZH_HK, EN, PT, TH, IN, VN, JA, KR, AR, RU, DE, FR, TR, CA, IT; Language has no IsImage.
    const string Texts =
        "*Des^1^0^zh^hk^en^pt^th^in^vn^ja^kr^ar^ru^de^fr^tr^ca^it\n"
        + "*Language^1^other^^^^^^^^^^^^^^^\n*Language^2^language^^{0} of {1}^^^^^^^^^^^^^\n";

    [Theory]
    [InlineData("es-ES", "ca")]
    [InlineData("in-ID", "in")]
    [InlineData("zh-HK", "hk")]
    [InlineData("pl-PL", "zh")]
    [InlineData("EN-us", "zh")]
    public void A_language_reads_its_column(string code, string text)
    {
        using TestPeer test = Tables.From(Texts);
        using Peer.Scope _ = test.Peer.Enter();
        GameSettings.Instance.isServer = true;
        Localization.Instance.SetCurLanguage(code);
        Assert.Equal(text, Localization.Instance.GetLocalizedText(1));
    }

    [Fact]
    public void A_text_is_found_in_order_and_filled_if_it_can_be()
    {
        using TestPeer test = Tables.From(Texts);
        using Peer.Scope _ = test.Peer.Enter();
        Localization texts = Localization.Instance;
        Assert.Equal("", texts.GetLocalizedText(1));
        Assert.Equal("Exit", texts.GetLocalizedText(84));

        GameSettings.Instance.isServer = true;
        Assert.Equal("en", texts.GetLocalizedText(1));
        Assert.Equal("3 of 4", texts.GetFormatText(2, 3, 4));
        Assert.Empty(test.Problems);
        Assert.Equal("{0} of {1}", texts.GetFormatText(2, 3));
        Assert.Contains("can't take", Assert.Single(test.Problems));
    }

    [Theory]
    [InlineData("de_DE.UTF-8", "de-DE", "English")]
    [InlineData("en_GB", "en-US", "English")]
    [InlineData("zh_TW", "en-US", "English")]
    [InlineData("zh-Hans-CN", "en-US", "Chinese")]
    [InlineData("", "en-US", "English")]
    public void The_device_s_language_is_taken_when_it_is_open(string locale, string code, string supported)
    {
        using TestPeer test = Tables.From("");
        using Peer.Scope _ = test.Peer.Enter();
        test.Peer.Get<AppState>().Locale = locale;
        Localization.Instance.SetDefultLanguage();
        Assert.Equal((code, supported), (Localization.Instance.CurLanguage, SupportedLanguages.GetCurrentLanguage()));
        Localization.Instance.SetCurLanguage("fr-FR");
        Localization.Instance.SetDefultLanguage();
        Assert.Equal("fr-FR", Localization.Instance.CurLanguage);
    }

    [Fact]
    public void Listeners_may_come_and_go_while_they_are_told()
    {
        using TestPeer test = Tables.From("");
        using Peer.Scope _ = test.Peer.Enter();
        Localization texts = Localization.Instance;
        var heard = new List<string>();
        void Last() => heard.Add("last");
        void Late() => heard.Add("late");
        void First()
        {
            heard.Add("first");
            texts.RemoveOnLanguageChanged(Last);
            texts.AddOnLanguageChanged(Late);
        }
        texts.AddOnLanguageChanged(First);
        texts.AddOnLanguageChanged(Last);
        texts.SetCurLanguage("en-US");
        Assert.Equal(["first", "late"], heard);

        texts.RemoveOnLanguageChanged(First);
        texts.AddOnLanguageChanged(Last);
        heard.Clear();
        texts.SetCurLanguage("en-US");
        Assert.Equal(["late", "last"], heard);
    }
}
