using LastCamp.Engine.Tests.UI;
using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Widgets as scripts use them, worked by the pointer.</summary>
public sealed class ScriptWidgetTests : IDisposable
{
    const string Cell = """{"v":1,"name":"cell","components":[{"type":"UIRect","set":{"Size":[100,100]}},{"type":"Plate"},{"type":"Button"}]}""";

    readonly Desk desk = new();
    readonly LuaState lua;

    public ScriptWidgetTests()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        ComponentTypes.Register(typeof(UIItemHelper).Assembly);
        LastCamp.Game.ScriptExports.Register(LuaExports.Own);
        new Node("boot").Add<LuaManager>().lua = lua = new LuaState();
        lua.Run("""
            heard = ""
            function says(word) return function() heard = heard .. word .. " " end end
            function numbers(n) local all = {} for i = 1, n do all[i] = { n = i, isMySelf = i % 2 == 0 } end return all end
            """, "start");
    }

    public void Dispose() => desk.Dispose();

    string Heard => lua["heard"].Text!.TrimEnd();

    void Script(Component widget, string text)
    {
        lua["it"] = LuaValue.Of(widget);
        desk.Run();
        Assert.True(lua.Run(text, "test"), string.Join('\n', desk.Test.Problems));
        desk.Run();
    }

    /// <summary>Frames of a fiftieth of a second, held and let go in turn.</summary>
    [Theory]
    [InlineData(new[] { 5, 20 }, "click single")]
    [InlineData(new[] { 30, 20 }, "long press end")]
    [InlineData(new[] { 2, 2, 2, 20 }, "click click double")]
    public void Listeners_tell_presses_apart(int[] frames, string heard)
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        UIDragListener drag = desk.Add<UIDragListener>(0, 0, 100, 100);
        Script(drag, "it.duration, it.onClick, it.onLongPress, it.onEndLongPress = 0.3, says 'click', says 'long', says 'end'");
        Script(UIFucEventListener.Get(drag.Node), "it.onClick, it.onPress, it.onDoubleClick = says 'single', says 'press', says 'double'");
        for (int i = 0; i < frames.Length; i++)
            desk.Point(50, 50, held: i % 2 == 0, frames[i]);
        Assert.Equal(heard, Heard);
    }

    [Fact]
    public void Keys_walk_a_long_list_to_its_end_and_back_also_after_the_window_has_changed()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        ScrollView view = desk.Add<ScrollView>(0, 0, 100, 200);
        RepeatGrid grid = view.Node.Add<RepeatGrid>();
        (grid.scrollRect, grid.itemTemplate) = (view, Template.Read(Cell, "cell"));
        grid.content = view.Content = desk.Add<UIRect>(0, 0, 100, 200, view.Node);
        Script(grid, "it:StartCreate({}, numbers(30), function(_, cell, data) cell.Node.Name = 'row' .. data.n end)");
        Engine.App.ScreenSize *= 2;
        desk.Run();
        foreach ((string key, string last) in new[] { ("{Down}", "row30"), ("{Up}", "row1") })
        {
            for (int i = 0; i < 35; i++)
                desk.Type(key);
            Assert.Equal(last, Engine.UI.Selected!.Name);
        }
        Assert.InRange(view.Content.Node.Children.Count, 3, 5);
    }

    [Fact]
    public void A_chat_opens_at_its_newest_message_and_returns_there_for_the_next()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        ScrollView view = desk.Add<ScrollView>(0, 0, 100, 300);
        ChatVerticleList chat = desk.Add<ChatVerticleList>(0, 0, 100, 300, view.Node);
        (view.Content, chat.scrollRect, chat.itemTemplate, chat.itemTemplateR) = (chat.Rect, view, Template.Read(Cell, "other"), Template.Read(Cell, "own"));
        Script(chat, "it:SetDataList({}, numbers(150), function(_, data, bubble) bubble.Node.Name = 'message' .. data.n end)");
        Assert.True(IsSeen("message150"));
        desk.Point(50, 50);
        desk.Wheel(20);
        Assert.True(IsSeen("message128") && Node.Find("message150") is null);
        Script(chat, "it:PushData({ n = 151 })");
        desk.Run(10);
        Assert.True(IsSeen("message151") && IsSeen("message149"));

        bool IsSeen(string name) => view.View.Contains(Node.Find(name)!.Get<UIRect>()!.Bounds.Center);
    }

    [Fact]
    public void A_carousel_snaps_to_the_picture_that_was_dragged_to_its_middle()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        ScrollRectEx view = desk.Add<ScrollRectEx>(0, 0, 400, 200);
        SliderImageList row = desk.Add<SliderImageList>(0, 0, 400, 200, view.Node);
        (view.Horizontal, view.Vertical, view.Content, row.scrollRect, row.itemTemplate) = (true, false, row.Rect, view, Template.Read(Cell, "cell"));
        Script(row, "it:StartCreate({}, numbers(5), nil, function(_, data, node) says(data.n)() middle = node end, 0)");
        desk.Point(390, 10);
        desk.Point(390, 10, held: true);
        desk.Point(160, 10, held: true);
        desk.Point(160, 10, frames: 20);
        Assert.Equal(("1 2 3", 0.5f), (Heard, view.Position.X));
        Assert.Equal(1.3f, ((Node)lua["middle"].Object!).LocalScale.X, 0.001f);
    }

    [Fact]
    public void A_dragged_map_leaves_no_gap_and_keeps_its_place_through_a_new_layout()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        UIRect frame = desk.Add<UIRect>(0, 0, 200, 200);
        UITouchScale map = desk.Add<UITouchScale>(0, 0, 500, 500, frame.Node);
        map.frame = frame;
        desk.Point(190, 100);
        desk.Point(190, 100, held: true);
        desk.Point(70, 190, held: true);
        desk.Point(70, 190);
        frame.Node.Active = false;
        frame.Node.Active = true;
        desk.Run();
        Assert.Equal(0, V2.Distance(new V2(-120, 0), map.Rect.Place), 0.01f);
    }

    [Fact]
    public void A_point_of_one_rectangle_is_put_on_a_point_of_another()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        UIRect target = desk.Add<UIRect>(400, 200, 200, 100), tip = desk.Add<UIRect>(0, 0, 80, 40);
        tip.SetPivot(PivotPresets.MiddleCenter);
        tip.SetPivotLocalPosition(PivotPresets.BottomLeft, target, PivotPresets.TopRight, new V3(10, 0, 0));
        desk.Run();
        Assert.Equal((target.Bounds.XMax + 5, target.Bounds.YMax), (tip.Bounds.XMin, tip.Bounds.YMin));
    }

    [Theory]
    [InlineData(80, 80, 156, 0, 256)]
    [InlineData(0, 80, 78, -39, 100)]
    public void Content_keeps_clear_of_a_notch(float left, float right, float narrower, float shift, float leftWidget)
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        ScreenFitControl content = desk.Add<ScreenFitControl>(0, 0, 10, 10);
        content.bg = desk.Add<UIRect>(0, 0, 10, 10, content.Node);
        ScreenFitChildControl child = desk.Add<ScreenFitChildControl>(100, 0, 10, 10);
        desk.Run();
        Engine.App.ScreenSize = new V2(2400, 1080);
        desk.Test.Peer.Get<AppState>().UnsafeEdges = new V2(left, right);
        desk.Run();
        Assert.Equal(0, V4.Distance(new V4(-narrower, shift, narrower, leftWidget), new V4(content.Rect.Size.X, content.Rect.Offset.X, content.bg.Size.X, child.Rect.Offset.X)), 0.01f);
    }

    [Theory]
    [InlineData("ScriptTween.ScaleBy(n, 1, 0, 0, 0.1) ScriptTween.ScaleBy(n, 2, 0, 0, 0.2)", "math.abs(n.LocalScale.x - 4) < 0.001")]
    [InlineData("ScriptTween.FadeTo(n, 0, 0.1):Delay(5):From()", "it.Color.a == 0")]
    [InlineData("ScriptTween.ColorToAll(n.Parent, 255, 0, 0, 255, 0.1)", "it.Wash == Color(1, 0, 0, 1)")]
    [InlineData("ScriptTween.PreferredSizeBy(n, 5, 0, 0.1, true)", "it.Rect.Size == Vector2(105, 100)")]
    [InlineData("ScriptTween.Sequence(n):Loop(-1):OnPlay(says 'play')", "heard == 'play '")]
    public void Tweens_of_scripts_arrive(string tween, string so)
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        Plate plate = desk.Add<Plate>(0, 0, 100, 100);
        Script(plate, "n = it.Node " + tween);
        desk.Run(20);
        Script(plate, $"assert({so})");
    }
}
