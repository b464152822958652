namespace LastCamp.Engine.Tests.UI;

/// <summary>A canvas of 2340 x 1080 units, shown at half size, and hands to work on it.</summary>
sealed class Desk : IDisposable
{
    const double Frame = 0.02;

    readonly InputFrame hands = new() { ListsStrokes = true };

    public Desk()
    {
        using Peer.Scope _ = Test.Peer.Enter();
        App.ScreenSize = new V2(1170, 540);
        Canvas = new Node("canvas");
        Canvas.Add<Canvas>();
    }

    public TestPeer Test { get; } = new(windowed: true);
    public Node Canvas { get; }

    public void Dispose() => Test.Dispose();

    /// <summary>A widget that pointers meet, hanging by its upper left corner on that of its parent; y counts downwards.</summary>
    public T Add<T>(float x, float y, float width, float height, Node? parent = null) where T : Component, new()
    {
        var node = new Node($"{x},{y}", parent ?? Canvas);
        UIRect rect = node.Add<UIRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.Offset, rect.Size) = (V2.UnitY, V2.UnitY, V2.UnitY, new V2(x, -y), new V2(width, height));
        node.Add<Plate>().HitTarget = true;
        return node.Get<T>() ?? node.Add<T>();
    }

    public void Run(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Input.Feed(hands);
            Test.Run(1, Frame);
            (hands.Text, hands.Wheel) = ("", default);
            hands.Strokes.Clear();
            hands.Keys.Clear();
        }
    }

    /// <summary>Moves the mouse to a place, in units from the upper left corner.</summary>
    public void Point(float x, float y, bool held = false, int frames = 1)
    {
        hands.MousePosition = new V2(x / 2, App.ScreenSize.Y - y / 2);
        _ = held ? hands.Buttons.Add(MouseButton.Left) : hands.Buttons.Remove(MouseButton.Left);
        Run(frames);
    }

    public void Click(float x, float y)
    {
        Point(x, y);
        Point(x, y, held: true);
        Point(x, y);
    }

    public void Wheel(float notches)
    {
        hands.Wheel = new V2(0, notches);
        Run(40);
    }

    /// <summary>All within one frame: texts, and keys in braces such as {Left}, {+Left} with Shift, {^A} with Ctrl.</summary>
    public void Type(string keys)
    {
        string[] parts = keys.Split('{', '}');
        for (int i = 0; i < parts.Length; i++)
        {
            if (i % 2 == 0)
            {
                hands.Text += parts[i];
                continue;
            }
            Key key = Enum.Parse<Key>(parts[i].TrimStart('+', '^'));
            hands.Keys.Add(key);
            hands.Strokes.Add(new Stroke(key, parts[i].Contains('+'), parts[i].Contains('^'), TextBefore: hands.Text.Length));
        }
        Run();
    }
}
