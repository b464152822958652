using LastCamp.Engine.Desktop;
using LastCamp.Game.Tests.App;

namespace LastCamp.Game.Tests.Ui;

/// <summary>A person at the real game with the shipped content: he reads what screens say, presses keys and clicks. Nothing is drawn.</summary>
sealed class Sitting : IDisposable
{
    /// <summary>Enough for screens and cards to come and go.</summary>
    const int Moment = 7;

    /// <summary>Enter pressed again sooner would mean the same button.</summary>
    const float Glance = 0.7f;

    readonly TestFolder home = new();
    readonly string? packaged;
    readonly bool hasCompany;
    ShippedGame game = null!;

    /// <summary>Starts the game and waits for its title. "hasCompany": programs outside take part, so waiting takes as long as it says.</summary>
    public Sitting(string? packaged = null, Action? first = null, bool hasCompany = false)
    {
        (this.packaged, this.hasCompany) = (packaged, hasCompany);
        Start(first);
    }

    /// <summary>Warnings and errors since the last start.</summary>
    public List<string> Problems => game.Problems;

    /// <summary>Keys and buttons put here stay held.</summary>
    public InputFrame Hands => game.Hands;

    /// <summary>All widgets that are seen, back to front.</summary>
    public static IEnumerable<Graphic> Widgets => Node.Find("UIRoot")!.Children.SelectMany(layer => layer.Get<Canvas>()?.Graphics ?? []).Where(g => g);

    public static bool IsOpen(string screen) => ShippedGame.IsOpen(screen);

    public static bool Says(string words) => Widgets.Any(g => g is Text text && text.Value == words);

    /// <summary>The foremost text with these words.</summary>
    public static Text Find(string words) => Widgets.OfType<Text>().LastOrDefault(t => t.Value == words) ?? throw new InvalidOperationException($"No screen says '{words}'");

    public static void RunScript(string line) => ShippedGame.RunScript(line);

    public Peer.Scope Enter() => game.Enter();

    /// <summary>Ends the game, starts it again and enters it; what it stored can be changed in between.</summary>
    public Peer.Scope Restart(Action? meanwhile = null)
    {
        game.Dispose();
        Start(meanwhile);
        return Enter();
    }

    public void Wait(float seconds) => game.Wait(seconds);

    public void WaitFor(string screen)
    {
        // The picture of the way back hides these for a moment, and takes all keys.
        game.RunUntil(() => IsOpen(screen) && !(screen is "Lobby" or "Settlement" && IsOpen("Loading")));
        game.Run(Moment);
    }

    public void WaitUntil(Func<bool> happened) => game.RunUntil(happened);

    public void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (Key key in keys)
        {
            if (key == Key.Enter)
                Wait(Glance);
            Tap(Hands.Keys, key);
        }
    }

    /// <summary>Presses a key that leads to a screen.</summary>
    public void Press(Key key, string screen)
    {
        Press(key);
        WaitFor(screen);
    }

    public void Type(string text)
    {
        Hands.Text = text;
        game.Run(1);
    }

    public void Look(V2 way)
    {
        Hands.MouseMove = way;
        game.Run(Moment);
    }

    public void Point(V2 place)
    {
        Hands.MousePosition = place;
        game.Run(2);
    }

    public void Click(string words) => Click(Find(words).Node);

    public void Click(Node widget)
    {
        Point(widget.Get<UIRect>()!.Bounds.Center);
        Tap(Hands.Buttons, MouseButton.Left);
    }

    public void Drag(V2 from, V2 to)
    {
        Point(from);
        Hands.Buttons.Add(MouseButton.Left);
        game.Run(1);
        Point(to);
        Hands.Buttons.Clear();
        game.Run(1);
    }

    public void Dispose()
    {
        game.Dispose();
        home.Dispose();
    }

    void Start(Action? first = null)
    {
        game = new ShippedGame(home.Path, packaged) { HasCompany = hasCompany };
        using Peer.Scope _ = Enter();
        Peer.Current.Set<Glyphs>(new DesktopGlyphs());
        Audio.Recording = true;
        first?.Invoke();
        game.StartToTitle();
        game.Run(Moment);
    }

    void Tap<T>(HashSet<T> held, T button) => game.Hold(held, button, frames: 1, after: Moment);
}
