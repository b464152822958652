namespace LastCamp.Engine.Tests.UI;

public sealed class InputFieldTests : IDisposable
{
    readonly Desk desk = new();
    readonly InputField field;

    /// <summary>Letters are 11 units wide here, so that nine fit.</summary>
    public InputFieldTests()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        field = desk.Add<InputField>(0, 0, 100, 50);
        (field.Shown, field.Longest) = (desk.Add<Text>(0, 0, 100, 50, field.Node), 12);
        field.Shown.Size = 20;
        desk.Click(5, 5);
    }

    public void Dispose() => desk.Dispose();

    [Theory]
    [InlineData("ab{Backspace}{Backspace}{Backspace}cd{Left}x", "cxd")]
    [InlineData("one two{Home}{Delete}O{End}{^Backspace}2", "One 2")]
    [InlineData("one two{^+Left}{^X}{Home}{^V}{^V}", "twotwoone ")]
    [InlineData("old{^A}new{+Left}{+Left}{Left}-", "n-ew")]
    [InlineData("e\u0301你👩‍🚀{Backspace}{Left}{Backspace}", "你")]
    [InlineData("{^V}{^V}", "a b ca b c")]
    [InlineData("01234567890😀{Home}xy", "x01234567890")]
    [InlineData("full{LeftAlt}{Enter}screen", "fullscreen")]
    public void Keys_edit_as_everywhere(string keys, string value)
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        App.Clipboard = "a\r\nb\t\u0007c";
        desk.Type(keys);
        Assert.Equal(value, field.Value);
    }

    [Fact]
    public void A_long_line_follows_the_caret_and_the_mouse_selects_in_what_is_seen()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        desk.Type("abcdefghijkl");
        Assert.Equal("defghijkl", field.Shown!.Value);
        desk.Run(30);
        desk.Point(12, 5, held: true);
        desk.Point(45, 5, held: true);
        desk.Point(45, 5);
        desk.Type("-");
        Assert.Equal("abcd-hijkl", field.Value);
        desk.Type("{Home}");
        Assert.Equal("abcd-hijk", field.Shown.Value);
    }

    [Fact]
    public void A_secret_is_neither_shown_nor_copied()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        field.Secret = true;
        desk.Type("word{^A}{^C}");
        Assert.Equal(("••••", ""), (field.Shown!.Value, App.Clipboard));
    }

    [Theory]
    [InlineData("{Enter}", "done Ola, main", false)]
    [InlineData("{Escape}", "done Ola", false)]
    [InlineData("{Escape}", "done Ola", true)]
    public void Enter_goes_on_to_the_main_button_and_Escape_to_the_screen_if_that_wants_it(string key, string heard, bool goesOn)
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        List<string> events = [];
        field.EscapeGoesOn = goesOn;
        field.Done.Add(text => events.Add("done " + text));
        Button main = desk.Add<Button>(0, 100, 100, 50);
        main.Main = true;
        main.Clicked.Add(() => events.Add("main"));
        desk.Type("Ola");
        desk.Type(key);
        Assert.Equal(heard, string.Join(", ", events));
        Assert.Equal((false, goesOn), (field.HasFocus, Input.Pressed(Key.Escape)));
    }
}
