using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    readonly TestPeer test = new(windowed: true);
    readonly LuaState lua;
    readonly Node canvas;

    public WidgetTests()
    {
        using Peer.Scope _ = test.Peer.Enter();
        ComponentTypes.Register(typeof(UIItemHelper).Assembly);
        LastCamp.Game.ScriptExports.Register(LuaExports.Own);
        lua = new LuaState();
        canvas = new Node("canvas");
        canvas.Add<Canvas>();
    }

    public void Dispose()
    {
        using (test.Peer.Enter())
            lua.Dispose();
        test.Dispose();
    }

    T Add<T>(Node? parent = null) where T : Component, new() => new Node(typeof(T).Name, parent ?? canvas).Add<T>();

    LuaTable Table(string text)
    {
        Assert.True(lua.Run("made = " + text, "test"), string.Join('\n', test.Problems));
        return lua["made"].Table!;
    }

    [Fact]
    public void A_script_hears_of_the_life_of_its_node()
    {
        using Peer.Scope entered = test.Peer.Enter();
        LuaTable heard = Table("""
            { heard = "", _Init = function(t) t.heard = t.heard .. "i" end, _OnEnable = function(t) t.heard = t.heard .. "e" end,
              _AddListener = function(t) t.heard = t.heard .. "a" end, _RemoveListener = function(t) t.heard = t.heard .. "r" end,
              _OnDisable = function(t) error("broken") end, _OnDestroy = function(t) t.heard = t.heard .. "d" end }
            """);
        LuaBehaviour behaviour = Add<LuaBehaviour>();
        behaviour.Node.Active = false;
        behaviour.SetLuaTable(heard);
        behaviour.Node.Active = true;
        behaviour.Node.DestroyNow();
        Assert.Equal("ieard", lua.Get("made.heard").Text);
        Assert.Contains(test.Problems, p => p.Contains("broken"));
    }

    [Fact]
    public void A_button_gives_back_the_values_it_was_bound_with_last()
    {
        using Peer.Scope entered = test.Peer.Enter();
        LuaButton button = Add<LuaButton>();
        List<object?> got = [];
        button.Bind((a, _, _, _, _) => got.Add(a), 1);
        button.Bind((a, b, _, _, _) => got.Add((a, b)), 2, "x");
        button.OnSubmit(new PointerEvent());
        button.Unbind();
        button.OnSubmit(new PointerEvent());
        Assert.Equal([((object?)2, (object?)"x")], got);
    }

    [Fact]
    public void A_long_list_keeps_only_the_cells_near_what_is_seen()
    {
        using Peer.Scope entered = test.Peer.Enter();
        ScrollView view = Add<ScrollView>();
        view.Rect.Size = new V2(300, 200);
        view.Node.Add<Plate>().HitTarget = true;
        UIRect content = new Node("content", view.Node).Add<UIRect>();
        (content.AnchorMin, content.AnchorMax, content.Pivot, content.Size) = (new V2(0, 1), new V2(0, 1), new V2(0, 1), new V2(300, 200));
        view.Content = content;
        RepeatGrid grid = view.Node.Add<RepeatGrid>();
        (grid.scrollRect, grid.content, grid.colCount) = (view, content, 3);
        grid.itemTemplate = Template.Read("""{"v":1,"name":"cell","components":[{"type":"UIRect","set":{"Size":[100,100]}}]}""", "cell");
        test.Run();

        Dictionary<int, object?> shown = [];
        grid.StartCreate(Table("{}"), Table("{ 10, 11, 12, 13, 14, 15, 16, 17, 18, 19 }"), (_, _, data, index) => shown[index] = data);
        Assert.Equal(6, grid.GetItemList().Count);
        for (int i = 0; i < 30; i++)
        {
            Input.Feed(new InputFrame { MousePosition = Engine.App.ScreenSize / 2, Wheel = new V2(0, -1) });
            test.Run();
        }
        Assert.Equal(Enumerable.Range(0, 10).ToDictionary(i => i, i => (object?)(10 + i)), shown);
        Assert.NotNull(grid.GetItem(9));
        Assert.Null(grid.GetItem(0));
        Assert.True(content.Node.Children.Count < 13);
    }

    [Theory]
    [InlineData(50, 20, 50, 20, false)]
    [InlineData(300, 60, 100, 20, true)]
    [InlineData(60, 300, 10, 50, true)]
    [InlineData(-300, -60, -100, -20, true)]
    [InlineData(200, 100, 100, 50, true)]
    [InlineData(0, -90, 0, -50, true)]
    public void Markers_stay_inside_their_panel(float x, float y, float shownX, float shownY, bool clamped)
    {
        using Peer.Scope entered = test.Peer.Enter();
        UIFollowTargetClamp marker = Add<UIFollowTargetClamp>();
        (marker.halfWidth, marker.halfHeight) = (100, 50);
        V3 at = marker.Clamp(new V3(x, y, 0), out bool isClamp);
        Assert.Equal((shownX, shownY, clamped), (MathF.Round(at.X, 3), MathF.Round(at.Y, 3), isClamp));
    }

    [Fact]
    public void Rings_are_made_of_quads_and_discs_of_slices()
    {
        using Peer.Scope entered = test.Peer.Enter();
        Ring ring = Add<Ring>();
        ring.Add(default, 10, 5, 0);
        ring.Add(default, 10, 5, 4);
        Circle circle = Add<Circle>();
        circle.Add(default, 3, 4);
        var sink = new MeshSink();
        ring.Build(sink);
        Assert.Equal((16, 24), (sink.Corners.Count, sink.Triangles.Count));
        Assert.Equal((new V2(10, 0), new V2(15, 0)), (sink.Corners[0].Position, sink.Corners[1].Position));
        sink.Clear();
        circle.Build(sink);
        Assert.Equal((15, 15), (sink.Corners.Count, sink.Triangles.Count));
    }

    [Fact]
    public void A_callback_may_ask_for_the_next_picture()
    {
        using Peer.Scope entered = test.Peer.Enter();
        List<string> told = [];
        AsyncImage image = Add<AsyncImage>();
        image.SetImagePath("", _ =>
        {
            told.Add("none");
            image.SetImagePath("UI/One", _ => told.Add("one"));
            image.SetImagePath("UI/One", _ => told.Add("one again"));
        });
        image.OnImageLoaded([new Texture()]);
        Assert.Equal(["none", "one again"], told);
        Assert.Equal((AsyncStatus.Succeeded, "UI/One"), (image.Status, image.assetPath));
        Assert.NotNull(image.Picture);
    }
}
