namespace LastCamp.Engine.Tests.UI;

public sealed class WidgetTests : IDisposable
{
    readonly Desk desk = new();
    int clicks;

    public void Dispose() => desk.Dispose();

    [Theory]
    [InlineData(0, 0, 10, 20, 5, 10)]
    [InlineData(1, 1, -10, -20, 1165 - 50, 530 - 25)]
    [InlineData(0.5f, 0, 0, 0, 585 - 25, 0)]
    public void Corners_hang_on_their_anchors(float ax, float ay, float x, float y, float left, float low)
    {
        using var _ = desk.Test.Peer.Enter();
        var corners = new V3[4];
        UIRect r = Add("r", desk.Canvas, new V2(ax, ay), new V2(x, y), new V2(100, 50));
        desk.Run();
        r.Corners(corners);
        Assert.Equal(new V3(left, low, 0), corners[0]);
        Assert.Equal(new V3(left + 50, low + 25, 0), corners[2]);
    }

    [Fact]
    public void A_mark_appears_where_code_has_put_it()
    {
        using var _ = desk.Test.Peer.Enter();
        UIRect mark = Add("mark", desk.Canvas, new V2(0, 1), default, new V2(100, 50));
        mark.Node.Active = false;
        desk.Run();
        var place = new V3(300, -200, 0);
        mark.Node.LocalPosition = place;
        mark.Node.Active = true;
        desk.Run();
        Assert.Equal(place, mark.Node.LocalPosition);
    }

    [Fact]
    public void A_click_needs_press_and_release_on_the_same_free_button()
    {
        using var _ = desk.Test.Peer.Enter();
        Button button = Counted(200, 100);
        CanvasGroup group = desk.Canvas.Add<CanvasGroup>();
        desk.Click(100, 50);
        Assert.Equal(1, clicks);
        Slide(100, 600);
        Slide(600, 100);
        button.Interactable = false;
        desk.Click(100, 50);
        (button.Interactable, group.Interactable) = (true, false);
        desk.Click(100, 50);
        Assert.Equal(1, clicks);

        void Slide(float from, float to)
        {
            desk.Point(from, 50);
            desk.Point(from, 50, held: true);
            desk.Point(to, 50, held: true);
            desk.Point(to, 50);
        }
    }

    [Fact]
    public void A_double_click_presses_nothing_behind_what_it_closes()
    {
        using var _ = desk.Test.Peer.Enter();
        int behind = 0;
        Button play = desk.Add<Button>(0, 0, 200, 100), done = desk.Add<Button>(0, 0, 200, 100);
        play.Clicked.Add(() => behind++);
        done.Clicked.Add(() => done.Node.Active = false);
        desk.Click(50, 50);
        desk.Run(5);
        desk.Click(50, 50);
        Assert.Equal((false, 0), (done.Node.Active, behind));
        desk.Run(20);
        desk.Click(50, 50);
        Assert.Equal(1, behind);
    }

    [Fact]
    public void A_trigger_that_is_still_held_when_a_menu_frees_the_mouse_clicks_nothing()
    {
        using var _ = desk.Test.Peer.Enter();
        Counted(200, 100);
        Input.CursorLocked = true;
        desk.Point(100, 50, held: true, frames: 2);
        Input.CursorLocked = false;
        desk.Point(100, 50, held: true, frames: 2);
        desk.Point(100, 50);
        Assert.Equal(0, clicks);
        desk.Click(100, 50);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Dragging_a_list_moves_it_to_its_end_and_presses_nothing()
    {
        using var _ = desk.Test.Peer.Enter();
        ScrollView view = desk.Add<ScrollView>(0, 880, 400, 200);
        view.Node.Add<RectMask>();
        UIRect content = view.Content = Counted(400, 500, view.Node).Rect;
        desk.Run();
        Assert.Equal(1, view.Position.Y);
        desk.Point(100, 1040);
        desk.Point(100, 1040, held: true);
        desk.Point(100, 960, held: true);
        Assert.Equal(80, content.Offset.Y, 1f);
        desk.Point(100, 280, held: true);
        desk.Point(100, 280);
        Assert.Equal(0, view.Position.Y);
        Assert.Equal(300, content.Offset.Y);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void The_knob_of_a_slider_follows_its_ends_too()
    {
        using var _ = desk.Test.Peer.Enter();
        Slider slider = desk.Add<Slider>(0, 0, 300, 20);
        slider.Handle = Add("knob", slider.Node, default, default, new V2(10, 20));
        (slider.Low, slider.High, slider.Value) = (0, 300, 100);
        slider.High = 100;
        Assert.Equal(1, slider.Handle.AnchorMin.X);
    }

    /// <summary>Without letters each is 0.55 of its size wide: 22 of the smallest fit here into a line.</summary>
    [Theory]
    [InlineData("twenty-two letters fit", false, "twenty-two letters fit")]
    [InlineData("twenty-three letters do not", false, "twenty-three letters…")]
    [InlineData("two lines have room for some more than one of them", true, "two lines have room for some more than on…")]
    public void A_text_that_is_too_long_loses_its_end(string text, bool wraps, string shown)
    {
        using var _ = desk.Test.Peer.Enter();
        Text label = desk.Add<Text>(0, 0, 291, 60);
        (label.Size, label.Wrap) = (24, wraps);
        label.WriteCut(text);
        Assert.Equal(shown, label.Value);
        Assert.False(label.Overflows);
    }

    [Fact]
    public void A_word_shrinks_before_it_is_cut()
    {
        using var _ = desk.Test.Peer.Enter();
        var layout = new TextLayout();
        layout.Fit("Compensator", default, 32, 1, new V2(150, 100), wrap: true, shrink: 0.75f);
        Assert.Equal((1, 24), (layout.Lines, layout.Size));
    }

    [Fact]
    public void Groups_place_their_children_and_grow_with_them()
    {
        using var _ = desk.Test.Peer.Enter();
        UIRect row = Add("row", desk.Canvas, new V2(0, 1), default, new V2(0, 300));
        HorizontalLayout layout = row.Node.Add<HorizontalLayout>();
        (layout.FitsWidth, layout.Spacing, layout.Padding) = (true, new V2(10, 0), new V4(5, 5, 5, 5));
        UIRect a = Add("a", row.Node, new V2(0.5f), default, new V2(40, 50)), b = Add("b", row.Node, new V2(0.5f), default, new V2(60, 50));
        desk.Run();
        Assert.Equal(new V2(120, 300), row.Extent);
        Assert.Equal(new V2(60, 290), b.Extent);
        Assert.Equal(5 + 40 + 10 + 30, b.Offset.X);
        a.Node.Active = false;
        desk.Run();
        Assert.Equal(70, row.Extent.X);
    }

    [Fact]
    public void Arrow_keys_move_the_focus_and_enter_presses_the_main_button_without_one()
    {
        using var _ = desk.Test.Peer.Enter();
        List<string> pressed = [];
        foreach ((string name, float x) in new[] { ("left", 0f), ("middle", 300f), ("right", 600f) })
        {
            Button b = desk.Add<Button>(x, 0, 200, 100);
            b.Main = name == "middle";
            b.Clicked.Add(() => pressed.Add(name));
        }
        desk.Run();
        desk.Type("{Enter}{Right}{Right}{Enter}{Left}{Left}{Enter}");
        Assert.Equal(["middle", "right", "left"], pressed);
    }

    [Fact]
    public void Typing_fills_the_field_that_has_the_focus_and_the_game_hears_no_keys_until_it_is_gone()
    {
        using var _ = desk.Test.Peer.Enter();
        InputField field = desk.Add<InputField>(0, 0, 400, 100);
        desk.Click(100, 40);
        Feed(Key.A, "Ola");
        Assert.False(Input.Held(Key.A));
        Assert.Equal("Ola", field.Value);
        Feed(Key.Backspace);
        Assert.Equal("Ol", field.Value);
        field.Node.DestroyNow();
        Feed(Key.W);
        Assert.True(Input.Held(Key.W));

        // Only the keys that are held, without the list of strokes that a window gives.
        void Feed(Key key, string text = "")
        {
            Input.Feed(new InputFrame { Text = text, Keys = { key } });
            desk.Test.Run();
        }
    }

    static UIRect Add(string name, Node parent, V2 anchor, V2 offset, V2 size)
    {
        UIRect r = new Node(name, parent).Add<UIRect>();
        (r.AnchorMin, r.AnchorMax, r.Pivot, r.Offset, r.Size) = (anchor, anchor, anchor, offset, size);
        return r;
    }

    Button Counted(float width, float height, Node? parent = null)
    {
        Button button = desk.Add<Button>(0, 0, width, height, parent);
        button.Clicked.Add(() => clicks++);
        return button;
    }
}
