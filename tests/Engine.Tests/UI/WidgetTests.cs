namespace LastCamp.Engine.Tests.UI;

/// <summary>Widgets on a canvas of 2340 x 1080 units, shown at half size.</summary>
public sealed class WidgetTests : IDisposable
{
    readonly Peer peer = new(new PeerSettings { Headless = false });
    readonly Node canvas;

    public WidgetTests()
    {
        using (peer.Enter())
        {
            App.ScreenSize = new V2(1170, 540);
            canvas = new Node("canvas");
            canvas.Add<Canvas>();
        }
    }

    public void Dispose() => peer.Dispose();

    UIRect Add(string name, Node parent, V2 anchor, V2 offset, V2 size)
    {
        UIRect r = new Node(name, parent).Add<UIRect>();
        (r.AnchorMin, r.AnchorMax, r.Pivot, r.Offset, r.Size) = (anchor, anchor, anchor, offset, size);
        return r;
    }

    void Point(V2 at, bool held = false)
    {
        var frame = new InputFrame { MousePosition = at };
        if (held)
            frame.Buttons.Add(MouseButton.Left);
        using (peer.Enter())
            Input.Feed(frame);
        peer.RunFrame(0.02);
    }

    [Theory]
    [InlineData(0, 0, 10, 20, 5, 10)]
    [InlineData(1, 1, -10, -20, 1165 - 50, 530 - 25)]
    [InlineData(0.5f, 0, 0, 0, 585 - 25, 0)]
    public void Corners_hang_on_their_anchors(float ax, float ay, float x, float y, float left, float low)
    {
        using var _ = peer.Enter();
        var corners = new V3[4];
        UIRect r = Add("r", canvas, new V2(ax, ay), new V2(x, y), new V2(100, 50));
        peer.RunFrame(0.02);
        r.Corners(corners);
        Assert.Equal(new V3(left, low, 0), corners[0]);
        Assert.Equal(new V3(left + 50, low + 25, 0), corners[2]);
    }

    [Fact]
    public void A_click_needs_press_and_release_on_the_same_free_button()
    {
        int clicks = 0;
        Button button;
        CanvasGroup group;
        using (peer.Enter())
        {
            UIRect r = Add("b", canvas, default, default, new V2(200, 100));
            r.Node.Add<Plate>().HitTarget = true;
            button = r.Node.Add<Button>();
            button.Clicked.Add(() => clicks++);
            group = canvas.Add<CanvasGroup>();
        }
        peer.RunFrame(0.02);

        void Click(V2 down, V2 up)
        {
            Point(down);
            Point(down, held: true);
            Point(up, held: true);
            Point(up);
        }

        Click(new V2(50, 25), new V2(50, 25));
        Assert.Equal(1, clicks);
        Click(new V2(50, 25), new V2(300, 300));
        Click(new V2(300, 300), new V2(50, 25));
        using (peer.Enter())
            button.Interactable = false;
        Click(new V2(50, 25), new V2(50, 25));
        using (peer.Enter())
            button.Interactable = true;
        group.Interactable = false;
        Click(new V2(50, 25), new V2(50, 25));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Dragging_a_list_moves_it_to_its_end_and_presses_nothing()
    {
        int clicks = 0;
        ScrollView view;
        using (peer.Enter())
        {
            UIRect window = Add("window", canvas, default, default, new V2(400, 200));
            window.Node.Add<RectMask>();
            view = window.Node.Add<ScrollView>();
            UIRect content = Add("content", window.Node, new V2(0, 1), default, new V2(400, 500));
            view.Content = content;
            content.Node.Add<Plate>().HitTarget = true;
            Button b = content.Node.Add<Button>();
            b.Clicked.Add(() => clicks++);
        }
        peer.RunFrame(0.02);
        using var _ = peer.Enter();
        Assert.Equal(1, view.Position.Y);
        Point(new V2(50, 20));
        Point(new V2(50, 20), held: true);
        Point(new V2(50, 60), held: true);
        Assert.Equal(80, view.Content!.Offset.Y, 1f);
        Point(new V2(50, 400), held: true);
        Point(new V2(50, 400));
        Assert.Equal(0, view.Position.Y);
        Assert.Equal(300, view.Content.Offset.Y);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Groups_place_their_children_and_grow_with_them()
    {
        using var _ = peer.Enter();
        UIRect column = Add("column", canvas, new V2(0, 1), default, new V2(300, 0));
        VerticalLayout layout = column.Node.Add<VerticalLayout>();
        (layout.FitsHeight, layout.Spacing, layout.Padding) = (true, new V2(0, 10), new V4(5, 5, 5, 5));
        UIRect a = Add("a", column.Node, new V2(0.5f), default, new V2(50, 40)), b = Add("b", column.Node, new V2(0.5f), default, new V2(50, 60));
        peer.RunFrame(0.02);
        Assert.Equal(new V2(300, 120), column.Extent);
        Assert.Equal(new V2(290, 60), b.Extent);
        Assert.Equal(-5 - 40 - 10 - 30, b.Offset.Y);
        a.Node.Active = false;
        peer.RunFrame(0.02);
        Assert.Equal(70, column.Extent.Y);
    }

    [Fact]
    public void Arrow_keys_move_the_focus_and_enter_presses_the_main_button_without_one()
    {
        List<string> pressed = [];
        using (peer.Enter())
        {
            foreach ((string name, float x) in new[] { ("left", 0f), ("middle", 300f), ("right", 600f) })
            {
                UIRect r = Add(name, canvas, default, new V2(x, 0), new V2(200, 100));
                r.Node.Add<Plate>();
                Button b = r.Node.Add<Button>();
                b.Main = name == "middle";
                b.Clicked.Add(() => pressed.Add(name));
            }
        }
        peer.RunFrame(0.02);
        foreach (Key key in new[] { Key.Enter, Key.Right, Key.Right, Key.Enter, Key.Left, Key.Left, Key.Enter })
        {
            var frame = new InputFrame();
            frame.Keys.Add(key);
            using (peer.Enter())
                Input.Feed(frame);
            peer.RunFrame(0.02);
            using (peer.Enter())
                Input.Feed(new InputFrame());
            peer.RunFrame(0.02);
        }
        Assert.Equal(["middle", "right", "left"], pressed);
    }

    [Fact]
    public void Typing_fills_the_field_that_has_the_focus_and_the_game_hears_no_keys()
    {
        InputField field;
        using (peer.Enter())
        {
            UIRect r = Add("field", canvas, default, default, new V2(400, 100));
            r.Node.Add<Plate>().HitTarget = true;
            field = r.Node.Add<InputField>();
        }
        peer.RunFrame(0.02);
        Point(new V2(50, 20), held: true);
        Point(new V2(50, 20));
        var typed = new InputFrame { Text = "Ola", MousePosition = new V2(50, 20) };
        typed.Keys.Add(Key.A);
        using (peer.Enter())
            Input.Feed(typed);
        peer.RunFrame(0.02);
        using (peer.Enter())
            Assert.False(Input.Held(Key.A));
        Assert.Equal("Ola", field.Value);
        var end = new InputFrame();
        end.Keys.Add(Key.Backspace);
        using (peer.Enter())
            Input.Feed(end);
        peer.RunFrame(0.02);
        Assert.Equal("Ol", field.Value);
    }
}
