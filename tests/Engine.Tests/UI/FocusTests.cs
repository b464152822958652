namespace LastCamp.Engine.Tests.UI;

public sealed class FocusTests : IDisposable
{
    /// <summary>Frames in which somebody reads what has come up.</summary>
    const int Glance = 36;

    readonly Desk desk = new();

    public void Dispose() => desk.Dispose();

    [Fact]
    public void Enter_reaches_neither_a_button_that_was_only_clicked_nor_one_behind_a_dialog_or_a_picture_and_none_with_Alt()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        List<string> pressed = [];
        Button other = Make("other", 0, desk.Canvas);
        Make("main", 200, desk.Canvas).Main = true;
        desk.Click(10, 10);
        desk.Type("{Enter}");
        desk.Type("{LeftAlt}{Enter}");
        Engine.UI.Selected = other.Node;
        Canvas dialog = new Node("dialog").Add<Canvas>();
        dialog.Order = 1;
        Make("dialog", 400, dialog.Node).Main = true;
        desk.Run(Glance);
        desk.Type("{Enter}");
        Canvas picture = new Node("picture").Add<Canvas>();
        picture.Order = 2;
        desk.Add<Plate>(0, 0, 2340, 1080, picture.Node);
        desk.Run(Glance);
        desk.Type("{Enter}");
        Assert.Equal(["other", "main", "dialog"], pressed);

        Button Make(string name, float x, Node parent)
        {
            Button made = desk.Add<Button>(x, 0, 100, 50, parent);
            made.Clicked.Add(() => pressed.Add(name));
            return made;
        }
    }

    [Fact]
    public void Enter_pressed_again_at_once_means_the_same_button_and_none_that_has_come_in_its_place()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        int left = 0, begun = 0;
        Button leave = desk.Add<Button>(0, 0, 100, 50), play = desk.Add<Button>(0, 0, 100, 50);
        leave.Main = play.Main = true;
        play.Node.Active = false;
        leave.Clicked.Add(() => left++);
        play.Clicked.Add(() => begun++);
        desk.Run();
        desk.Type("{Enter}");
        desk.Type("{Enter}");
        (leave.Node.Active, play.Node.Active) = (false, true);
        for (int i = 0; i < 2; i++)
        {
            desk.Run(Glance / 3);
            desk.Type("{Enter}");
        }
        Assert.Equal((2, 0), (left, begun));
        // Who goes on pressing means it.
        desk.Run(Glance / 2);
        desk.Type("{Enter}");
        Assert.Equal(1, begun);
    }

    [Fact]
    public void Keys_begin_with_what_a_screen_offers_and_not_with_the_way_back()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        desk.Add<Button>(0, 0, 100, 50).Back = true;
        Button ware = desk.Add<Button>(200, 200, 100, 50);
        desk.Run();
        desk.Type("{Down}");
        Assert.Same(ware.Node, Engine.UI.Selected);
    }

    [Fact]
    public void The_first_arrow_leads_on_from_the_main_button()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        Button no = desk.Add<Button>(0, 0, 100, 50);
        desk.Add<Button>(200, 0, 100, 50).Main = true;
        desk.Run();
        desk.Type("{Left}");
        Assert.Same(no.Node, Engine.UI.Selected);
    }

    [Fact]
    public void The_focus_stays_on_what_a_list_hides_only_while_it_is_filled_anew()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        Button cell = desk.Add<Button>(0, 0, 100, 50);
        Engine.UI.Selected = cell.Node;
        cell.Node.Active = false;
        cell.Node.Active = true;
        Assert.Same(cell.Node, Engine.UI.Selected);
        cell.Node.Active = false;
        desk.Run();
        cell.Node.Active = true;
        Assert.Null(Engine.UI.Selected);
    }

    [Fact]
    public void A_list_follows_the_keys_is_left_at_its_end_and_turns_by_the_wheel_unless_covered()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        ScrollView list = desk.Add<ScrollView>(0, 0, 300, 300);
        list.Content = desk.Add<UIRect>(0, 0, 300, 1000, list.Node);
        Button[] rows = [.. Enumerable.Range(0, 10).Select(i => desk.Add<Button>(0, i * 100, 300, 100, list.Content.Node))];
        Button below = desk.Add<Button>(0, 310, 300, 50);
        desk.Run();
        foreach (Button row in rows)
        {
            desk.Type("{Down}");
            Assert.Same(row.Node, Engine.UI.Selected);
            Assert.InRange(row.Rect.Bounds.YMin, list.View.YMin - 0.1f, list.View.YMax - 49.9f);
        }
        desk.Type("{Down}");
        Assert.Same(below.Node, Engine.UI.Selected);

        desk.Point(100, 100);
        desk.Wheel(2);
        Assert.Equal(700 - 2 * 108, list.Content.Offset.Y, 0.1f);
        desk.Add<Plate>(0, 0, 500, 500);
        desk.Run();
        desk.Wheel(2);
        Assert.Equal(700 - 2 * 108, list.Content.Offset.Y, 0.1f);
    }

    [Fact]
    public void An_open_list_lies_over_its_neighbours_and_closes_without_a_choice_too()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        Dropdown choice = desk.Add<Dropdown>(0, 0, 200, 50);
        GridLayout list = desk.Add<GridLayout>(0, 50, 200, 100, choice.Node);
        (choice.List, list.Cell) = (list.Node, new V2(200, 50));
        choice.Row = Template.Read("""{"v":1,"components":[{"type":"UIRect","set":{"Size":[200,50]}},{"type":"Plate","set":{"HitTarget":true}},{"type":"Button"}]}""", "row");
        choice.SetOptions(["a", "b"]);
        desk.Add<Button>(0, 100, 200, 50);
        desk.Click(10, 10);
        desk.Click(10, 120);
        Assert.Equal((1, false), (choice.Value, choice.IsOpen));
        desk.Click(10, 10);
        desk.Type("{Escape}");
        Assert.False(choice.IsOpen || Input.Pressed(Key.Escape));
        desk.Click(10, 10);
        desk.Click(900, 900);
        Assert.Equal((1, false), (choice.Value, choice.IsOpen));
    }

    [Fact]
    public void Hovering_leaves_no_colour_behind_and_costs_no_garbage_and_a_still_screen_is_not_built_again()
    {
        using Peer.Scope _ = desk.Test.Peer.Enter();
        Button button = desk.Add<Button>(0, 0, 100, 50);
        (button.Normal, button.Hover) = (Color.Black, Color.White);
        Counted neighbour = desk.Add<Counted>(200, 0, 100, 50);
        desk.Point(500, 500, frames: 2);
        Assert.Equal(0, Garbage.Of(() =>
        {
            desk.Point(10, 10);
            desk.Point(500, 500, frames: 20);
        }));
        Assert.Equal((Color.Black, 1), (button.Get<Plate>()!.Color, neighbour.Builds));
    }

    sealed class Counted : Graphic
    {
        public int Builds { get; private set; }

        public override void Build(MeshSink sink) => Builds++;
    }
}
