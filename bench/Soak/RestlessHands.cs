namespace LastCamp.Bench;

/// <summary>Keys and mouse of somebody who tries everything: in a fight he runs, shoots and looks about, in menus he clicks and types.</summary>
sealed class RestlessHands(Random dice)
{
    const float LongestMood = 0.5f;
    const string Yes = "ok";

    static readonly Key[] Every = Enum.GetValues<Key>();

    static ReadOnlySpan<Key> Ways => [Key.W, Key.W, Key.W, Key.W, Key.A, Key.S, Key.D];

    static ReadOnlySpan<Key> Deeds =>
    [
        Key.Space, Key.Space, Key.LeftShift, Key.LeftCtrl, Key.R, Key.Q, Key.Z, Key.E, Key.F, Key.Tab, Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.M, Key.A, Key.D, Key.Escape,
    ];

    static ReadOnlySpan<Key> MenuKeys => [Key.Up, Key.Down, Key.Left, Key.Right, Key.Tab, Key.Enter, Key.Enter, Key.Escape, Key.L, Key.M, Key.Q, Key.E];
    static string[] Words => ["a", "Marlo", "é", "😀", "\0", "x y", "<b>", "äöüß漢字"];

    readonly List<Button> buttons = [];
    double nextMood;

    /// <summary>What is held and moved in the next frame.</summary>
    public InputFrame Frame { get; } = new();

    /// <summary>Until then they touch nothing.</summary>
    public double RestsUntil { get; set; }

    /// <summary>Does something else now and then.</summary>
    public void Move(double second)
    {
        (Frame.MouseMove, Frame.Wheel, Frame.Text) = (default, default, "");
        if (second < RestsUntil)
        {
            Frame.Keys.Clear();
            Frame.Buttons.Clear();
            return;
        }
        if (Input.CursorLocked && dice.Next(3) == 0)
            Frame.MouseMove = new V2(Spread(3), Spread(0.7f));
        if (second < nextMood)
            return;
        nextMood = second + dice.NextDouble() * LongestMood;
        bool clicked = Frame.Buttons.Count > 0;
        Frame.Keys.Clear();
        Frame.Buttons.Clear();
        if (dice.Next(100) == 0)
            Frame.Keys.UnionWith([Key.LeftAlt, Key.Enter]);
        else if (Input.CursorLocked)
            Fight();
        else if (!clicked)
            Browse();
    }

    void Fight()
    {
        if (dice.Next(6) > 0)
            Frame.Keys.Add(Any(Ways));
        if (dice.Next(3) == 0)
            Frame.Keys.Add(Any(Ways));
        if (dice.Next(2) == 0)
            Frame.Keys.Add(Any(Deeds));
        if (dice.Next(20) == 0)
            Frame.Keys.Add(Any<Key>(Every));
        if (dice.Next(3) == 0)
            Frame.Buttons.Add(MouseButton.Left);
        if (dice.Next(5) == 0)
            Frame.Buttons.Add(MouseButton.Right);
        if (dice.Next(15) == 0)
            Frame.Buttons.Add(MouseButton.Middle);
        if (dice.Next(10) == 0)
            Frame.Wheel = new V2(0, dice.Next(-2, 3));
    }

    void Browse()
    {
        switch (dice.Next(8))
        {
            case 0:
                Frame.Keys.Add(Any(MenuKeys));
                break;
            case 1:
                Frame.Keys.Add(Any<Key>(Every));
                break;
            case 2:
                Frame.Text = Any<string>(Words);
                break;
            case 3:
                Frame.MousePosition = new V2(dice.Next((int)App.ScreenSize.X), dice.Next((int)App.ScreenSize.Y));
                Frame.Wheel = new V2(0, dice.Next(-3, 4));
                Frame.Buttons.Add(MouseButton.Left);
                break;
            default:
                ClickSomething();
                break;
        }
    }

    void ClickSomething()
    {
        buttons.Clear();
        Node.Find("UIRoot")?.AllBelow(buttons, inactive: false);
        if (buttons.Count == 0)
            return;
        Node chosen = buttons[dice.Next(buttons.Count)].Node;
        // Most questions get a no, since a yes often ends the program.
        if (chosen.Get<UIRect>() is not { } rect || chosen.Name == Yes && dice.Next(10) > 0)
            return;
        Frame.MousePosition = rect.Bounds.Center;
        Frame.Buttons.Add(MouseButton.Left);
    }

    float Spread(float width) => ((float)dice.NextDouble() - 0.5f) * width;

    T Any<T>(ReadOnlySpan<T> all) => all[dice.Next(all.Length)];
}
